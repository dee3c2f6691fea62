#include "engine/stage/Crowd.h"

#include <algorithm>
#include <cmath>

namespace stage {

namespace {

constexpr float freeWay = 7; ///< Metres that lie free before who walks.

float UpTo(std::mt19937& random, float most) { return static_cast<float>(random() % 10000) / 10000 * most; }

template <std::size_t Size> const char* Any(std::mt19937& random, const char* const (&all)[Size]) {
    return all[random() % Size];
}

/// Colours that are kept for nobody: orange is the player's, brick and teal are those of couriers and
/// marksmen.
std::string AnyClothes(std::mt19937& random) {
    static const char* const jackets[] = {"olive", "blue",  "plum",  "khaki", "steel",
                                          "leaf",  "paper", "denim", "navy"};
    static const char* const hair[] = {"hairDark", "hairBrown", "hairBlond", "hairGrey", "hairDark"};
    return std::string("jacket=") + Any(random, jackets) + " hair=" + Any(random, hair);
}

glm::vec3 InDisc(std::mt19937& random, glm::vec3 middle, float radius) {
    const float angle = UpTo(random, 360), away = radius * std::sqrt(UpTo(random, 1));
    return middle + models::Turned({0, angle, 0}) * glm::vec3(0, 0, away);
}

} // namespace

Crowd::Crowd(Stage& stage) : stage_(stage) {
    for (const models::Face& face : stage.world.faces) {
        if (face.normal.y > 0.99f && face.corners[0].y > -0.2f)
            floors_.push_back(&face);
    }
}

void Crowd::AddAnybody(Random& random, const Placement& where, const std::string& clip, float speed) {
    static const char* const names[] = {"banker", "tourist", "dancer", "docker", "waiter",
                                        "reader", "senior",  "jogger", "shopper"};
    Guest guest{Any(random, names), where, clip, speed};
    if (random() % 3)
        guest.clothes = AnyClothes(random);
    stage_.Add(guest);
}

bool Crowd::HasGround(glm::vec3 at) const {
    return std::ranges::any_of(floors_, [&](const models::Face* face) {
        const glm::vec3* corners = face->corners;
        if (std::abs(corners[0].y - at.y) > 0.15f)
            return false;
        const auto isInside = [&](int edge) {
            const glm::vec3 along = corners[(edge + 1) % 3] - corners[edge], way = at - corners[edge];
            return along.x * way.z - along.z * way.x >= 0;
        };
        return isInside(0) && isInside(1) && isInside(2);
    });
}

/// Nothing and nobody near, and no roof above.
bool Crowd::HasRoom(glm::vec3 at, float radius) const {
    const std::uint32_t buildings = 1u << stage_.content.layers["building"],
                        everybody = 1u << stage_.content.layers["person"];
    const auto isNear = [&](glm::vec3 way) { return glm::distance(way, at) < radius + 0.3f; };
    return HasGround(at) && std::ranges::none_of(ways_, isNear) &&
           stage_.physics.IsFree(at + glm::vec3(0, 0.3f + radius, 0), radius, buildings | everybody) &&
           stage_.physics.CastRay(at + glm::vec3(0, 0.3f, 0), at + glm::vec3(0, 60, 0), buildings).empty();
}

bool Crowd::CanWalk(const Placement& from) const {
    for (float way = 0; way < freeWay; way += 0.7f) {
        if (!HasRoom(from * glm::vec3(0, 0, way), 0.4f))
            return false;
    }
    return true;
}

void Crowd::AddPassersBy(int count, glm::vec3 middle, float radius, unsigned seed) {
    Random random(seed);
    for (int tries = count * 50; count > 0 && tries > 0; --tries) {
        const Placement where = Placement::Facing(InDisc(random, middle, radius), UpTo(random, 360));
        const auto what = random() % 6;
        if (what < 3 && CanWalk(where)) {
            AddWalker(random, where, what == 0);
            --count;
        } else if (what == 3 && HasRoom(where.position, 0.5f)) {
            AddAnybody(random, where, random() % 2 ? "phoning" : "looking");
            --count;
        } else if (what > 3 && HasRoom(where.position, 1.2f)) {
            count -= AddGroup(random, where.position, count);
        }
    }
}

void Crowd::AddWalker(Random& random, const Placement& where, bool hurries) {
    for (float way = 0; way < freeWay; way += 0.7f)
        ways_.push_back(where * glm::vec3(0, 0, way));
    AddAnybody(random, where, hurries ? "brisk" : "stroll", hurries ? 1.6f : 1.05f);
}

/// Two or three who face each other: one talks, the others listen.
int Crowd::AddGroup(Random& random, glm::vec3 middle, int most) {
    const int size = std::min(most, 2 + static_cast<int>(random() % 2));
    const float turn = UpTo(random, 360);
    for (int i = 0; i < size; ++i) {
        const float angle = turn + 360.f * static_cast<float>(i) / static_cast<float>(size);
        const glm::vec3 at = middle + models::Turned({0, angle, 0}) * glm::vec3(0, 0, 0.62f);
        const char* const listening[] = {"waiting", "crossed", "talking"};
        AddAnybody(random, Placement::Facing(at, angle + 180), i == 0 ? "talking" : Any(random, listening));
    }
    return size;
}

void Crowd::FillSpots(float share, glm::vec3 middle, float radius, unsigned seed) {
    Random random(seed);
    for (const models::Spot& spot : stage_.world.spots) {
        if (glm::distance(spot.where.position, middle) < radius && UpTo(random, 1) < share)
            AddAnybody(random, spot.where, spot.clip);
    }
}

} // namespace stage
