#include "engine/picture/Renderer.h"

#include "engine/picture/LampLight.h"
#include "engine/picture/ScopeOverlay.h"
#include "engine/picture/Shaders.h"

#include <algorithm>
#include <cmath>

#include <glm/gtc/matrix_transform.hpp>

namespace picture {

namespace {

constexpr int shadowPixels = 2048;
constexpr float outlineWidth = 0.0034f; ///< As a share of the picture's height.
constexpr glm::vec4 outlineColour{0.96f, 0.55f, 0.2f, 1};
constexpr double handsDepth = 0.05; ///< Share of the depth buffer that is kept for what is in the hands.

void SetLight(const Program& program, const View& view, const glm::mat4& toScreen,
              const glm::mat4& toShadow) {
    const Light& light = view.light;
    program.Use();
    program.Set("toScreen", toScreen);
    program.Set("toShadow", toShadow);
    program.Set("eye", view.camera.eye);
    program.Set("towardsSun", light.towardsSun);
    program.Set("sun", light.sun);
    program.Set("above", light.above);
    program.Set("below", light.below);
    program.Set("wrap", light.wrap);
    program.Set("unlit", light.unlit);
    program.Set("lit", light.lit);
    program.Set("shadowGap", view.shadowRadius * 2 / shadowPixels * 1.6f);
    program.Set("horizon", light.horizon);
    program.Set("haze", 1 / (light.hazeDistance * light.hazeDistance * 0.69f));
    program.Set("hazeMost", light.hazeMost);
    program.Set("shadowMap", 0);
    program.Set("lampMap", 1);
    program.Set("lamps", light.lamps);
    program.Set("lampArea", lampArea);
    program.Set("lampCeiling", lampCeiling);
}

} // namespace

Renderer::Renderer(int width, int height, Quality quality)
    : width_(width), height_(height), canvas_(width, height, quality.smoothEdges ? 4 : 0),
      shadowMap_(shadowPixels),
      solid_(solidVertexShader, solidFragmentShader, quality.softShadows ? "#define SOFT\n" : ""),
      solidWithLamps_(solidVertexShader, solidFragmentShader,
                      quality.softShadows ? "#define SOFT\n#define LAMPS\n" : "#define LAMPS\n"),
      shape_(shapeVertexShader, shapeFragmentShader), sky_(skyVertexShader, skyFragmentShader),
      ink_(inkVertexShader, inkFragmentShader),
      overlay_({{0, 2, GL_FLOAT, false, 0}, {1, 4, GL_UNSIGNED_BYTE, true, 8}}, sizeof(Ink)) {
    const std::vector<Ink> ink = ScopeInk();
    overlay_.Fill(ink.data(), ink.size(), GL_STATIC_DRAW);
    overlayCorners_ = ink.size();
}

void Renderer::SetWorld(const models::Model& world) {
    world_.Fill(world);
    lampMap_.Fill(LampLight(world.lamps).data(), lampPixels);
}

/// From the world into the shadow map, -1 to 1 on each axis. Moves in whole pixels, so that edges do not
/// crawl.
glm::mat4 Renderer::SunView(const View& view) const {
    const glm::mat4 turn = glm::lookAtLH(view.light.towardsSun, glm::vec3(0), glm::vec3(0, 1, 0));
    const float radius = view.shadowRadius, pixel = radius * 2 / shadowPixels;
    glm::vec3 middle(turn * glm::vec4(view.shadowMiddle, 1));
    middle = glm::vec3(glm::floor(glm::vec2(middle) / pixel) * pixel, middle.z);
    return glm::orthoLH_NO(middle.x - radius, middle.x + radius, middle.y - radius, middle.y + radius,
                           middle.z - radius - 120, middle.z + radius + 40) *
           turn;
}

void Renderer::Draw(const View& view) {
    const glm::ivec4 area = view.area.z > 0 ? view.area : glm::ivec4(0, 0, width_, height_);
    const float aspect = static_cast<float>(area.z) / static_cast<float>(area.w);
    const glm::mat4 toScreen = view.camera.ToScreen(aspect), toShadow = SunView(view);
    const Frustum seen(toScreen), sunlit(toShadow);
    moving_.Gather(view, seen, sunlit, area.w);

    glEnable(GL_DEPTH_TEST);
    glEnable(GL_CULL_FACE);
    glDepthFunc(GL_LEQUAL);
    DrawShadows(toShadow, sunlit);

    BeginPicture(area, view.throughScope);
    DrawSolid(view, toScreen, toShadow, seen, aspect);
    DrawSky(view, toScreen);
    if (!moving_.Outlined().empty())
        DrawOutline(toScreen, {area.z, area.w});
    if (view.throughScope)
        DrawScope(area, aspect);
    glDisable(GL_SCISSOR_TEST);
}

void Renderer::BeginPicture(glm::ivec4 area, bool throughScope) {
    canvas_.Bind();
    if (empty_ && (area.z < width_ || area.w < height_)) {
        glClearColor(0.02f, 0.03f, 0.06f, 1);
        glClear(GL_COLOR_BUFFER_BIT);
    }
    empty_ = false;
    glViewport(area.x, area.y, area.z, area.w);
    // Behind the black surround of a scope nothing is drawn.
    const int half =
        throughScope ? static_cast<int>((scopeRadius + 0.01f) * static_cast<float>(area.w) / 2) : area.z;
    const int left = std::max(area.x, area.x + area.z / 2 - half),
              right = std::min(area.x + area.z, area.x + area.z / 2 + half);
    glEnable(GL_SCISSOR_TEST);
    glScissor(left, area.y, right - left, area.w);
    glClear(GL_DEPTH_BUFFER_BIT | GL_STENCIL_BUFFER_BIT);
}

void Renderer::DrawShadows(const glm::mat4& toShadow, const Frustum& sunlit) {
    shadowMap_.BeginDrawing();
    glEnable(GL_POLYGON_OFFSET_FILL);
    glPolygonOffset(1.5f, 2);
    shape_.Use();
    shape_.Set("toScreen", toShadow);
    shape_.Set("push", glm::vec2(0));
    DrawWorld(sunlit, StillWorld::Faces::CastingShadows);
    DrawMoving(moving_.CastingShadows());
    glDisable(GL_POLYGON_OFFSET_FILL);
}

void Renderer::DrawSolid(const View& view, const glm::mat4& toScreen, const glm::mat4& toShadow,
                         const Frustum& seen, float aspect) {
    const Program& program = view.light.lamps == glm::vec3(0) ? solid_ : solidWithLamps_;
    const glm::mat4 toPicture =
        glm::translate(glm::mat4(1), glm::vec3(0.5f)) * glm::scale(glm::mat4(1), glm::vec3(0.5f)) * toShadow;
    shadowMap_.BindTexture(0);
    lampMap_.BindTexture(1);
    SetLight(program, view, toScreen, toPicture);

    if (moving_.InHands().count && !view.throughScope) {
        // First, so that the world behind it costs nothing.
        Camera hands = view.camera;
        hands.fieldOfView = view.handsFieldOfView;
        hands.nearest = 0.03f;
        hands.farthest = 5;
        program.Set("toScreen", hands.ToScreen(aspect));
        glDepthRange(0, handsDepth);
        DrawMoving(moving_.InHands());
        program.Set("toScreen", toScreen);
    }
    glDepthRange(handsDepth, 1);
    DrawMoving(moving_.Seen());
    DrawWorld(seen, StillWorld::Faces::All);
    glDepthRange(0, 1);
}

/// Targets are marked in the stencil where they can be seen; then their shapes, pushed aside all around, is
/// painted next to the mark.
void Renderer::DrawOutline(const glm::mat4& toScreen, glm::ivec2 pixels) {
    shape_.Use();
    shape_.Set("toScreen", toScreen);
    shape_.Set("paint", outlineColour);
    shape_.Set("push", glm::vec2(0));
    glDepthRange(handsDepth, 1);
    glEnable(GL_STENCIL_TEST);
    glStencilFunc(GL_ALWAYS, 1, 1);
    glStencilOp(GL_KEEP, GL_KEEP, GL_REPLACE);
    glColorMask(GL_FALSE, GL_FALSE, GL_FALSE, GL_FALSE);
    for (const MovingThings::Range target : moving_.Outlined())
        DrawMoving(target);
    glColorMask(GL_TRUE, GL_TRUE, GL_TRUE, GL_TRUE);
    glStencilFunc(GL_EQUAL, 0, 1);
    glStencilOp(GL_KEEP, GL_KEEP, GL_KEEP);
    glDepthMask(GL_FALSE);
    const float reach = outlineWidth * 2;
    for (int i = 0; i < 8; ++i) {
        const float angle = glm::radians(45.f * static_cast<float>(i));
        shape_.Set("push", reach * glm::vec2(std::cos(angle) * static_cast<float>(pixels.y) /
                                                 static_cast<float>(pixels.x),
                                             std::sin(angle)));
        for (const MovingThings::Range target : moving_.Outlined())
            DrawMoving(target);
    }
    glDepthMask(GL_TRUE);
    glDisable(GL_STENCIL_TEST);
    glDepthRange(0, 1);
}

void Renderer::DrawSky(const View& view, const glm::mat4& toScreen) {
    sky_.Use();
    sky_.Set("fromScreen", glm::inverse(toScreen));
    sky_.Set("skyTop", view.light.skyTop);
    sky_.Set("skyMiddle", view.light.skyMiddle);
    sky_.Set("horizon", view.light.horizon);
    sky_.Set("disc", view.light.disc);
    sky_.Set("towardsDisc", view.light.towardsDisc);
    const float size = view.light.disc == glm::vec3(0) ? -1 : glm::radians(view.light.discSize);
    sky_.Set("discEdge", size < 0 ? 2 : std::cos(size));
    sky_.Set("haloEdge", size < 0 ? 2 : std::cos(size * 1.7f));
    overlay_.Bind();
    glDrawArrays(GL_TRIANGLES, 0, 3);
    Count(3);
}

void Renderer::DrawScope(glm::ivec4 area, float aspect) {
    glScissor(area.x, area.y, area.z, area.w);
    glDisable(GL_DEPTH_TEST);
    glDisable(GL_CULL_FACE);
    glEnable(GL_BLEND);
    glBlendFunc(GL_SRC_ALPHA, GL_ONE_MINUS_SRC_ALPHA);
    ink_.Use();
    ink_.Set("aspect", aspect);
    overlay_.Bind();
    glDrawArrays(GL_TRIANGLES, 0, static_cast<GLsizei>(overlayCorners_));
    Count(overlayCorners_);
    glDisable(GL_BLEND);
}

void Renderer::DrawWorld(const Frustum& frustum, StillWorld::Faces faces) {
    const std::size_t triangles = world_.Draw(frustum, faces);
    Count(triangles * 3);
}

void Renderer::DrawMoving(MovingThings::Range range) {
    if (range.count == 0)
        return;
    moving_.Draw(range);
    Count(range.count);
}

void Renderer::Count(std::size_t corners) {
    ++cost_.drawCalls;
    cost_.triangles += corners / 3;
}

void Renderer::Present(GLuint frameBuffer) {
    canvas_.CopyTo(frameBuffer);
    cost_ = {};
    empty_ = true;
}

} // namespace picture
