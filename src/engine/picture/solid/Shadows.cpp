/*
 * Keeps the sun's depth maps in three layers and redraws them in part where it can. Aim places the
 * sheets and marks those that moved as old. Draw renews old or changed parts from the still world,
 * then lays moving things over a copy of the sharp ones. Use hands a program the map and the
 * numbers to find a point in it. Aim comes first and Use last, because they share the sheets,
 * turn_ and hasNear_.
 */
#include "engine/picture/solid/Shadows.h"

#include <cmath>
#include <glm/gtc/matrix_transform.hpp>
#include <utility>

namespace picture {

namespace {

constexpr float wideRadius = 170, sharpRadius = 10, nearRadius = 4; ///< Metres; the last two at least.
constexpr float mostNear = 17; ///< Metres: what is larger is sharp enough, and would be drawn at every turn.
constexpr float towardsSunReach = 120,
                behindReach = 40; ///< Metres around the ball in which things cast shadows.

/// Half of them below the wish would waste the map; so they grow by steps.
float RadiusFor(float wanted, float now, float least) {
    // Wanted 25 with least 10 grows over 14.1 and 20 to 28.3. That is kept until the wish exceeds
    // it or falls to about 15.5, so small changes of the view do not redraw the map.
    if (wanted <= now && wanted > now * 0.55f)
        return now;
    float radius = least;
    while (radius < wanted)
        radius *= 1.414f;
    return radius;
}

} // namespace

// The second map needs just two layers: Wide gets no moving things and is drawn straight into
// map_.
Shadows::Shadows(int pixels) : map_(pixels, 3), stillSharp_(pixels, 2) {}

void Shadows::Aim(const Lens& lens, float distance, float nearest, glm::vec3 towardsSun) {
    if (towardsSun != towardsSun_) {
        towardsSun_ = towardsSun;
        const bool isZenith = std::abs(towardsSun.y) > 0.999f;
        // Near the zenith z replaces y as the upward direction, since lookAt breaks down when that
        // is parallel to the view. The emptied sheets have radius 0, so their next Move renews
        // them.
        turn_ = glm::mat3(glm::lookAtLH(towardsSun, glm::vec3(0), glm::vec3(0, !isZenith, isZenith)));
        sheets_ = {};
    }
    // In a wide view the people close by matter, in a narrow one those it is aimed at.
    const float away = std::min(distance, 28 / std::tan(glm::radians(lens.fieldOfView) / 2));
    // With perspective, away ends where the view is 56 m high: 67.6 m ahead at 45 degrees, 320 m
    // at 10.
    Move(Sharp, lens.eye + lens.Forward() * away,
         RadiusFor(lens.HeightAt(away) * 1.1f + 8, sheets_[Sharp].radius, sharpRadius), 0.25f);
    const float wideAway = std::min(distance, std::max(away, 100.f));
    Move(Wide, lens.eye + lens.Forward() * wideAway, wideRadius, 0.4f);

    // What begins at one's feet is all around, so that nothing has to be drawn when one only turns.
    const float around = lens.HeightAt(nearest) + 3;
    const bool isAround = nearest < around;
    // At one's feet the wish is 8, which the steps from 4 turn into 11.3. Near then needs a Sharp
    // radius above 22.6, so this must follow the Move of Sharp.
    const float radius = RadiusFor(isAround ? nearRadius * 2 : around, sheets_[Near].radius, nearRadius);
    hasNear_ = radius < mostNear && radius * 2 < sheets_[Sharp].radius;
    if (hasNear_)
        Move(Near, lens.eye + lens.Forward() * (isAround ? 0 : nearest), radius, 0.25f);
}

void Shadows::Move(Layer layer, glm::vec3 middle, float radius, float slack) {
    Sheet& sheet = sheets_[layer];
    if (radius == sheet.radius && glm::distance(middle, sheet.middle) <= radius * slack)
        return;
    sheet.radius = radius;
    sheet.middle = middle;
    sheet.area = AreaAround(middle, radius);
    sheet.isOld = true;
    if (layer != Wide)
        sunlit_[layer] = Frustum(ToMap(sheet.area));
}

/// Lies on whole pixels, so that edges do not crawl when it moves.
Shadows::Area Shadows::AreaAround(glm::vec3 middle, float radius) const {
    const float pixel = radius * 2 / static_cast<float>(map_.Size());
    const glm::vec3 seen = turn_ * middle;
    // Rounded down to the pixel grid of the sun's view: steps of 0.02 m for radius 10 and 1000
    // pixels. In depth the area begins 120 m before the ball, on the side of the sun.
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
        // The extra pixels cover those touched in part. In the centre of a 20 m map with 1000
        // pixels, a ball of radius 1 gives 449 to 552.
        return glm::ivec2(glm::clamp(place * (size / area.size.x) + more, 0.f, size));
    };
    return {pixel(at - radius, -1), pixel(at + radius, 2)};
}

/// Pixels of a sharp place that the shadows of moving things can touch.
Rectangle Shadows::MovedArea(Layer layer, const MovingThings& moving) const {
    Rectangle all;
    moving.EachShadow(sunlit_[layer], [&](glm::vec3 middle, float radius) {
        all.Add(PixelsOf(sheets_[layer].area, middle, radius));
    });
    return all;
}

