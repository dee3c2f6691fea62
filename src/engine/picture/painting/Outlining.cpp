#include "engine/picture/painting/Outlining.h"

#include "engine/picture/painting/View.h"
#include "engine/picture/solid/MovingThings.h"
#include "engine/picture/things/Active.h"
#include "engine/picture/things/Outline.h"

namespace picture {

namespace {

constexpr int directions = 8; ///< in which the shape is pushed aside

/// As a share of the picture's height.
float WidthOf(const OutlineView& style) {
    return (style.minSpread + static_cast<float>(style.iterations) * style.spread) * 1.8f / 500;
}

/// Marks the pixels of the thing itself, which stay as they are.
template <class Draw> void MarkInside(const Draw& draw) {
    glClear(GL_STENCIL_BUFFER_BIT);
    glStencilFunc(GL_ALWAYS, 1, 1);
    glStencilOp(GL_KEEP, GL_KEEP, GL_REPLACE);
    glColorMask(GL_FALSE, GL_FALSE, GL_FALSE, GL_FALSE);
    draw();
    glColorMask(GL_TRUE, GL_TRUE, GL_TRUE, GL_TRUE);
}

/// The shape, pushed aside to all sides.
template <class Draw> void PaintAround(const View& view, const Program& shape, const Draw& draw) {
    glStencilFunc(GL_EQUAL, 0, 255);
    glStencilOp(GL_KEEP, GL_KEEP, GL_INCR); // nothing is painted twice
    glDepthMask(GL_FALSE);
    glEnable(GL_BLEND);
    const float width = WidthOf(*view.outlines) * 2;
    for (int i = 0; i < directions; ++i) {
        const float angle = glm::radians(360.f / directions * static_cast<float>(i));
        shape.Set("push", width * glm::vec2(std::cos(angle) * view.size.y / view.size.x, std::sin(angle)));
        draw();
    }
    glDisable(GL_BLEND);
    glDepthMask(GL_TRUE);
}

} // namespace

void DrawOutlines(const View& view, const MovingThings& things, const Program& shape) {
    if (!view.outlines)
        return;
    for (const Ref<Outline>& outline : Active<Outline>::all) {
        if (!outline || outline->Strength() <= 0)
            continue;
        const auto draw = [&] { things.DrawOutlined(view.frustum, view.mask, outline.Get()); };
        const float alpha = outline->Strength() * std::min(view.outlines->intensity * 2, 1.f);
        shape.Use();
        shape.Set("toScreen", view.toScreen);
        shape.Set("paint", glm::vec4(outline->colour * alpha, alpha));
        shape.Set("push", glm::vec2(0));
        if (outline->throughWalls)
            glDisable(GL_DEPTH_TEST);
        glEnable(GL_STENCIL_TEST);
        glEnable(GL_POLYGON_OFFSET_FILL);
        glPolygonOffset(-1, -4); // the same faces lie at the same depth only by luck
        MarkInside(draw);
        PaintAround(view, shape, draw);
        glDisable(GL_STENCIL_TEST);
        glDisable(GL_POLYGON_OFFSET_FILL);
        glEnable(GL_DEPTH_TEST);
    }
}

} // namespace picture
