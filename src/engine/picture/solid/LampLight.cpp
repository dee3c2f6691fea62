/*
 * Works out a square map of lamp light on the ground. `AddWall` notes in `walls_` how low and high
 * the walls in each pixel reach, and `Shine` then adds up the lamps in `map_`, leaving out what
 * walls hide. For a change, `Replace` names the pools concerned, `Reopen` clears the walls in one
 * box, and the walls there are added again before the next `Shine`. `open_` ties these steps
 * together; at first it is the whole map.
 */
#include "engine/picture/solid/LampLight.h"

#include <algorithm>

namespace picture {

namespace {

constexpr float lampHeight = 4;   ///< Metres of a lamp above the ground that it lights.
constexpr float leastWall = 1.8f; ///< Metres: light passes over lower things,
constexpr float leastWidth = 1;   ///< and round the post of a lamp.

std::size_t Index(glm::ivec2 pixel) {
    return static_cast<std::size_t>(pixel.y) * LampLight::pixels + static_cast<std::size_t>(pixel.x);
}

glm::vec2 Flat(glm::vec3 place) { return {place.x, place.z}; }

/// All that its light reaches, seen from above.
Box PoolOf(const models::Lamp& lamp) {
    // The box has no height, which is enough for `Reopen`: it picks its pixels by x and z alone.
    const glm::vec3 reach(lamp.reach, 0, lamp.reach);
    return {lamp.at - reach, lamp.at + reach};
}

} // namespace

LampLight::LampLight(const std::vector<models::Lamp>& lamps)
    : lamps_(lamps), walls_(static_cast<std::size_t>(pixels) * pixels), map_(walls_.size()) {
    glm::vec2 low(1e9f), high(-1e9f);
    for (const models::Lamp& lamp : lamps) {
        low = glm::min(low, Flat(lamp.at) - lamp.reach);
        high = glm::max(high, Flat(lamp.at) + lamp.reach);
    }
    if (lamps.empty())
        low = high = glm::vec2(0);
    // `size_` starts at 256 and only grows. Pools from 0 to 100 along an axis put the corner at
    // (100 - 256) / 2 = -78, so they lie in the middle.
    size_ = std::max({size_, high.x - low.x, high.y - low.y});
    corner_ = (low + high - size_) / 2.f;
}

// Places beyond the map fall on its edge pixels, so the answer is always a valid index. At 256
// metres a pixel is half a metre wide, and 10.2 metres from the corner is pixel 20.
glm::ivec2 LampLight::PixelAt(glm::vec2 place) const {
    return glm::clamp(glm::ivec2((place - corner_) / size_ * static_cast<float>(pixels)), 0, pixels - 1);
}

float LampLight::At(glm::vec2 place) const { return static_cast<float>(map_[Index(PixelAt(place))].x) / 255; }

LampLight::Patch LampLight::PatchOf(const models::Lamp& lamp) const {
    return {PixelAt(Flat(lamp.at) - lamp.reach), PixelAt(Flat(lamp.at) + lamp.reach)};
}

std::vector<Box> LampLight::Replace(const std::vector<models::Lamp>& lamps) {
    std::vector<Box> pools;
    const auto addMissing = [&](const auto& from, const auto& in) {
        for (const models::Lamp& lamp : from)
            if (std::ranges::find(in, lamp) == in.end())
                pools.push_back(PoolOf(lamp));
    };
    if (lamps == lamps_)
        return pools;
    // Both ways, before `lamps_` is overwritten: a lamp that moved gives its new pool and its old
    // one.
    addMissing(lamps, lamps_);
    addMissing(lamps_, lamps);
    lamps_ = lamps;
    return pools;
}

bool LampLight::CoversItsLamps() const {
    return std::ranges::all_of(lamps_, [this](const models::Lamp& lamp) {
        // Measured from the middle of the map. The extra pixel forgives rounding, as the
        // constructor may fit the map exactly to the lamps.
        const glm::vec2 off = glm::abs(Flat(lamp.at) - corner_ - size_ / 2);
        return std::max(off.x, off.y) + lamp.reach <= size_ / 2 + size_ / pixels;
    });
}

Box LampLight::Reopen(const Box& changed) {
    open_ = {PixelAt(Flat(changed.low)), PixelAt(Flat(changed.high))};
    for (int z = open_.low.y; z <= open_.high.y; ++z)
        std::fill_n(&walls_[Index({open_.low.x, z})], open_.high.x - open_.low.x + 1, Wall{});
    // The cleared pixels can stick out of the box by up to one pixel, and they lost walls of any
    // height, so the space to add again is wider and has no limit up or down.
    const glm::vec3 more(size_ / pixels, 1e9f, size_ / pixels);
    return {changed.low - more, changed.high + more};
}

void LampLight::AddWall(glm::vec3 a, glm::vec3 b, glm::vec3 c) {
    const float low = std::min({a.y, b.y, c.y}), high = std::max({a.y, b.y, c.y});
    if (high - low < leastWall)
        return;
    const glm::vec2 x = Flat(a), y = Flat(b), z = Flat(c);
    // A wall that reaches beyond the open pixels is also written there again, which changes
    // nothing, since minimum and maximum stay the same.
    if (!open_.Touches({PixelAt(glm::min(x, glm::min(y, z))), PixelAt(glm::max(x, glm::max(y, z)))}))
        return;
    const glm::vec3 normal = glm::cross(b - a, c - a);
    // Lets through only faces within about 17 degrees of upright.
    if (std::abs(normal.y) > 0.3f * glm::length(normal))
        return;
    // Seen from above, an upright triangle is nearly a line, so its longest edge stands for all of
    // it.
    const std::pair<glm::vec2, glm::vec2> edges[] = {{x, y}, {y, z}, {z, x}};
    const auto& [from, to] = *std::ranges::max_element(
        edges, {}, [](const auto& edge) { return glm::distance(edge.first, edge.second); });
    if (glm::distance(from, to) < leastWidth)
        return;
    // Two steps for each pixel leave no gaps: 4 metres on a map of 256 are 8 pixels and take 17
    // steps.
    const int steps = static_cast<int>(glm::distance(from, to) / size_ * pixels * 2) + 1;
    for (int i = 0; i <= steps; ++i) {
        const glm::vec2 at = glm::mix(from, to, static_cast<float>(i) / static_cast<float>(steps));
        Wall& wall = walls_[Index(PixelAt(at))];
        wall.low = std::min(wall.low, low);
        wall.high = std::max(wall.high, high);
    }
}

/// The wall itself is lit: only what lies more than a pixel behind it is not.
bool LampLight::IsShaded(const models::Lamp& lamp, glm::vec2 place) const {
    const glm::vec2 from = Flat(lamp.at), way = place - from;
    const float pixel = size_ / pixels;
    // One and a half steps for each pixel. The loop leaves out the last ones, so a wall does not
    // shade itself.
    const int steps = static_cast<int>(glm::length(way) / pixel * 1.5f);
    for (int i = 1; i < steps - 2; ++i) {
        const Wall& wall =
            walls_[Index(PixelAt(from + way * (static_cast<float>(i) / static_cast<float>(steps))))];
        // Tests a metre below the lamp: one at 5 is blocked by a wall from 0 to 4.5, but not by
        // one up to 3.9. A pixel without walls has `low` above `high` and never blocks.
        if (wall.low < lamp.at.y - 1 && wall.high > lamp.at.y - 1)
            return true;
    }
    return false;
}

/// `strongest` has the rows of the dark patch.
void LampLight::Shine(const models::Lamp& lamp, const Patch& dark, std::vector<glm::vec2>& strongest) {
    const Patch own = PatchOf(lamp);
    const glm::ivec2 from = glm::max(own.low, dark.low), to = glm::min(own.high, dark.high);
    for (int z = from.y; z <= to.y; ++z) {
        for (int x = from.x; x <= to.x; ++x) {
            const glm::vec2 place = corner_ + (glm::vec2(x, z) + 0.5f) * (size_ / pixels);
            const float distance = glm::distance(place, Flat(lamp.at)) / lamp.reach;
            // Falls smoothly to 0 at the reach. Halfway there it is (1 - 0.25)² = 0.5625, or 143
            // of 255.
            const float fade = std::max(0.f, 1 - distance * distance), share = fade * fade;
            if (share < 0.004f || IsShaded(lamp, place))
                continue;
            glm::u8vec2& pixel = map_[Index({x, z})];
            // Lamps add up, and the sum stops at 255 instead of wrapping round.
            pixel.x = static_cast<std::uint8_t>(std::min(255.f, static_cast<float>(pixel.x) + share * 255));
            // The strongest lamp decides which floor is lit.
            glm::vec2& best = strongest[Index({x, z - dark.low.y})];
            if (share > best.x)
                best = {share, std::max(0.f, lamp.at.y - lampHeight)};
            // Steps of 20 centimetres, as 51 metres are spread over 255 values.
            pixel.y = static_cast<std::uint8_t>(std::min(best.y / ceiling, 1.f) * 255);
        }
    }
}

void LampLight::Shine() {
    // A changed wall can shade or free anything in the pool of a lamp that touches it, so those
    // whole pools are worked out again.
    Patch dark = open_; // and all behind it, as the lamps see it
    for (const models::Lamp& lamp : lamps_)
        if (const Patch own = PatchOf(lamp); own.Touches(open_))
            dark = {glm::min(dark.low, own.low), glm::max(dark.high, own.high)};
    for (int z = dark.low.y; z <= dark.high.y; ++z)
        std::fill_n(&map_[Index({dark.low.x, z})], dark.high.x - dark.low.x + 1, glm::u8vec2(0));
    std::vector<glm::vec2> strongest(Index({0, dark.high.y - dark.low.y + 1}), glm::vec2(0));
    // All lamps take part, not just those that touch `open_`: others may have lit pixels that were
    // just cleared.
    for (const models::Lamp& lamp : lamps_)
        Shine(lamp, dark, strongest);
}

} // namespace picture
