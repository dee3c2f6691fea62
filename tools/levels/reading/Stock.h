#pragma once

#include "engine/models/ModelLibrary.h"
#include "engine/models/text/Expression.h"
#include "levels/reading/Level.h"

#include <set>

namespace levels {

/// All that levels lean on: places, figures, doings and models.
class Stock {
public:
    Stock(std::filesystem::path folder, Faults& faults);

    /// `file` names it in faults, and gives it its id. Throws std::runtime_error with all faults, one a line.
    Level Read(const std::string& file, std::string_view text) const;
    const Site& SiteOf(const Place& place); ///< built when first asked for
    const models::Model& ModelOf(const std::string& name) { return models_.Get(name); }
    /// What each parameter of his model stands for.
    models::Names ParametersOf(const Figure& figure);
    /// Refuses parameters and colours that the model does not know, and a second skin.
    void CheckLook(const Figure& figure);

    const Content content;
    const Vocabulary vocabulary;
    std::map<std::string, Place> places;
    std::set<std::string> hours;
    std::set<std::string> cameraLevels;       ///< those whose missions recommend the camera
    std::set<std::string> rocketLevels;       ///< those that are fought with a launcher
    std::map<std::string, double> weakest;    ///< of a level: the least damage that its missions ask for
    std::map<std::string, double> healthiest; ///< the most health

private:
    void ReadMissions();
    void CheckSkin(const Figure& figure);

    models::ModelLibrary models_;
    std::map<std::string, Site> sites_;
};

} // namespace levels
