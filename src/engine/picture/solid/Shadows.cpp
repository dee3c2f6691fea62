#include "engine/picture/solid/Shadows.h"

#include <cmath>
#include <glm/gtc/matrix_transform.hpp>
#include <utility>

namespace picture {

namespace {

constexpr float wideRadius = 170, leastRadius = 10; ///< Metres.
constexpr float towardsSunReach = 120,
                behindReach = 40; ///< Metres around the ball in which things cast shadows.

/// Half of them below the wish would waste the map; so they grow by steps.
float RadiusFor(float wanted, float now) {
    if (wanted <= now && wanted > now * 0.55f)
        return now;
    float radius = leastRadius;
    while (radius < wanted)
        radius *= 1.414f;
    return radius;
}

} // namespace

Shadows::Shadows(int pixels) : map_(pixels, 2), stillSharp_(pixels, 1) {}

void Shadows::Aim(const Lens& lens, float distance, glm::vec3 towardsSun) {
    if (towardsSun != towardsSun_) {
        towardsSun_ = towardsSun;
        const bool isZenith = std::abs(towardsSun.y) > 0.999f;
        turn_ = glm::mat3(glm::lookAtLH(towardsSun, glm::vec3(0), glm::vec3(0, !isZenith, isZenith)));
        radius_ = 0;
        isWideOld_ = true;
    }
    // In a wide view the people close by matter, in a narrow one those it is aimed at.
    const float away = std::min(distance, 28 / std::tan(glm::radians(lens.fieldOfView) / 2));
    const float radius = RadiusFor(lens.HeightAt(away) * 1.1f + 8, radius_);
    const glm::vec3 middle = lens.eye + lens.Forward() * away;
    if (radius != radius_ || glm::distance(middle, middle_) > radius * 0.25f) {
        radius_ = radius;
        middle_ = middle;
        sharp_ = AreaAround(middle, radius);
        sunlit_ = Frustum(ToMap(sharp_));
        isSharpOld_ = true;
    }
    const glm::vec3 wideMiddle = lens.eye + lens.Forward() * std::min(distance, std::max(away, 100.f));
    if (isWideOld_ || glm::distance(wideMiddle, wideMiddle_) > wideRadius * 0.4f) {
        wideMiddle_ = wideMiddle;
        wide_ = AreaAround(wideMiddle, wideRadius);
        isWideOld_ = true;
    }
}

/// Lies on whole pixels, so that edges do not crawl when it moves.
Shadows::Area Shadows::AreaAround(glm::vec3 middle, float radius) const {
    const float pixel = radius * 2 / static_cast<float>(map_.Size());
    const glm::vec3 seen = turn_ * middle;
    const glm::vec2 across = glm::floor(glm::vec2(seen) / pixel) * pixel - radius;
    return {{across, seen.z - radius - towardsSunReach},
            {radius * 2, radius * 2, radius * 2 + towardsSunReach + behindReach}};
}

glm::mat4 Shadows::ToMap(const Area& area) const {
    const glm::vec3 high = area.low + area.size;
    return glm::orthoLH_NO(area.low.x, high.x, area.low.y, high.y, area.low.z, high.z) * glm::mat4(turn_);
}

void Shadows::DrawStill(const ShadowMap& map, int layer, StillWorld& still, const Program& shape,
                        std::uint32_t mask) {
    const bool isSharp = layer == 0;
    map.BeginDrawing(layer);
    map.Clear();
    // Large pixels need more room, or steep walls throw shadows on themselves.
    glPolygonOffset(isSharp ? 1.5f : 4.0f, 2);
    const glm::mat4 toMap = ToMap(isSharp ? sharp_ : wide_);
    shape.Set("toScreen", toMap);
    still.Draw(Frustum(toMap), mask, isSharp ? 1e9f : 0, StillWorld::Faces::CastingShadows);
}

/// Pixels of the sharp place that the shadows of moving things can touch.
Rectangle Shadows::MovedArea(const MovingThings& moving) const {
    const float pixels = static_cast<float>(map_.Size()) / sharp_.size.x;
    glm::vec2 low(1e9f), high(-1e9f);
    moving.EachShadow(sunlit_, [&](glm::vec3 middle, float radius) {
        const glm::vec2 at(turn_ * middle - sharp_.low);
        low = glm::min(low, (at - radius) * pixels);
        high = glm::max(high, (at + radius) * pixels);
    });
    const auto whole = [&](glm::vec2 corner) {
        return glm::ivec2(glm::clamp(corner, 0.f, static_cast<float>(map_.Size())));
    };
    return {whole(low - 1.f), whole(high + 2.f)};
}

void Shadows::Draw(StillWorld& still, const MovingThings& moving, const Program& shape, std::uint32_t mask) {
    if (still.Changes() != drawn_ || mask != mask_)
        isSharpOld_ = isWideOld_ = true;
    drawn_ = still.Changes();
    mask_ = mask;
    glEnable(GL_POLYGON_OFFSET_FILL);
    shape.Use();
    shape.Set("push", glm::vec2(0));
    if (std::exchange(isWideOld_, false))
        DrawStill(map_, 1, still, shape, mask);
    if (std::exchange(isSharpOld_, false)) {
        DrawStill(stillSharp_, 0, still, shape, mask);
        moved_ = {glm::ivec2(0), glm::ivec2(map_.Size())};
    }
    map_.BeginDrawing(0);
    map_.CopyLayer(stillSharp_, 0, moved_);
    moved_ = MovedArea(moving);
    shape.Set("toScreen", ToMap(sharp_));
    glPolygonOffset(1.5f, 2);
    moving.DrawShadows(sunlit_);
    glDisable(GL_POLYGON_OFFSET_FILL);
}

void Shadows::Use(const Program& program, glm::vec3 eye) const {
    map_.BindTexture(0);
    program.Set("shadows", 0);
    const glm::mat4 toShares =
        glm::translate(glm::mat4(1), glm::vec3(0.5f)) * glm::scale(glm::mat4(1), glm::vec3(0.5f));
    const glm::mat4 toShadow = toShares * ToMap(sharp_);
    program.Set("toShadow", glm::mat3(toShadow));
    program.Set("eyeInShadow", glm::vec3(toShadow * glm::vec4(eye, 1)));
    program.Set("shadowGap", sharp_.size.x / static_cast<float>(map_.Size()) * 1.6f);
    const glm::vec3 coarseGap(0, 0, 0.06f);
    program.Set("wideScale", sharp_.size / wide_.size);
    program.Set("wideShift", (sharp_.low - wide_.low - coarseGap) / wide_.size);
}

} // namespace picture
