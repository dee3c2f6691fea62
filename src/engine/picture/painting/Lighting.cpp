/*
 * Prepares the light of a frame and hands out the program that draws solid things in it. Begin
 * settles sun and shadows, Cast then brings the lamp map and the shadows up to date once all
 * things are gathered, and Use sets up one of four programs for each view. The lamp map is kept
 * between frames and relit only where lamps or walls have changed.
 */
#include "engine/picture/painting/Lighting.h"

#include "engine/picture/driver/Shaders.h"
#include "engine/picture/light/SceneLight.h"
#include "engine/picture/painting/View.h"
#include "engine/picture/things/Active.h"
#include "engine/world/SceneObject.h"

namespace picture {

namespace {

constexpr float viewEnd = 400; ///< Metres: no view ends farther away for the sharp shadows.

/// Metres to what the view is about and to where it begins: the middle one and the nearest of some looks into
/// its lower half, so that neither a wall in one corner nor a gap between two houses counts.
std::pair<float, float> DistancesOf(const View& view, const StillWorld& still) {
    // Half the height and width of the view at a distance of 1, so looks from -1 to 1 span the
    // picture.
    const float up = view.lens.HeightAt(1) / 2, side = up * view.size.x / view.size.y;
    std::array<glm::vec2, 5> looks{{{0, 0}, {0, -0.3f}, {0, -0.6f}, {-0.5f, -0.3f}, {0.5f, -0.3f}}};
    std::array<float, looks.size()> distances;
    std::ranges::transform(looks, distances.begin(), [&](glm::vec2 at) {
        const glm::vec3 way = glm::normalize(glm::vec3(at.x * side, at.y * up, 1));
        return still.HitDistance(view.lens.eye, view.lens.rotation * way, view.mask, viewEnd);
    });
    std::ranges::sort(distances);
    // Distances of 5, 6, 40, 60 and 90 give 40 as the middle one and 5 as the nearest.
    return {distances[looks.size() / 2], distances.front()};
}

Program Solid(bool lamps, bool shadows) {
    const std::string defines =
        std::string(lamps ? "#define LAMPS\n" : "") + (shadows ? "#define SHADOWS\n" : "");
    return Program("solid", solidVertexShader, solidFragmentShader, defines.c_str());
}

} // namespace

Lighting::Lighting()
    : programs_{Solid(false, false), Solid(true, false), Solid(false, true), Solid(true, true)} {}

void Lighting::SetQuality(const Quality& quality) {
    isSoft_ = quality.softShadows;
    // Equal sizes keep the present shadows, and 0 stands for having none, so repeated calls cost
    // nothing.
    if (quality.shadowPixels == (shadows_ ? shadows_->Pixels() : 0))
        return;
    shadows_.reset(); // before the next ones take their memory
    if (quality.shadowPixels > 0)
        shadows_.emplace(quality.shadowPixels);
}

void Lighting::Begin(const Light& light, const View* main, const StillWorld& still, double now) {
    light_ = light;
    // Starts over every ten hours: a float of many more seconds would be too coarse for smooth
    // movement.
    time_ = static_cast<float>(std::fmod(now, 36000));
    // A black sun casts nothing, so its shadows need not be drawn.
    hasShadows_ = main && shadows_ && light.sun != glm::vec3(0);
    if (!hasShadows_)
        return;
    castingLayers_ = main->mask;
    const auto [distance, nearest] = DistancesOf(*main, still);
    shadows_->Aim(main->lens, distance, nearest, light.towardsSun);
}

void Lighting::Cast(StillWorld& still, const MovingThings& moving, const Program& shape) {
    const Changes changes = still.TakeChanges();
    // Without lamps the map is dropped and misses further changes, so the next lamps start from a
    // new one.
    if (!HasLamps())
        lampMap_.reset();
    else if (!lampMap_ || !changes.IsEmpty())
        LightLamps(still, changes);
    // Happens even in frames without shadows, so that changes made meanwhile are not missed later.
    if (shadows_)
        shadows_->Renew(changes);
    if (hasShadows_)
        shadows_->Draw(still, moving, shape, castingLayers_);
}

// Takes the changes by value, because it adds the lamps' own pools to them.
void Lighting::LightLamps(const StillWorld& still, Changes changes) {
    std::vector<models::Lamp> lamps = still.Lamps();
    for (const Ref<Lamp>& lamp : Active<Lamp>::all)
        if (lamp)
            lamps.push_back({lamp->Object().place.Position(), lamp->reach});
    const auto shine = [&](const Box& walls) {
        still.EachTriangle(walls, [&](glm::vec3 a, glm::vec3 b, glm::vec3 c) { lampMap_->AddWall(a, b, c); });
        lampMap_->Shine();
    };
    // What Replace returns has to be relit as well, even where no wall has changed.
    if (lampMap_ && !changes.IsEverywhere())
        for (const Box& pool : lampMap_->Replace(lamps))
            changes.Add(pool);
    // A new map is needed when there is none, when everything changed, or when the present one
    // does not cover its lamps. It then takes in the walls of the whole world.
    if (!lampMap_ || changes.IsEverywhere() || !lampMap_->CoversItsLamps()) {
        lampMap_.emplace(lamps);
        shine({glm::vec3(-1e9f), glm::vec3(1e9f)});
    } else {
        // Reopen answers with the box whose walls are needed again, so only their triangles are
        // added.
        for (const Box& box : changes.Boxes())
            shine(lampMap_->Reopen(box));
    }
    lampTexture_.Fill(lampMap_->Pixels().data(), LampLight::pixels);
}

const Program& Lighting::Use(const View& view) const {
    // Lamp light without a map is possible: Painter can begin with a single object, which skips
    // Cast.
    const bool hasLamps = HasLamps() && lampMap_;
    // Lamps and shadows together give 1 + 2 = 3, the last program that the constructor builds.
    const Program& program = programs_[(hasLamps ? 1u : 0u) + (hasShadows_ ? 2u : 0u)];
    program.Use();
    program.Set("toScreen", view.toScreen);
    program.Set("eye", view.lens.eye);
    program.Set("towardsSun", light_.towardsSun);
    program.Set("sun", light_.sun);
    program.Set("above", light_.above);
    program.Set("below", light_.below);
    program.Set("wrap", light_.wrap);
    program.Set("unlit", light_.unlit);
    program.Set("lit", light_.lit);
    program.Set("time", time_);
    // Painter raises this for still things only, and sets it back afterwards.
    program.Set("snow", 0.f);
    program.Set("horizon", light_.horizon);
    // A haze distance of 100 gives 1 / 6900. The distance is a divisor and must not be 0.
    program.Set("haze", 1 / (light_.hazeDistance * light_.hazeDistance * 0.69f));
    program.Set("hazeStart", light_.hazeStart);
    program.Set("hazeMost", light_.hazeMost);
    if (hasShadows_) {
        shadows_->Use(program, view.lens.eye);
        program.Set("softness", isSoft_ ? 4 : 0);
    }
    if (hasLamps)
        UseLamps(program);
    return program;
}

void Lighting::UseLamps(const Program& program) const {
    // The texture unit must be the number set as lampMap.
    lampTexture_.BindTexture(2);
    program.Set("lampMap", 2);
    program.Set("lamps", light_.lamps);
    program.Set("lampCorner", lampMap_->Corner());
    program.Set("lampArea", lampMap_->Size());
    program.Set("lampCeiling", LampLight::ceiling);
}

} // namespace picture
