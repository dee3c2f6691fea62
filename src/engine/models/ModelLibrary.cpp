/*
 * Reads colours, materials and model files from one folder and keeps finished models for as long
 * as the library lives. The constructor loads colours and materials, while model files are read on
 * first use. Get runs a ModelReader over the lines, which in turn asks the library for further
 * files and colours. It also builds the simpler variants and links them behind the full model.
 */
#include "engine/models/ModelLibrary.h"

#include "engine/files/Resources.h"
#include "engine/models/ModelReader.h"

#include <sstream>

namespace models {

namespace {

const std::map<std::string, Surface, std::less<>> surfaces{{"glows", Surface::Glowing},
                                                           {"wet", Surface::Wet},
                                                           {"flows", Surface::Flowing},
                                                           {"burns", Surface::Burning}};
// Matt and stone are the defaults of a colour and have no word here.
const std::map<std::string, Matter, std::less<>> matters{
    {"earth", Matter::Earth}, {"wood", Matter::Wood}, {"metal", Matter::Metal}, {"water", Matter::Water}};

// Splits at blanks, then at the first `=`. The values are worked out without any names, and a
// parameter given twice keeps the last one.
Names ReadSettings(const std::string& model, const std::string& settings) {
    Names given;
    std::istringstream words(settings);
    for (std::string word; words >> word;) {
        const std::size_t equals = word.find('=');
        if (equals == std::string::npos)
            throw FormatError(model + ": settings are written as parameter=value");
        given[word.substr(0, equals)] = Evaluate(word.substr(equals + 1), {});
    }
    return given;
}

} // namespace

ModelLibrary::ModelLibrary(std::string folder) : folder_(std::move(folder)) {
    ReadColours();
    ReadMaterials();
}

// One library for each folder. A std::map does not move its elements, so references handed out
// earlier stay good when another folder is added.
ModelLibrary& ModelLibrary::Packed() {
    // A test may bring its own content.
    static std::map<std::filesystem::path, ModelLibrary> all;
    const std::filesystem::path& folder = Resources::Packed().Folder();
    const auto found = all.find(folder);
    return found == all.end() ? all.try_emplace(folder, (folder / "models").string()).first->second
                              : found->second;
}

void ModelLibrary::ReadColours() {
    for (const TextLine& line : ReadLines(folder_, "colours.txt")) {
        const std::string hex = line.words.size() > 1 ? line.words[1] : "";
        Colour colour;
        // Counts the words that were understood, starting with the name and the digits. An unknown
        // word, or a line with a name alone, makes the count differ from the number of words.
        std::size_t known = 2;
        for (std::size_t i = 2; i < line.words.size(); ++i) {
            if (const auto surface = surfaces.find(line.words[i]); surface != surfaces.end())
                colour.surface = surface->second, ++known;
            else if (const auto matter = matters.find(line.words[i]); matter != matters.end())
                colour.matter = matter->second, ++known;
        }
        if (line.words.size() != known || hex.size() != 6 ||
            hex.find_first_not_of("0123456789ABCDEF") != std::string::npos) {
            throw FormatError(line.source +
                              ": write a name, six digits 0-9 A-F, and perhaps 'glows', 'wet', 'flows' or "
                              "'burns', and 'earth', 'wood', 'metal' or 'water'");
        }
        // The digits were checked above, so this cannot throw. FF8000 gives 255, 128 and 0.
        const unsigned long rgb = std::stoul(hex, nullptr, 16);
        colour.rgb = {rgb >> 16, rgb >> 8 & 255, rgb & 255};
        colours_[line.words[0]] = colour;
    }
}

void ModelLibrary::ReadMaterials() {
    // Materials are optional, unlike the colours.
    if (!std::filesystem::exists(folder_ + "/materials.txt"))
        return;
    for (const TextLine& line : ReadLines(folder_, "materials.txt")) {
        std::string& settings = materials_[line.words[0]];
        // Joined with single blanks, the form that ReadSettings takes apart.
        for (std::size_t i = 1; i < line.words.size(); ++i)
            settings += (i > 1 ? " " : "") + line.words[i];
    }
}

// The pointer stays valid, as materials are only added while the library is constructed.
const std::string* ModelLibrary::FindMaterial(std::string_view path) const {
    const auto found = materials_.find(path);
    return found == materials_.end() ? nullptr : &found->second;
}

// Readers hold on to these lines while further files are loaded, which works because a std::map
// leaves its elements in place.
const std::vector<TextLine>& ModelLibrary::LinesOf(const std::string& name) {
    auto& lines = files_[name];
    if (lines.empty())
        lines = ReadLines(folder_, name + ".model");
    return lines;
}

const Model& ModelLibrary::Get(const std::string& name, const std::string& settings) {
    // The settings count as written: `a=1 b=2` and `b=2 a=1` are built and kept as two models.
    const std::string key = name + " " + settings;
    if (const auto found = models_.find(key); found != models_.end())
        return *found->second;
    const Names given = ReadSettings(name, settings);
    // 0 builds the full model, 1 and 2 the simpler ones. Every variant gets a fresh reader, as a
    // reader gives its model away.
    const auto build = [&](int far) {
        ModelReader reader(*this, far);
        try {
            reader.Add(name, given, glm::mat4(1));
        } catch (const ExpressionError& error) {
            // Errors that belong to no line, such as an unknown parameter, reach the caller as the
            // same type as all others.
            throw FormatError(error.what());
        }
        auto model = std::make_unique<Model>(reader.Finish());
        return std::pair(std::move(model), reader.HasFarVariant());
    };
    auto [model, hasFar] = build(0);
    Model* nearer = model.get();
    for (int far = 1; far <= 2 && hasFar; ++far) {
        auto simple = build(far).first;
        // A variant has to save at least a quarter of the faces: after 1000 faces, 750 are
        // accepted and 751 are not. The first refusal also ends the search.
        if (simple->faces.size() * 4 > nearer->faces.size() * 3)
            break; // not worth it
        // A plain pointer is enough, because the map owns the variant, and moving a unique_ptr
        // does not move the model itself.
        nearer->far = simple.get();
        nearer = (models_[key + " far" + std::to_string(far)] = std::move(simple)).get();
    }
    // Stored last, so a build that throws leaves nothing under this key and is tried again the
    // next time.
    return *(models_[key] = std::move(model));
}

} // namespace models
