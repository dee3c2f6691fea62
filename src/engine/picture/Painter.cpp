/*
 * Draws the views of a picture into a canvas. A Begin() comes first: it fixes the light, gathers
 * the scene and, for views of a world, refreshes the lamp map and the shadow map. Draw() then
 * drops views that are fully hidden, cuts the rest into runs at image effects, and lets DrawRun()
 * paint solids from front to back and translucent things from back to front. Prepare() hands the
 * stored light to the shader for both. The steps share OpenGL state, so their order matters.
 */
#include "engine/picture/Painter.h"

#include "engine/picture/Active.h"
#include "engine/picture/Outline.h"
#include "engine/picture/SceneLight.h"
#include "engine/picture/Scope.h"
#include "engine/picture/ScopeInk.h"
#include "engine/picture/Shaders.h"
#include "engine/world/World.h"

#include <bit>

namespace picture {

namespace {

constexpr double frontSlice = 0.03; ///< Share of the depth buffer for views of few layers, like the weapon.

Program Solid(bool lamps, bool shadows) {
    const std::string defines =
        std::string(lamps ? "#define LAMPS\n" : "") + (shadows ? "#define SHADOWS\n" : "");
    return Program("solid", solidVertexShader, solidFragmentShader, defines.c_str());
}

} // namespace

// The order of the four variants must match the index in Prepare(): 1 for lamps plus 2 for
// shadows. The scope's corners are sent once, here.
Painter::Painter(const Quality& quality)
    : solid_{Solid(false, false), Solid(true, false), Solid(false, true), Solid(true, true)},
      shape_("shape", shapeVertexShader, shapeFragmentShader),
      sky_("sky", skyVertexShader, skyFragmentShader), ink_("ink", inkVertexShader, inkFragmentShader),
      scope_({{0, 2, GL_FLOAT, false, 0}, {1, 4, GL_UNSIGNED_BYTE, true, 8}}, sizeof(Ink)) {
    SetQuality(quality);
    const std::vector<Ink> ink = ScopeInk();
    scope_.Fill(ink.data(), ink.size(), GL_STATIC_DRAW);
    scopeCorners_ = ink.size();
}

void Painter::SetQuality(const Quality& quality) {
    // The second test builds the first map even if its size equals the default. With 0 pixels
    // there is no map, and hasShadows_ turns false at the next Begin().
    if (quality.shadowPixels != quality_.shadowPixels || !shadows_) {
        shadows_.reset(); // before the next ones take their memory
        if (quality.shadowPixels > 0)
            shadows_.emplace(quality.shadowPixels);
    }
    quality_ = quality;
}

void Painter::Begin(std::span<const View> views, const View* main, const Light& light, double now) {
    light_ = light;
    // Starts over every 10 hours, because a float loses fractions as it grows: near 36000 its
    // steps are 1/256 second.
    time_ = static_cast<float>(std::fmod(now, 36000));
    hasShadows_ = main && shadows_ && light.sun != glm::vec3(0);
    if (hasShadows_)
        shadows_->Aim(main->lens,
                      scene.still.HitDistance(main->lens.eye, main->lens.Forward(), main->mask, 400),
                      light.towardsSun);
    // Follows Aim(), because gathering is given the volume that the sun lights.
    scene.Gather(views, hasShadows_ ? &shadows_->Sunlit() : nullptr, quality_.viewDistance, now);
    UpdateLamps();
    glEnable(GL_DEPTH_TEST);
    glEnable(GL_CULL_FACE);
    glDisable(GL_BLEND);
    glDisable(GL_SCISSOR_TEST);
    glDepthFunc(GL_LEQUAL);
    glDepthMask(GL_TRUE);
    // Colours are expected to be multiplied by their alpha already, as DrawOutline() does.
    glBlendFunc(GL_ONE, GL_ONE_MINUS_SRC_ALPHA);
    if (hasShadows_)
        Count(shadows_->Draw(scene.still, scene.moving, shape_, main->mask));
}

void Painter::UpdateLamps() {
    // Without lamps in the light the map is left as it is and lampChanges_ stays old, so the next
    // light with lamps still notices the change.
    if (light_.lamps == glm::vec3(0) || lampChanges_ == scene.still.Changes())
        return;
    lampChanges_ = scene.still.Changes();
    std::vector<models::Lamp> lamps = scene.still.Lamps();
    for (const Ref<Lamp>& lamp : Active<Lamp>::all)
        if (lamp)
            lamps.push_back({lamp->Object().place.Position(), lamp->reach});
    LampLight map(lamps);
    scene.still.EachTriangle([&](glm::vec3 a, glm::vec3 b, glm::vec3 c) { map.AddWall(a, b, c); });
    map.Shine();
    lampTexture_.Fill(map.Pixels().data(), LampLight::pixels);
    lampCorner_ = map.Corner();
    lampArea_ = map.Size();
}

void Painter::Begin(const SceneObject& object, const View& view, double now) {
    light_ = Light::Of("studio");
    // Otherwise Prepare() would pick a shadow variant and use the map of an earlier picture.
    hasShadows_ = false;
    scene.Gather(object, view, now);
    glEnable(GL_DEPTH_TEST);
    glEnable(GL_CULL_FACE);
    glDisable(GL_BLEND);
    glDisable(GL_SCISSOR_TEST);
    glDepthFunc(GL_LEQUAL);
    glDepthMask(GL_TRUE);
    glBlendFunc(GL_ONE, GL_ONE_MINUS_SRC_ALPHA);
}

/// Views are drawn from the front to the back, each in its own part of the depth buffer: what the weapon
/// hides costs nothing, and the weapon never cuts into a wall. An image effect wants a finished picture, so
/// it ends such a run.
void Painter::Draw(std::span<const View> views, const Canvas& canvas) {
    // What a full clear hides need not be drawn at all.
    const auto hides = [](const View& view) {
        return view.clear == Clear::Sky || view.clear == Clear::Colour;
    };
    // Searched from the back, so the last hiding view wins. With 4 views and view 2 hiding, the
    // distance to the end is 3, and the span starts at 2.
    const auto last = std::find_if(views.rbegin(), views.rend(), hides);
    if (last != views.rend())
        views = views.subspan(static_cast<std::size_t>(std::distance(last, views.rend())) - 1);
    canvas.Bind();
    const Clear clear = views.empty() ? Clear::Nothing : views.front().clear;
    const glm::vec3 colour = clear == Clear::Colour ? views.front().camera->background
                             : clear == Clear::Sky  ? light_.horizon
                                                    : glm::vec3(0);
    // A view without a camera shows a single object, and alpha 0 leaves its background
    // transparent.
    glClearColor(colour.r, colour.g, colour.b, views.empty() || views.front().camera ? 1 : 0);
    glClear(GL_COLOR_BUFFER_BIT);
    while (!views.empty()) {
        // A run has at least one view, so the loop moves on. If view 1 of 0 to 2 has an effect,
        // the runs are 0 to 1 and 2 alone.
        std::size_t end = 1;
        const auto endsRun = [](const View& view) {
            return std::ranges::any_of(Active<ImageEffect>::all, [&](const Ref<ImageEffect>& effect) {
                return effect && view.camera && &effect->Object() == &view.camera->Object();
            });
        };
        while (end < views.size() && !endsRun(views[end - 1]))
            ++end;
        DrawRun(views.first(end), canvas);
        ApplyEffects(views[end - 1], canvas);
        views = views.subspan(end);
    }
}

/// The view of most layers gets most of the depth.
std::vector<Painter::Slice> Painter::Share(std::span<const View> views) {
    std::vector<double> sizes(views.size(), frontSlice);
    const auto largest = std::ranges::max_element(views, {}, [](const View& view) {
        // Layers count double, so the sky only decides between views with equally many.
        return std::popcount(view.mask) * 2 + (view.clear == Clear::Sky ? 1 : 0);
    });
    sizes[static_cast<std::size_t>(largest - views.begin())] =
        1 - frontSlice * static_cast<double>(views.size() - 1);
    std::vector<Slice> slices(views.size());
    // The last view is the nearest and starts at 0: three views with the first largest get 0.06 to
    // 1, 0.03 to 0.06 and 0 to 0.03, first to last.
    double near = 0;
    for (std::size_t i = views.size(); i-- > 0;) {
        slices[i] = {near, near + sizes[i]};
        near += sizes[i];
    }
    // A view that clears nothing shares the depth of the one before it, so that their things can
    // hide each other. Going forward carries a slice through several such views.
    for (std::size_t i = 1; i < views.size(); ++i)
        if (views[i].clear == Clear::Nothing)
            slices[i] = slices[i - 1];
    return slices;
}

void Painter::DrawRun(std::span<const View> views, const Canvas& canvas) {
    canvas.Bind();
    // Clears depth only while depth writes are on, which is why DrawFlying() and DrawOutline()
    // turn them on again.
    glClear(GL_DEPTH_BUFFER_BIT | GL_STENCIL_BUFFER_BIT);
    const std::vector<Slice> slices = Share(views);
    const auto within = [&](std::size_t i) {
        glDepthRange(slices[i].from, slices[i].to);
        // Behind the dark around a scope nothing is drawn.
        const float scale = views[i].scope ? views[i].scope->scale : 1;
        const auto middle = static_cast<int>(views[i].size.x / 2),
                   half = static_cast<int>((Scope::radius + 0.01f) * scale * views[i].size.y / 2) + 1;
        glScissor(std::max(middle - half, 0), 0, half * 2, static_cast<GLsizei>(views[i].size.y));
        (views[i].scope ? glEnable : glDisable)(GL_SCISSOR_TEST);
    };
    for (std::size_t i = views.size(); i-- > 0;) {
        within(i);
        DrawSolid(views[i]);
    }
    // Only the first view can have a sky: Draw() has dropped all views before the last one that
    // clears fully.
    if (views.front().clear == Clear::Sky)
        DrawSky(views.front());
    // Blending needs what lies behind to be there, hence after the solids and from the farthest
    // view to the nearest.
    for (std::size_t i = 0; i < views.size(); ++i) {
        within(i);
        DrawFlying(views[i]);
        DrawOutlines(views[i]);
        if (views[i].scope)
            DrawScope(views[i]);
    }
    glDisable(GL_SCISSOR_TEST);
    glDepthRange(0, 1);
}

const Program& Painter::Prepare(const View& view) const {
    const bool hasLamps = light_.lamps != glm::vec3(0);
    const Program& program = solid_[(hasLamps ? 1u : 0u) + (hasShadows_ ? 2u : 0u)];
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
    // A uniform keeps its value until it is set again. DrawSolid() sets this one for the still
    // world, and moving things must not inherit it.
    program.Set("snow", 0.f);
    program.Set("horizon", light_.horizon);
    program.Set("haze", 1 / (light_.hazeDistance * light_.hazeDistance * 0.69f));
    program.Set("hazeStart", light_.hazeStart);
    program.Set("hazeMost", light_.hazeMost);
    if (hasShadows_) {
        shadows_->Use(program, view.lens.eye);
        program.Set("softness", quality_.softShadows ? 4 : 0);
    }
    if (hasLamps) {
        lampTexture_.BindTexture(2);
        program.Set("lampMap", 2);
        program.Set("lamps", light_.lamps);
        program.Set("lampCorner", lampCorner_);
        program.Set("lampArea", lampArea_);
        program.Set("lampCeiling", LampLight::ceiling);
    }
    return program;
}

void Painter::DrawSolid(const View& view) {
    const Program& program = Prepare(view);
    Count(scene.moving.Draw(view.frustum, view.mask, Kind::Solid));
    if (!view.camera)
        return;
    program.Set("snow", light_.snow);
    Count(scene.still.Draw(view.frustum, view.mask, view.PixelsOf(1, 1) * quality_.viewDistance,
                           StillWorld::Faces::All));
}

void Painter::DrawFlying(const View& view) {
    Prepare(view);
    glEnable(GL_BLEND);
    // Translucent things are still tested against the solids but do not hide each other.
    glDepthMask(GL_FALSE);
    Count(scene.moving.Draw(view.frustum, view.mask, Kind::Translucent));
    glDepthMask(GL_TRUE);
    glDisable(GL_BLEND);
}

void Painter::DrawOutlines(const View& view) {
    if (!view.outlines)
        return;
    for (const Ref<Outline>& outline : Active<Outline>::all) {
        if (outline && outline->Strength() > 0)
            DrawOutline(view, *outline);
    }
}

/// A shape is marked in the stencil where it can be seen; then copies of it, pushed aside all around, are
/// painted next to the mark.
void Painter::DrawOutline(const View& view, const Outline& outline) {
    // Full strength is reached at an intensity of 0.5 already; 0.25 gives half.
    const float alpha = outline.Strength() * std::min(view.outlines->intensity * 2, 1.f);
    const auto draw = [&] { return scene.moving.DrawOutlined(view.frustum, view.mask, &outline); };
    shape_.Use();
    shape_.Set("toScreen", view.toScreen);
    shape_.Set("paint", glm::vec4(outline.colour * alpha, alpha));
    shape_.Set("push", glm::vec2(0));
    if (outline.throughWalls)
        glDisable(GL_DEPTH_TEST);
    glEnable(GL_STENCIL_TEST);
    glEnable(GL_POLYGON_OFFSET_FILL);
    glPolygonOffset(-1, -4); // the same faces lie at the same depth only by luck
    glClear(GL_STENCIL_BUFFER_BIT);
    glStencilFunc(GL_ALWAYS, 1, 1);
    glStencilOp(GL_KEEP, GL_KEEP, GL_REPLACE);
    glColorMask(GL_FALSE, GL_FALSE, GL_FALSE, GL_FALSE);
    Count(draw());
    glColorMask(GL_TRUE, GL_TRUE, GL_TRUE, GL_TRUE);
    // The copies may paint only where the stencil is still 0, thus beside the shape.
    glStencilFunc(GL_EQUAL, 0, 255);
    glStencilOp(GL_KEEP, GL_KEEP, GL_INCR); // nothing is painted twice
    glDepthMask(GL_FALSE);
    glEnable(GL_BLEND);
    const OutlineView& style = *view.outlines;
    const float width = (style.minSpread + static_cast<float>(style.iterations) * style.spread) * 1.13f / 500;
    for (int i = 0; i < 8; ++i) {
        const float angle = glm::radians(45.f * static_cast<float>(i));
        // Across, the push shrinks by height / width, so the rim is equally wide on all sides: by
        // 0.5625 at 1600 by 900.
        shape_.Set("push",
                   width * 2 * glm::vec2(std::cos(angle) * view.size.y / view.size.x, std::sin(angle)));
        Count(draw());
    }
    glDisable(GL_BLEND);
    glDepthMask(GL_TRUE);
    glDisable(GL_STENCIL_TEST);
    glDisable(GL_POLYGON_OFFSET_FILL);
    glEnable(GL_DEPTH_TEST);
}

/// Only above the horizon: below it, it is as the canvas was cleared.
void Painter::DrawSky(const View& view) {
    const int horizon = static_cast<int>(view.HorizonAt() * view.size.y);
    if (horizon >= static_cast<int>(view.size.y))
        return;
    glEnable(GL_SCISSOR_TEST);
    // A horizon at 0.4 of 1080 rows starts the box at row 432; OpenGL ignores what sticks out
    // above the framebuffer.
    glScissor(0, std::max(horizon, 0), static_cast<GLsizei>(view.size.x), static_cast<GLsizei>(view.size.y));
    glDepthRange(0, 1);
    sky_.Use();
    sky_.Set("fromScreen", glm::inverse(view.toScreen));
    sky_.Set("skyTop", light_.skyTop);
    sky_.Set("skyMiddle", light_.skyMiddle);
    sky_.Set("horizon", light_.horizon);
    sky_.Set("disc", light_.disc);
    sky_.Set("towardsDisc", light_.towardsDisc);
    const float size = light_.disc == glm::vec3(0) ? -1 : glm::radians(light_.discSize);
    // No cosine reaches 2, so without a disc neither edge is ever met.
    sky_.Set("discEdge", size < 0 ? 2 : std::cos(size));
    sky_.Set("haloEdge", size < 0 ? 2 : std::cos(size * 1.7f));
    // The core profile needs some vertex array to be bound, and the scope's is at hand.
    scope_.Bind();
    glDrawArrays(GL_TRIANGLES, 0, 3);
    Count(1);
}

void Painter::DrawScope(const View& view) {
    // The dark around the scope lies outside the box that DrawRun() set; the next view sets its
    // own again.
    glDisable(GL_SCISSOR_TEST);
    glDisable(GL_CULL_FACE);
    glEnable(GL_BLEND);
    ink_.Use();
    ink_.Set("aspect", view.size.x / view.size.y);
    const float turn = glm::radians(view.scope->turn);
    // Turn and scale in one vector: no turn at scale 2 gives (2, 0).
    ink_.Set("pose", glm::vec2(std::cos(turn), std::sin(turn)) * view.scope->scale);
    scope_.Bind();
    glDrawArrays(GL_TRIANGLES, 0, static_cast<GLsizei>(scopeCorners_));
    Count(scopeCorners_ / 3);
    glDisable(GL_BLEND);
    glEnable(GL_CULL_FACE);
}

void Painter::ApplyEffects(const View& view, const Canvas& canvas) {
    if (!view.camera)
        return;
    const std::vector<Ref<ImageEffect>> effects = Active<ImageEffect>::all; // a handler may switch one off
    for (const Ref<ImageEffect>& effect : effects) {
        if (!effect || &effect->Object() != &view.camera->Object())
            continue;
        image_.Begin(canvas);
        view.camera->GetWorld().Try(*effect, [&] { effect->OnImage(image_); });
    }
    // Effects may leave these off, and the next run needs them.
    glEnable(GL_DEPTH_TEST);
    glEnable(GL_CULL_FACE);
}

void Painter::Count(std::size_t triangles) {
    cost.drawCalls += triangles > 0;
    cost.triangles += triangles;
}

} // namespace picture
