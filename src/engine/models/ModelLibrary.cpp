#include "engine/models/ModelLibrary.h"

#include "engine/models/ModelReader.h"

#include <sstream>

namespace models {

namespace {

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
    for (const TextLine& line : ReadLines(folder_, "colours.txt")) {
        const bool glows = line.words.size() == 3 && line.words[2] == "glows";
        const std::string& hex = line.words.size() == (glows ? 3u : 2u) ? line.words[1] : "";
        if (hex.size() != 6 || hex.find_first_not_of("0123456789ABCDEF") != std::string::npos) {
            throw FormatError(line.source + ": write a name, six digits 0-9 A-F, and perhaps 'glows'");
        }
        const unsigned long rgb = std::stoul(hex, nullptr, 16);
        colours_[line.words[0]] = {{rgb >> 16, rgb >> 8 & 255, rgb & 255}, glows};
    }
}

const std::vector<TextLine>& ModelLibrary::LinesOf(const std::string& name) {
    auto& lines = files_[name];
    if (lines.empty())
        lines = ReadLines(folder_, name + ".model");
    return lines;
}

const Model& ModelLibrary::Get(const std::string& name, const std::string& settings) {
    auto& model = models_[name + " " + settings];
    if (!model) {
        const Names given = ReadSettings(name, settings);
        ModelReader reader(*this);
        reader.Add(name, given, glm::mat4(1));
        model = std::make_unique<Model>(reader.Finish());
        if (reader.HasFarVariant() && !given.contains("far"))
            model->far = &Get(name, settings + " far=1");
    }
    return *model;
}

} // namespace models
