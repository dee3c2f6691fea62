/*
 * Finds where someone can lie down near where he is now. FindLyingPlace lists spots around his
 * hips with several headings each, sorts them by what moving and turning cost, and hands them in
 * that order to Lay. Lay probes the floor under five points of his length through FloorAt, fits a
 * straight slope to them, checks that the space above is free, and adds to the cost. The cheapest
 * place that passes wins, and the result is empty if none does.
 */
#include "engine/physics/LyingPlace.h"

#include "engine/physics/PhysicsWorld.h"

#include <numbers>

namespace physics {

namespace {

// Lay relies on this order: index 1 is where the arms are tried, while 2 and 4 are the two ends
// that give the slope. Each number is multiplied by the room's length first.
constexpr float Points[]{0, 0.4f, 0.85f, -0.45f, -0.9f}; ///< metres from his hips towards his head
constexpr float Thick = 0.12f;                           ///< metres from his middle to the floor
constexpr float Over = 0.15f;                            ///< metres over his hips: what he gets across

struct Search {
    glm::vec3 from; ///< his hips now
    LyingRoom room;
};

/// The floor there, as far as he gets to it.
std::optional<float> FloorAt(glm::vec3 point, const Search& search) {
    constexpr float deepest = 1.3f, steep = 0.7f;
    PhysicsWorld& world = PhysicsWorld::Current();
    // Starting 0.15 above the hips, a drop of 1.3 finds floors down to 1.15 below them.
    const glm::vec3 from = search.from + glm::vec3(0, Over, 0);
    point.y = from.y;
    // At the hips themselves both ends are the same point; Between finds nothing on a way of no
    // length, so that passes.
    if (!search.room.isThrough && !world.Between(from, point, search.room.solid).empty())
        return {};
    const std::vector<Hit> below = world.CastRay(point, {0, -1, 0}, deepest, search.room.solid);
    // Only the nearest hit counts: a steep face on top refuses the point even with level floor
    // beneath it. 0.7 allows about 45 degrees.
    if (below.empty() || below.front().normal.y < steep)
        return {};
    return below.front().point.y;
}

/// On the floor below, where that is even and free. Costs more where an arm would hang over an edge.
std::optional<LyingPlace> Lay(LyingPlace place, const Search& search, float& cost) {
    constexpr float arm = 0.4f, hanging = 0.3f; // metres aside; as many metres away
    constexpr float uneven = 0.12f, room = 0.2f, steepest = 0.6f;
    const float girth = search.room.isThrough ? 0.18f : 0.11f; // or he would be thrown out of things
    const float size = search.room.length;
    float floors[std::size(Points)];
    for (std::size_t i = 0; i < std::size(Points); ++i) {
        const std::optional<float> floor = FloorAt(place.At(Points[i] * size), search);
        if (!floor)
            return {};
        floors[i] = *floor;
    }
    // The two ends are 1.75 apart at length 1. With floors of 0.35 and 0, the slope is 0.2 and the
    // line passes the hips at 0.35 - 0.2 * 0.85 = 0.18.
    const float slope = (floors[2] - floors[4]) / ((Points[2] - Points[4]) * size);
    if (std::abs(slope) > steepest)
        return {};
    place.hips.y = floors[2] - slope * Points[2] * size;
    for (std::size_t i = 0; i < std::size(Points); ++i) {
        glm::vec3 point = place.At(Points[i] * size);
        point.y = place.hips.y + slope * Points[i] * size;
        if (std::abs(floors[i] - point.y) > uneven)
            return {};
        // Tries balls from 0.2 above the line up to the height of his hips now, at least one in
        // any case. Even the thinner ball is 0.22 across, more than the 0.2 between two of them,
        // so the column has no gaps.
        do { // he comes from above
            point.y += room;
            if (PhysicsWorld::Current().TouchesSphere(point, girth, search.room.solid))
                return {};
        } while (point.y < search.from.y);
    }
    const glm::vec3 right = glm::cross(place.way, glm::vec3(0, 1, 0));
    for (const float side : {-arm, arm}) {
        const std::optional<float> floor = FloorAt(place.At(Points[1] * size) + right * side, search);
        if (!floor || std::abs(*floor - floors[1]) > uneven)
            cost += hanging;
    }
    // Only now, since the checks above need the height of the floor itself and a level direction.
    place.hips.y += Thick;
    place.way = glm::normalize(place.way + glm::vec3(0, slope, 0));
    return place;
}

} // namespace

std::optional<LyingPlace> FindLyingPlace(const LyingPlace& now, const LyingRoom& room) {
    constexpr float rings[]{0, 0.25f, 0.5f, 0.75f, 1}; // metres
    constexpr int ways = 8, turns = 4;
    constexpr float turn = std::numbers::pi_v<float> / 8;
    constexpr float perTurn = 0.12f, perMetreUp = 1, perMetreDown = 0.3f; // as many metres aside
    struct Choice {
        float cost;
        LyingPlace place;
    };
    const glm::vec3 up(0, 1, 0), ahead = Normal({now.way.x, 0, now.way.z});
    std::vector<Choice> choices;
    for (const float ring : rings)
        for (int i = 0; i < (ring > 0 ? ways : 1); ++i)
            for (int j = -turns; j <= turns; ++j) {
                const glm::vec3 aside = glm::angleAxis(turn * 2 * static_cast<float>(i), up) * ahead * ring;
                // 33 spots with 9 headings each, up to 90 degrees to either side. A quarter metre
                // aside and two turns cost 0.25 + 0.24 = 0.49.
                choices.push_back(
                    {ring + perTurn * static_cast<float>(std::abs(j)),
                     {now.hips + aside, glm::angleAxis(turn * static_cast<float>(j), up) * ahead}});
            }
    std::ranges::stable_sort(choices, {}, &Choice::cost);
    std::optional<LyingPlace> best;
    float least = std::numeric_limits<float>::infinity();
    for (const Choice& choice : choices) {
        // Lay and the height only ever add to the cost, so nothing later in the sorted list can
        // beat what is found.
        if (choice.cost >= least)
            break;
        float cost = choice.cost;
        const std::optional<LyingPlace> place = Lay(choice.place, {now.hips, room}, cost);
        if (!place)
            continue;
        const float rise = place->hips.y - now.hips.y;
        // Positive both ways: half a metre up costs 0.5, half a metre down 0.15.
        cost += (rise > 0 ? perMetreUp : -perMetreDown) * rise;
        if (cost < least) {
            least = cost;
            best = place;
        }
    }
    return best;
}

} // namespace physics
