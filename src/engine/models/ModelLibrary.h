#pragma once

#include "engine/models/Model.h"
#include "engine/models/TextFile.h"

#include <map>
#include <memory>

namespace models {

/// Reads `<name>.model` files and keeps what it has built. world.md describes the format.
class ModelLibrary {
public:
    /// Reads `colours.txt` at once and the models when they are first asked for.
    explicit ModelLibrary(std::string folder);

    /// `settings` replaces parameters of the model, as in `floors=3 wall=rose`. Throws FormatError.
    const Model& Get(const std::string& name, const std::string& settings = "");

private:
    friend class ModelReader;
    struct Colour {
        glm::u8vec3 rgb;
        bool glows;
    };

    const std::vector<TextLine>& LinesOf(const std::string& name);

    std::string folder_;
    std::map<std::string, Colour, std::less<>> colours_;
    std::map<std::string, std::vector<TextLine>> files_;
    std::map<std::string, std::unique_ptr<Model>> models_;
};

} // namespace models
