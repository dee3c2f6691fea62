/*
 * Loads what levels refer to and answers questions about it. The constructor takes the hours, then
 * what the tables say of levels and missions, then the places, which are checked against the hours
 * and the vocabulary. `vocabulary` keeps a reference to `content`, so `content` has to stay
 * declared before it. Reading a level leaves the stock unchanged, while sites are built on demand
 * and kept.
 */
#include "levels/reading/Stock.h"

#include "engine/base/Numbers.h"
#include "engine/models/ModelReader.h"
#include "levels/reading/LevelReader.h"

#include <nlohmann/json.hpp>

namespace levels {

namespace {

constexpr std::string_view Launcher = "Rpg";

using Cells = std::vector<std::string>;

/// These cells of each row.
std::vector<Cells> RowsOf(const Content& content, const char* table,
                          std::initializer_list<std::string_view> columns) {
    std::vector<Cells> rows;
    for (const std::string& file : content.FilesOfTable(table)) {
        const std::vector<std::string> lines = Split(content.Read(file), '\n');
        const Cells names = Split(lines.front(), '\t');
        for (const std::string& line : std::span(lines).subspan(1)) {
            const Cells all = Split(line, '\t');
            Cells& row = rows.emplace_back();
            for (const std::string_view column : columns) {
                // A column that the header lacks gives the header's size here, so a row no longer
                // than the header yields an empty cell. The same goes for cells that a row leaves
                // off at its end.
                const auto at = static_cast<std::size_t>(std::ranges::find(names, column) - names.begin());
                row.push_back(at < all.size() ? all[at] : "");
            }
        }
    }
    return rows;
}

} // namespace

Stock::Stock(std::filesystem::path folder, Faults& faults)
    : content{std::move(folder)}, vocabulary(content, faults), models_((content.folder / "models").string()) {
    const auto lights = nlohmann::json::parse(content.Read("effects/lights.json"), nullptr, true, true);
    for (const nlohmann::json& hour : lights.front())
        hours.insert(hour.at("name").get<std::string>());
    ReadMissions();
    for (const std::string& file : content.Below("places", ".place")) {
        // The key is the bare file name, without folder or ending, so of two files with the same
        // name the later one replaces the earlier.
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
    // Weapons come first: `trialWeapon` is looked up among the ids of launchers, whereas
    // `recomWeapon` below is compared with the type's word itself.
    std::set<std::string> launchers;
    for (const Cells& weapon : RowsOf(content, "Weapon", {"id", "weaponType"}))
        if (weapon[1] == Launcher)
            launchers.insert(weapon[0]);
    for (const Cells& level : RowsOf(content, "Level", {"id", "trialWeapon"}))
        if (launchers.contains(level[1]))
            rocketLevels.insert(level[0]);
    for (const Cells& mission :
         RowsOf(content, "Mission", {"level", "recomWeapon", "damage", "equipHealth"})) {
        const std::string& level = mission[0];
        if (mission[1] == "Camera")
            cameraLevels.insert(level);
        if (mission[1] == Launcher)
            rocketLevels.insert(level);
        // The first number found starts the minimum, since a start at 0 would never rise: damages
        // of 40 and 25 leave 25. A level without any number gets no entry.
        if (const auto needed = ReadNumber<double>(mission[2])) {
            double& least = weakest.try_emplace(level, *needed).first->second;
            least = std::min(least, *needed);
        }
        // A maximum can start from the 0 that operator[] puts in: 100 and 300 leave 300.
        if (const auto needed = ReadNumber<double>(mission[3])) {
            double& most = healthiest[level];
            most = std::max(most, *needed);
        }
    }
}

Level Stock::Read(const std::string& file, std::string_view text) const {
    // Each level gets a reader of its own, so teams, counts and taken spots do not carry over to
    // the next.
    return LevelReader(*this).Read(file, text);
}

const Site& Stock::SiteOf(const Place& place) {
    // The name alone decides: a second place of the same name gets the site of the first.
    // References stay valid when more sites are added, as a std::map does not move its elements.
    return sites_.try_emplace(place.name, place, models_).first->second;
}

void Stock::CheckLook(const Figure& figure) {
    try {
        if (!figure.Look().empty())
            models_.Get(figure.model, figure.settings);
    } catch (const std::runtime_error& fault) {
        // The library's fault is passed on through the figure's line, so that it names the place
        // to correct.
        figure.line.Refuse(fault.what());
    }
    CheckSkin(figure);
}

models::Names Stock::ParametersOf(const Figure& figure) {
    models::Names given;
    // Settings such as `hat=cap skin=pale` become one entry for each parameter. If a parameter
    // stands there twice, the later word wins, which lets a figure override what it took from
    // another.
    for (const std::string& word : Split(figure.settings))
        given[word.substr(0, word.find('='))].text = word.substr(word.find('=') + 1);
    return models::ModelReader(models_).ParametersOf(figure.model, given);
}

/// In a game about telling people apart, pale arms below a dark face read as a clue.
void Stock::CheckSkin(const Figure& figure) {
    // Only values that start with "skin" are compared, so a white sleeve passes. A model without
    // the parameter `skin` has nothing to compare with and passes too.
    const models::Names look = ParametersOf(figure);
    const auto skin = look.find("skin");
    for (const auto& [part, colour] : look)
        if (skin != look.end() && colour.text.starts_with("skin") && colour.text != skin->second.text)
            figure.line.Refuse(figure.name + " has two skins, " + skin->second.text + " and " + colour.text +
                               ": write '" + part + "=skin'");
}

} // namespace levels
