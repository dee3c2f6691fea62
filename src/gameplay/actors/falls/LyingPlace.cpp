#include "gameplay/actors/falls/LyingPlace.h"

#include "engine/physics/PhysicsWorld.h"

#include <numbers>

namespace {

constexpr float Points[]{0, 0.4f, 0.85f, -0.45f, -0.9f}; ///< metres from his hips towards his head
constexpr float Thick = 0.12f;                           ///< metres from his middle to the floor
constexpr float Over = 0.15f;                            ///< metres over his hips: what he gets across

struct Search {
    glm::vec3 from; ///< his hips now
    LyingRoom room;
};

/// The floor there, as far as he gets to it.
std::optional<float> FloorAt(glm::vec3 point, const Search& search) {
    constexpr float deepest = 1.3f; // metres down from there
    constexpr float steep = 0.7f;   // of a normal that looks up: less, and he would roll off
    physics::PhysicsWorld& world = physics::PhysicsWorld::Current();
    const glm::vec3 from = search.from + glm::vec3(0, Over, 0);
    point.y = from.y;
    if (!search.room.isThrough && !world.Between(from, point, search.room.solid).empty())
        return {};
    const std::vector<physics::Hit> below = world.CastRay(point, {0, -1, 0}, deepest, search.room.solid);
    if (below.empty() || below.front().normal.y < steep)
        return {};
    return below.front().point.y;
}

/// On the floor below, where that is even and free. `cost` grows by what it takes to get there, and where an
/// arm would hang over an edge. None when it comes to `least`. Asks first what refuses most, and spheres
/// last: where it is narrow, hundreds of places are refused.
std::optional<LyingPlace> Lay(LyingPlace place, float floor, const Search& search, float& cost, float least) {
    constexpr float perMetreUp = 1, perMetreDown = 0.3f; // as many metres aside
    constexpr float arm = 0.4f, hanging = 0.3f;          // metres aside; as many metres away
    constexpr float uneven = 0.12f;  // metres between the floor and a straight line along him
    constexpr float steepest = 0.6f; // metres up or down for each along him
    constexpr float room = 0.2f;     // metres above the floor that are free, and again up to where he is now
    const float girth = search.room.isThrough ? 0.18f : 0.11f; // metres about that: less would throw him out
    const float size = search.room.length;
    float floors[std::size(Points)]{floor};
    const auto isFloor = [&](std::size_t i) {
        const std::optional<float> found = FloorAt(place.At(Points[i] * size), search);
        floors[i] = found.value_or(0);
        return found.has_value();
    };
    if (!isFloor(4) || !isFloor(2))
        return {};
    const float slope = (floors[2] - floors[4]) / ((Points[2] - Points[4]) * size);
    if (std::abs(slope) > steepest)
        return {};
    const float hips = floors[2] - slope * Points[2] * size;
    const float rise = hips + Thick - search.from.y;
    cost += (rise > 0 ? perMetreUp : -perMetreDown) * rise;
    const auto isEven = [&](std::size_t i) {
        return std::abs(floors[i] - (hips + slope * Points[i] * size)) <= uneven;
    };
    if (cost >= least || !isEven(0) || !isFloor(1) || !isEven(1) || !isFloor(3) || !isEven(3))
        return {};
    place.hips.y = hips;
    for (const float along : Points) {
        glm::vec3 point = place.At(along * size);
        point.y = hips + slope * along * size;
        do { // he comes from above
            point.y += room;
            if (physics::PhysicsWorld::Current().TouchesSphere(point, girth, search.room.solid))
                return {};
        } while (point.y < search.from.y);
    }
    const glm::vec3 right = glm::cross(place.way, glm::vec3(0, 1, 0));
    for (const float side : {-arm, arm}) {
        const std::optional<float> below = FloorAt(place.At(Points[1] * size) + right * side, search);
        if (!below || std::abs(*below - floors[1]) > uneven)
            cost += hanging;
    }
    if (cost >= least)
        return {};
    place.hips.y += Thick;
    place.way = glm::normalize(place.way + glm::vec3(0, slope, 0));
    return place;
}

} // namespace

std::optional<LyingPlace> FindLyingPlace(const LyingPlace& now, const LyingRoom& room) {
    constexpr float rings[]{0, 0.25f, 0.5f, 0.75f, 1}; // metres from his hips now
    constexpr int ways = 8;                            // places on a ring
    constexpr int turns = 4;                           // to either side, at each place,
    constexpr float turn = std::numbers::pi_v<float> / 8;
    constexpr float perTurn = 0.12f; // and each costs as many metres aside
    struct Choice {
        float cost;
        LyingPlace place;
        std::size_t spot;
    };
    const glm::vec3 up(0, 1, 0), ahead = Normal({now.way.x, 0, now.way.z});
    std::vector<Choice> choices;
    std::vector<std::optional<std::optional<float>>> floors; // below his hips at each spot, once asked
    for (const float ring : rings)
        for (int i = 0; i < (ring > 0 ? ways : 1); ++i) {
            for (int j = -turns; j <= turns; ++j) {
                const glm::vec3 aside = glm::angleAxis(turn * 2 * static_cast<float>(i), up) * ahead * ring;
                choices.push_back(
                    {ring + perTurn * static_cast<float>(std::abs(j)),
                     {now.hips + aside, glm::angleAxis(turn * static_cast<float>(j), up) * ahead},
                     floors.size()});
            }
            floors.emplace_back();
        }
    std::ranges::stable_sort(choices, {}, &Choice::cost);
    const Search search{now.hips, room};
    std::optional<LyingPlace> best;
    float least = std::numeric_limits<float>::infinity();
    for (const Choice& choice : choices) {
        if (choice.cost >= least)
            break;
        std::optional<std::optional<float>>& floor = floors[choice.spot];
        if (!floor)
            floor = FloorAt(choice.place.hips, search);
        if (!*floor)
            continue;
        float cost = choice.cost;
        if (const std::optional<LyingPlace> place = Lay(choice.place, **floor, search, cost, least)) {
            least = cost;
            best = place;
        }
    }
    return best;
}
