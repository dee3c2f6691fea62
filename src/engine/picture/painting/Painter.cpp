/*
 * Draws the views of a frame onto a canvas. Begin lights and gathers the scene, and Draw then
 * paints the views in runs, each ending at a view with image effects. Within a run, solid things
 * go first, then the sky, then translucent things and outlines, and the scopes last. Views of a
 * run share one depth buffer in slices. Each step leaves the driver's switches as the next expects
 * them, starting from ResetDriver.
 */
#include "engine/picture/painting/Painter.h"

#include "engine/picture/driver/Shaders.h"
#include "engine/picture/overlays/Scope.h"
#include "engine/picture/painting/DepthSlices.h"
#include "engine/picture/painting/Outlining.h"
#include "engine/picture/things/Active.h"
#include "engine/world/World.h"

namespace picture {

namespace {

void ResetDriver() {
    glEnable(GL_DEPTH_TEST);
    glEnable(GL_CULL_FACE);
    glDisable(GL_BLEND);
    glDisable(GL_SCISSOR_TEST);
    glDepthFunc(GL_LEQUAL);
    glDepthMask(GL_TRUE);
    // Colours are expected to be multiplied by their alpha already.
    glBlendFunc(GL_ONE, GL_ONE_MINUS_SRC_ALPHA);
}

// Effects belong to a camera's object, so a view without a camera has none.
bool HasEffects(const View& view) {
    return view.camera && std::ranges::any_of(Active<ImageEffect>::all, [&](const Ref<ImageEffect>& effect) {
               return effect && &effect->Object() == view.camera;
           });
}

/// Those of which something is left to see.
std::span<const View> Visible(std::span<const View> views) {
    // Searches from the back for the last view that hides those before it, and starts there. If
    // the third of four does, distance 3 - 1 = 2 leaves the third and fourth.
    const auto last = std::find_if(views.rbegin(), views.rend(), std::mem_fn(&View::HidesOthers));
    return last == views.rend()
               ? views
               : views.subspan(static_cast<std::size_t>(std::distance(last, views.rend())) - 1);
}

/// Behind the dark around a scope nothing is drawn.
void KeepWithin(const View& view) {
    const float scale = view.scope ? view.scope->scale : 1;
    // At 1920 x 1080 and scale 1, half is 521 + 1 = 522, so columns 438 to 1481 stay open. The
    // small extra keeps the cut beneath the rim.
    const auto middle = static_cast<int>(view.size.x / 2),
               half = static_cast<int>((Scope::radius + 0.01f) * scale * view.size.y / 2) + 1;
    glScissor(std::max(middle - half, 0), 0, half * 2, static_cast<GLsizei>(view.size.y));
    (view.scope ? glEnable : glDisable)(GL_SCISSOR_TEST);
}

} // namespace

Painter::Painter(const Quality& quality)
    : shape_("shape", shapeVertexShader, shapeFragmentShader),
      sky_("sky", skyVertexShader, skyFragmentShader) {
    SetQuality(quality);
}

void Painter::SetQuality(const Quality& quality) {
    viewDistance_ = quality.viewDistance;
    lighting_.SetQuality(quality);
}

// Draws one thing whose three corners are the same vertex, so the programs and buffers are used
// but no pixel of it appears. The canvas is still wiped.
void Painter::Rehearse(const Canvas& canvas) {
    const View view(Lens(), canvas.Size());
    lighting_.Begin(Light::Of("studio"), nullptr, scene.still, 0);
    scene.moving.Clear();
    scene.moving.Mesh().vertices.emplace_back();
    scene.moving.Mesh().indices = {0, 0, 0};
    scene.moving.Add({.radius = view.lens.farthest});
    scene.moving.Send();
    ResetDriver();
    Draw({&view, 1}, canvas);
}

void Painter::Begin(std::span<const View> views, const View* main, const Light& light, double now) {
    // The order is fixed: Gather needs the sunlit regions from here, and Cast needs the things
    // that Gather found. Cast also draws, so the driver is reset before it.
    lighting_.Begin(light, main, scene.still, now);
    scene.Gather(views, lighting_.Sunlit(), viewDistance_, now);
    ResetDriver();
    lighting_.Cast(scene.still, scene.moving, shape_);
}

void Painter::Begin(const SceneObject& object, const View& view, double now) {
    // No main view means no shadows, and Cast is left out altogether.
    lighting_.Begin(Light::Of("studio"), nullptr, scene.still, now);
    scene.Gather(object, view, now);
    ResetDriver();
}

/// An image effect wants a finished picture, so it ends a run of views.
void Painter::Draw(std::span<const View> all, const Canvas& canvas) {
    std::span<const View> views = Visible(all);
    // The colour is wiped only once. Later runs clear just depth and stencil, so they paint over
    // the earlier ones.
    Wipe(views.empty() ? nullptr : &views.front(), canvas);
    while (!views.empty()) {
        const auto last = std::ranges::find_if(views, HasEffects);
        // If the second of three views has effects, the runs are two views and then one. Without
        // effects the search ends at the end, and the lesser number takes all that are left.
        const std::size_t count = std::min(static_cast<std::size_t>(last - views.begin()) + 1, views.size());
        DrawRun(views.first(count), canvas);
        ApplyEffects(views[count - 1], canvas);
        views = views.subspan(count);
    }
}

void Painter::Wipe(const View* first, const Canvas& canvas) const {
    // With a sky this is the horizon's colour, because DrawSky paints nothing below the horizon.
    const glm::vec3 colour = !first || !first->HidesOthers() ? glm::vec3(0)
                             : first->clear == Clear::Sky    ? lighting_.Shown().horizon
                                                             : first->background;
    canvas.Bind();
    // A view without a camera starts from alpha 0, so the canvas stays transparent around its
    // object.
    glClearColor(colour.r, colour.g, colour.b, !first || first->camera ? 1 : 0);
    canvas.Clear(GL_COLOR_BUFFER_BIT);
}

/// Solid things are drawn from the front view to the back: what the weapon hides costs nothing.
void Painter::DrawRun(std::span<const View> views, const Canvas& canvas) {
    canvas.Bind();
    canvas.Clear(GL_DEPTH_BUFFER_BIT | GL_STENCIL_BUFFER_BIT);
    const std::vector<DepthSlice> slices = SliceDepth(views);
    // Both passes over the views need this: translucent things must be tested within the slice
    // that their view's solid things were drawn in.
    const auto enter = [&](std::size_t i) {
        glDepthRange(slices[i].from, slices[i].to);
        KeepWithin(views[i]);
    };
    for (std::size_t i = views.size(); i-- > 0;) {
        enter(i);
        DrawSolid(views[i]);
    }
    if (views.front().clear == Clear::Sky)
        DrawSky(views.front());
    // From back to front this time, since blending needs what lies behind to be there already.
    for (std::size_t i = 0; i < views.size(); ++i) {
        enter(i);
        DrawFlying(views[i]);
        DrawOutlines(views[i], scene.moving, shape_);
    }
    // The dark surround lies outside the cut and would be lost with it.
    glDisable(GL_SCISSOR_TEST);
    for (const View& view : views) // signs that later views add stay within the round picture
        if (view.scope)
            reticle_.Draw(*view.scope, view.size.x / view.size.y);
    glDepthRange(0, 1);
}

/// What stands still fills most pixels, and comes first: they are painted while the rest is prepared.
void Painter::DrawSolid(const View& view) {
    const Program& program = lighting_.Use(view);
    if (view.camera) {
        // Must follow Use, which sets snow to 0. Moving things are drawn after the reset and so
        // carry none.
        program.Set("snow", lighting_.Shown().snow);
        scene.still.Draw(view.frustum, view.mask, view.PixelsOf(1, 1) * viewDistance_,
                         StillWorld::Faces::All);
        program.Set("snow", 0.f);
    }
    scene.moving.Draw(view.frustum, view.mask, MovingThings::Kind::Solid);
}

void Painter::DrawFlying(const View& view) {
    // Other programs and views have been in use since the solid things, so the program is set up
    // again.
    lighting_.Use(view);
    glEnable(GL_BLEND);
    // Solid things still hide translucent ones, but translucent ones do not hide each other.
    glDepthMask(GL_FALSE);
    scene.moving.Draw(view.frustum, view.mask, MovingThings::Kind::Translucent);
    glDepthMask(GL_TRUE);
    glDisable(GL_BLEND);
}

/// Only above the horizon: below it, it is as the canvas was cleared.
void Painter::DrawSky(const View& view) {
    // At 0.4 of 1080 rows the sky starts at row 432. From 1080 on there is none, and below 0 it
    // fills the picture.
    const int horizon = static_cast<int>(view.HorizonAt() * view.size.y);
    if (horizon >= static_cast<int>(view.size.y))
        return;
    glEnable(GL_SCISSOR_TEST);
    glScissor(0, std::max(horizon, 0), static_cast<GLsizei>(view.size.x), static_cast<GLsizei>(view.size.y));
    // The slice of the view entered last is still set and would squeeze the sky's depth.
    glDepthRange(0, 1);
    const Light& light = lighting_.Shown();
    sky_.Use();
    sky_.Set("fromScreen", glm::inverse(view.toScreen));
    sky_.Set("skyTop", light.skyTop);
    sky_.Set("skyMiddle", light.skyMiddle);
    sky_.Set("horizon", light.horizon);
    sky_.Set("disc", light.disc);
    sky_.Set("towardsDisc", light.towardsDisc);
    // -1 stands for no disc. The edges are then 2, which no cosine reaches, so neither disc nor
    // halo appears.
    const float size = light.disc == glm::vec3(0) ? -1 : glm::radians(light.discSize);
    sky_.Set("discEdge", size < 0 ? 2 : std::cos(size));
    sky_.Set("haloEdge", size < 0 ? 2 : std::cos(size * 1.7f));
    nothing_.Draw(3);
}

void Painter::ApplyEffects(const View& view, const Canvas& canvas) {
    if (!view.camera)
        return;
    const std::vector<Ref<ImageEffect>> effects = Active<ImageEffect>::all; // a handler may switch one off
    for (const Ref<ImageEffect>& effect : effects) {
        if (!effect || &effect->Object() != view.camera)
            continue;
        image_.Begin(canvas);
        effect->GetWorld().Try(*effect, [&] { effect->OnImage(image_); });
    }
    // The effects' passes leave both off, and the next run needs them.
    glEnable(GL_DEPTH_TEST);
    glEnable(GL_CULL_FACE);
}

} // namespace picture
