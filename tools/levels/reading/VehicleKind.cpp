/*
 * Builds the kinds of vehicles from the rows of a table, and completes each from its template and
 * the animation machine named there. Templates are read from the base upwards, so what a template
 * says itself is applied last. The result is keyed by the vehicle's name.
 */
#include "levels/reading/VehicleKind.h"

#include "levels/text/Word.h"

#include <nlohmann/json.hpp>

namespace levels {

namespace {

using nlohmann::json;

glm::vec3 PointOf(const json& point) { return {point.at(0), point.at(1), point.at(2)}; }

/// The variants of a machine that stands are what it does: `2 opening` is the animation 102.
void ReadDoings(VehicleKind& kind, const Content& content, const std::string& machine) {
    // Numbered lines count only below a state that runs by IdleAction. The next `state` line
    // decides afresh, so the variants of other states stay out.
    bool isIdle = false;
    for (const Line& line : content.Lines("clips/" + machine + ".machine"))
        if (line.text.starts_with("state "))
            isIdle = line.text.find(" by IdleAction") != std::string::npos;
        else if (const auto variant = isIdle ? Match("# *", line.text, line) : std::nullopt)
            kind.doings[variant->Text(1)] = 100 + static_cast<int>(variant->Number());
}

/// One template may use another and change a few things.
void ReadTemplate(VehicleKind& kind, const Content& content, const std::string& name) {
    const json file = json::parse(content.Read("templates/" + name + ".json"), nullptr, true, true);
    // The base goes first, so that the single values below overwrite its own. The chain of `use`
    // has to end somewhere.
    if (file.contains("use"))
        ReadTemplate(kind, content, file["use"]);
    for (const json& component : file.value("components", json::array())) {
        if (component.contains("machine"))
            ReadDoings(kind, content, component["machine"]);
        if (component.contains("onPoint"))
            kind.wheel = PointOf(component["onPoint"]);
        if (component.contains("vitalPartCtrlList"))
            kind.weakPoints = component["vitalPartCtrlList"].size();
        // Exits replace those of the base instead of joining them. An empty list therefore takes
        // all exits away, while a component without the list keeps them.
        if (component.contains("offPoints"))
            kind.exits.clear();
        for (const json& exit : component.value("offPoints", json::array()))
            kind.exits.push_back(PointOf(exit));
    }
    for (const json& child : file.value("children", json::array())) {
        const std::string called = child.value("name", "");
        // "spot rail" is filed under "rail". Children of the same name add up, and spots of the
        // base stay beside those added here.
        if (called.starts_with("spot ")) {
            Spot& spot = kind.spots[called.substr(5)].emplace_back();
            spot.within = PointOf(child.at("position"));
            // Only the turn about the upright axis is kept; a child without angles faces 0.
            spot.facing = child.contains("angles") ? PointOf(child["angles"]).y : 0;
        }
        for (const json& component : child.value("components", json::array()))
            if (called == "Hull" && component.contains("size"))
                kind.size = PointOf(component["size"]);
    }
}

} // namespace

std::map<std::string, VehicleKind> VehicleKind::ReadAll(const Content& content) {
    std::map<std::string, VehicleKind> kinds;
    for (const std::string& file : content.FilesOfTable("Vehicle"))
        for (const std::string& row : Split(content.Read(file), '\n')) {
            const std::vector<std::string> cells = Split(row, '\t');
            // Skips the header and rows too short to have a model in their fourth cell.
            if (cells.size() < 4 || cells[0] == "id")
                continue;
            VehicleKind kind;
            kind.row = cells[0], kind.name = cells[1], kind.model = cells[3];
            kind.category = std::stoi(cells[2]);
            // This is the row's last cell, wherever the table ends, so a column added behind it
            // would change what is read.
            kind.comesRound = cells.back() == "True";
            // These doings are set before the template is read, so a machine that has a `wait` or
            // `rest` of its own replaces the number.
            kind.doings["wait"] = 101;
            if (kind.category == Helicopter)
                kind.doings["rest"] = 102;
            ReadTemplate(kind, content, "Prefabs/VehicleModel/" + kind.model);
            // If two rows share a name, emplace keeps the first.
            kinds.emplace(kind.name, kind);
        }
    return kinds;
}

float VehicleKind::Speed() const { return category == Boat || category == Paraglider ? 2.5f : 5; }

} // namespace levels
