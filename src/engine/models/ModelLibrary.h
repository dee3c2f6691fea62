#pragma once

#include "engine/models/Model.h"
#include "engine/models/text/TextFile.h"

#include <map>
#include <memory>

namespace models {

/// Reads `<name>.model` files and keeps what it has built. `content/models/README.md` describes the format.
class ModelLibrary {
public:
    /// The models of the running game, from its packed content.
    static ModelLibrary& Packed();

    /// Reads `colours.txt` at once and the models when they are first asked for.
    explicit ModelLibrary(std::string folder);

    /// `settings` replaces parameters of the model, as in `floors=3 wall=rose`. Throws FormatError.
    const Model& Get(const std::string& name, const std::string& settings = "");
    /// The settings that `materials.txt` lists under this path, as in `Materials/Emoji/heart`. Null when
    /// there is no such material.
    const std::string* FindMaterial(std::string_view path) const;

private:
    friend class ModelReader;
    friend class ModelBuilder;
    struct Colour {
        glm::u8vec3 rgb{0};
        Surface surface = Surface::Matt;
        Matter matter = Matter::Stone;
    };

    const std::vector<TextLine>& LinesOf(const std::string& name);
    void ReadColours();
    void ReadMaterials();

    std::string folder_;
    std::map<std::string, Colour, std::less<>> colours_;
    std::map<std::string, std::string, std::less<>> materials_;
    std::map<std::string, std::vector<TextLine>> files_;
    std::map<std::string, std::unique_ptr<Model>> models_;
};

} // namespace models
