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

Rectangle Shadows::PixelsOf(const Area& area, glm::vec3 middle, float radius) const {
    const auto size = static_cast<float>(map_.Size());
    const glm::vec2 at(turn_ * middle - area.low);
    const auto pixel = [&](glm::vec2 place, float more) {
        return glm::ivec2(glm::clamp(place * (size / area.size.x) + more, 0.f, size));
    };
    return {pixel(at - radius, -1), pixel(at + radius, 2)};
}

/// Pixels of the sharp place that the shadows of moving things can touch.
Rectangle Shadows::MovedArea(const MovingThings& moving) const {
    Rectangle all;
    moving.EachShadow(sunlit_,
                      [&](glm::vec3 middle, float radius) { all.Add(PixelsOf(sharp_, middle, radius)); });
    return all;
}

void Shadows::DrawStill(bool isSharp, const Rectangle& part, StillWorld& still, const Program& shape) {
    if (part.IsEmpty())
        return;
    const ShadowMap& map = isSharp ? stillSharp_ : map_;
    const Area& area = isSharp ? sharp_ : wide_;
    const glm::ivec2 pixels = part.high - part.low;
    map.BeginDrawing(isSharp ? 0 : 1);
    glEnable(GL_SCISSOR_TEST);
    glScissor(part.low.x, part.low.y, pixels.x, pixels.y);
    map.Clear();
    // Large pixels need more room, or steep walls throw shadows on themselves.
    glPolygonOffset(isSharp ? 1.5f : 4.0f, 2);
    shape.Set("toScreen", ToMap(area));
    const float pixel = area.size.x / static_cast<float>(map.Size());
    const Area seen{area.low + glm::vec3(glm::vec2(part.low) * pixel, 0),
                    {glm::vec2(pixels) * pixel, area.size.z}};
    still.Draw(Frustum(ToMap(seen)), mask_, isSharp ? 1e9f : 0, StillWorld::Faces::CastingShadows);
    glDisable(GL_SCISSOR_TEST);
    if (isSharp)
        moved_.Add(part);
}

void Shadows::RenewStill(bool isSharp, StillWorld& still, const Program& shape) {
    if (std::exchange(isSharp ? isSharpOld_ : isWideOld_, false))
        return DrawStill(isSharp, {glm::ivec2(0), glm::ivec2(map_.Size())}, still, shape);
    for (const Box& box : changes_.Boxes())
        DrawStill(isSharp, PixelsOf(isSharp ? sharp_ : wide_, box.Middle(), box.Radius()), still, shape);
}

void Shadows::Draw(StillWorld& still, const MovingThings& moving, const Program& shape, std::uint32_t mask) {
    if (std::exchange(mask_, mask) != mask || changes_.IsEverywhere())
        isSharpOld_ = isWideOld_ = true;
    glEnable(GL_POLYGON_OFFSET_FILL);
    shape.Use();
    shape.Set("push", glm::vec2(0));
    for (const bool isSharp : {false, true})
        RenewStill(isSharp, still, shape);
    changes_ = {};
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
