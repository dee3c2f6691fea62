#pragma once

#include "levels/reading/Stock.h"
#include "levels/writing/Route.h"

namespace levels {

class Translations;

Json SceneOf(const Place& place, const std::string& hour);

/// All that levels need beside their templates: rows, texts, portraits, scenes and bundles.
class Catalogue {
public:
    using Files = std::map<std::string, std::string>; ///< by their paths in the content

    explicit Catalogue(const Stock& stock);

    /// `texts` are the lines of the file beside it.
    void Add(const Level& level, const std::vector<Line>& texts);
    void AddScene(const Place& place, const std::string& hour);
    Files Finish();

    Faults untranslated; ///< the game is built all the same

private:
    void SetCell(const Level& level, const std::string& column, const std::string& value);
    std::string AddWanted(const Level& level, Translations& translations);
    void CheckAccident(const Level& level, const std::vector<std::string>& briefing) const;

    const Stock& stock_;
    std::map<std::string, std::vector<std::vector<std::string>>> levelRows_; ///< by file
    std::string texts_, wanted_, scenes_;
    std::map<std::string, Json> bundles_;
    Files files_;
};

} // namespace levels
