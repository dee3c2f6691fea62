/*
 * Lays the levels of a chapter along a winding road and joins neighbours with stretches of road.
 * Build makes the views once, and Show can then be called for any chapter, since it places, fills
 * and joins the same views anew. Levels and road ends both take their points from PlaceOf, so they
 * stay aligned.
 */
#include "screens/frontend/map/MapSheet.h"

#include "data/rows/Missions.h"
#include "data/tables/ConfigManager.h"
#include "rules/progress/Campaign.h"
#include "rules/progress/MissionsManager.h"

#include <glm/geometric.hpp>
#include <glm/trigonometric.hpp>

FIELDS(MapSheet::Road, state)

namespace {

constexpr int InRow = 10;
constexpr glm::vec2 FirstPlace{140, 494}, NodeStep{111, -102};
constexpr float Swing = 11; ///< points that the road leaves its row

/// The middle of a level, counted from 0. Each chapter swings in its own way.
glm::vec2 PlaceOf(int chapter, int index) {
    // Odd rows run right to left, so the road climbs where a row ends: index 9 is row 0, column 9,
    // and index 10 is row 1, column 9, just above it.
    const int row = index / InRow, column = row % 2 ? InRow - 1 - index % InRow : index % InRow;
    const float swing =
        std::sin(static_cast<float>(column + 2 * chapter) * 0.95f + static_cast<float>(row) * 0.4f);
    return FirstPlace + NodeStep * glm::vec2(column, row) + glm::vec2(0, Swing * swing);
}

} // namespace

void MapSheet::Road::Join(glm::vec2 from, glm::vec2 to, bool isGone) const {
    // The stretch is as long as the way between the two middles and keeps its own height.
    const glm::vec2 way = to - from, size{glm::length(way), self->Size().y};
    self->SetSize(size);
    self->SetPosition((from + to - size) / 2.f);
    self->SetTurn(glm::degrees(std::atan2(way.y, way.x)));
    state->Turn(isGone ? "gone" : "ahead");
}

void MapSheet::Build(ui::Group& ground) {
    // One stretch fewer than there are levels, as each joins a level to the next.
    for (int level = 1; level < MissionsManager::LevelsOfChapter; ++level)
        roads_.push_back(ui::AddView<Road>(ground));
    for (int level = 1; level <= MissionsManager::LevelsOfChapter; ++level) {
        auto& node = dynamic_cast<Com_mappart&>(ground.Add(ui::Build(Com_mappart::File)));
        node.name = "level" + std::to_string(level);
        nodes_.emplace_back(&node);
    }
}

void MapSheet::Show(int chapter, const MissionEntity* choice) const {
    int index = 0;
    for (const Ref<Com_mappart>& node : nodes_) {
        node->SetPosition(PlaceOf(chapter, index) - node->Size() / 2.f);
        node->Show(*ConfigManager::Instance()->GetMissionEntity(chapter, ++index), choice);
    }
    index = 0;
    for (const Road& road : roads_) {
        // Stretch 0 joins levels 1 and 2 and looks gone once level 2 is open, hence the index + 2.
        road.Join(PlaceOf(chapter, index), PlaceOf(chapter, index + 1), Campaign::IsOpen(chapter, index + 2));
        ++index;
    }
}

bool MapSheet::ShowUnlocking() const {
    // Counting makes the call on every node, where any_of would stop at the first that answers
    // true.
    return std::ranges::count_if(nodes_, [](const Ref<Com_mappart>& node) { return node->ShowUnlocking(); }) >
           0;
}