void Shadows::DrawStill(Layer layer, const Rectangle& part, StillWorld& still, const Program& shape) {
    if (part.IsEmpty())
        return;
    const ShadowMap& map = layer == Wide ? map_ : stillSharp_;
    const Area& area = sheets_[layer].area;
    const glm::ivec2 pixels = part.high - part.low;
    map.BeginDrawing(layer);
    glEnable(GL_SCISSOR_TEST);
    glScissor(part.low.x, part.low.y, pixels.x, pixels.y);
    map.Clear();
    // Large pixels need more room, or steep walls throw shadows on themselves.
    glPolygonOffset(layer == Wide ? 4.0f : 1.5f, 2);
    shape.Set("toScreen", ToMap(area));
    const float pixel = area.size.x / static_cast<float>(map.Size());
    // Culling uses the box of this part alone, while toScreen stays that of the whole area, so
    // that everything falls on the same pixels as before.
    const Area seen{area.low + glm::vec3(glm::vec2(part.low) * pixel, 0),
                    {glm::vec2(pixels) * pixel, area.size.z}};
    // 0 pixels for a metre picks the far models for Wide, 1e9 the detailed ones for the others.
    still.Draw(Frustum(ToMap(seen)), mask_, layer == Wide ? 0 : 1e9f, StillWorld::Faces::CastingShadows);
    glDisable(GL_SCISSOR_TEST);
    // The next DrawMoving has to copy this part into map_ too.
    sheets_[layer].moved.Add(part);
}

void Shadows::RenewStill(Layer layer, StillWorld& still, const Program& shape) {
    Sheet& sheet = sheets_[layer];
    if (std::exchange(sheet.isOld, false))
        return DrawStill(layer, {glm::ivec2(0), glm::ivec2(map_.Size())}, still, shape);
    for (const Box& box : changes_.Boxes())
        DrawStill(layer, PixelsOf(sheet.area, box.Middle(), box.Radius()), still, shape);
}

void Shadows::DrawMoving(Layer layer, const MovingThings& moving, const Program& shape) {
    Sheet& sheet = sheets_[layer];
    map_.BeginDrawing(layer);
    // Restores the still picture where moving shadows fell last time, so it must come before moved
    // is overwritten with this frame's area.
    map_.CopyLayer(stillSharp_, layer, sheet.moved);
    sheet.moved = MovedArea(layer, moving);
    if (sheet.moved.IsEmpty())
        return;
    shape.Set("toScreen", ToMap(sheet.area));
    glPolygonOffset(1.5f, 2);
    moving.DrawShadows(sunlit_[layer]);
}

void Shadows::Draw(StillWorld& still, const MovingThings& moving, const Program& shape, std::uint32_t mask) {
    if (std::exchange(mask_, mask) != mask || changes_.IsEverywhere())
        for (Sheet& sheet : sheets_)
            sheet.isOld = true;
    glEnable(GL_POLYGON_OFFSET_FILL);
    shape.Use();
    shape.Set("push", glm::vec2(0));
    RenewStill(Wide, still, shape);
    RenewStill(Sharp, still, shape);
    if (hasNear_)
        RenewStill(Near, still, shape);
    else
        sheets_[Near].isOld |= !changes_.IsEmpty();
    changes_ = {};
    DrawMoving(Sharp, moving, shape);
    if (hasNear_)
        DrawMoving(Near, moving, shape);
    glDisable(GL_POLYGON_OFFSET_FILL);
}

void Shadows::Use(const Program& program, glm::vec3 eye) const {
    map_.BindTexture(0);
    program.Set("shadows", 0);
    const Area &sharp = sheets_[Sharp].area, &wide = sheets_[Wide].area, &near = sheets_[Near].area;
    const glm::mat4 toShares =
        glm::translate(glm::mat4(1), glm::vec3(0.5f)) * glm::scale(glm::mat4(1), glm::vec3(0.5f));
    const glm::mat4 toShadow = toShares * ToMap(sharp);
    program.Set("toShadow", glm::mat3(toShadow));
    program.Set("eyeInShadow", glm::vec3(toShadow * glm::vec4(eye, 1)));
    program.Set("shadowGap", sharp.size.x / static_cast<float>(map_.Size()) * 1.6f);
    const glm::vec3 coarseGap(0, 0, 0.06f);
    // The sheets share turn_, so a place in Sharp becomes one in Wide by scale and shift alone.
    // Radius 10 against 170 scales x by 20/340 and z by 180/500.
    program.Set("wideScale", sharp.size / wide.size);
    program.Set("wideShift", (sharp.low - wide.low - coarseGap) / wide.size);
    // Without Near, every point lands at 2, outside the 0 to 1 of a map.
    program.Set("nearScale", hasNear_ ? sharp.size / near.size : glm::vec3(0));
    program.Set("nearShift", hasNear_ ? (sharp.low - near.low) / near.size : glm::vec3(2));
    program.Set("nearGap", near.size.x / sharp.size.x);
}

} // namespace picture
