#include "levels/reading/Stock.h"

#include "engine/base/Numbers.h"
#include "engine/models/ModelReader.h"
#include "levels/reading/LevelReader.h"

#include <nlohmann/json.hpp>

namespace levels {

Stock::Stock(std::filesystem::path folder, Faults& faults)
    : content{std::move(folder)}, vocabulary(content, faults), models_((content.folder / "models").string()) {
    const auto lights = nlohmann::json::parse(content.Read("effects/lights.json"), nullptr, true, true);
    for (const nlohmann::json& hour : lights.front())
        hours.insert(hour.at("name").get<std::string>());
    ReadMissions();
    for (const std::string& file : content.Below("places", ".place")) {
        const std::string name = std::filesystem::path(file).stem();
        const Place& place = places[name] = Place::Read(name, content.Lines(file), faults);
        for (const Line& figure : place.figures)
            faults.Attempt([&] { CheckSkin(vocabulary.FigureOf(figure.text, figure)); });
        for (const std::string& hour : place.hours)
            if (!hours.contains(hour))
                faults.Add(place.head.source + ": there is no hour '" + hour + "'");
    }
}

void Stock::ReadMissions() {
    for (const std::string& file : content.FilesOfTable("Mission")) {
        const std::vector<std::string> rows = Split(content.Read(file), '\n');
        const std::vector<std::string> columns = Split(rows.front(), '\t');
        const auto column = [&](std::string_view name) {
            return static_cast<std::size_t>(std::ranges::find(columns, name) - columns.begin());
        };
        const std::size_t level = column("level"), weapon = column("recomWeapon"), damage = column("damage"),
                          health = column("equipHealth");
        for (const std::string& row : rows) {
            const auto cells = Split(row, '\t');
            if (cells.size() > weapon && cells[weapon] == "Camera")
                cameraLevels.insert(cells[level]);
            if (const auto needed =
                    cells.size() > damage ? ReadNumber<double>(cells[damage]) : std::nullopt) {
                double& least = weakest.try_emplace(cells[level], *needed).first->second;
                least = std::min(least, *needed);
            }
            if (const auto needed =
                    cells.size() > health ? ReadNumber<double>(cells[health]) : std::nullopt) {
                double& most = healthiest[cells[level]];
                most = std::max(most, *needed);
            }
        }
    }
}

Level Stock::Read(const std::string& file, std::string_view text) const {
    return LevelReader(*this).Read(file, text);
}

const Site& Stock::SiteOf(const Place& place) {
    return sites_.try_emplace(place.name, place, models_).first->second;
}

void Stock::CheckLook(const Figure& figure) {
    try {
        if (!figure.Look().empty())
            models_.Get(figure.model, figure.settings);
    } catch (const std::runtime_error& fault) {
        figure.line.Refuse(fault.what());
    }
    CheckSkin(figure);
}

/// In a game about telling people apart, pale arms below a dark face read as a clue.
void Stock::CheckSkin(const Figure& figure) {
    models::Names given;
    for (const std::string& word : Split(figure.settings))
        given[word.substr(0, word.find('='))].text = word.substr(word.find('=') + 1);
    const models::Names look = models::ModelReader(models_).ParametersOf(figure.model, given);
    const auto skin = look.find("skin");
    for (const auto& [part, colour] : look)
        if (skin != look.end() && colour.text.starts_with("skin") && colour.text != skin->second.text)
            figure.line.Refuse(figure.name + " has two skins, " + skin->second.text + " and " + colour.text +
                               ": write '" + part + "=skin'");
}

} // namespace levels
