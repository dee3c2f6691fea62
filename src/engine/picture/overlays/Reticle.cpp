/*
 * Builds the scope's overlay once, as a list of coloured triangles, and draws it each time with a
 * turn and a scale. DrawInk lays down rings and bars through Pen, and the constructor sends them
 * to a static buffer. All shapes share one draw call, so their order in the list decides what
 * covers what.
 */
#include "engine/picture/overlays/Reticle.h"

#include "engine/picture/driver/Shaders.h"
#include "engine/picture/overlays/Scope.h"

#include <cmath>
#include <glm/gtc/constants.hpp>

namespace picture {

namespace {

/// A vertex of a flat triangle over the picture. The middle is (0, 0), the upper edge y = 1.
struct Ink {
    // The constructor describes this layout to the driver: two floats at byte 0, four colour bytes
    // at byte 8. Both must change together.
    glm::vec2 place;
    glm::u8vec4 colour;
};

constexpr int circleSteps = 96;
constexpr glm::u8vec4 surroundColour{5, 8, 15, 255}, rimColour{27, 38, 54, 255}, glassColour{19, 28, 39, 0},
    lineColour{10, 14, 22, 255};

glm::vec2 OnCircle(int step, float radius) {
    const float angle = static_cast<float>(step) * glm::two_pi<float>() / circleSteps;
    return {radius * std::cos(angle), radius * std::sin(angle)};
}

class Pen {
public:
    explicit Pen(std::vector<Ink>& ink) : ink_(ink) {}

    void Ring(float inner, float outer, glm::u8vec4 colour) {
        for (int i = 0; i < circleSteps; ++i) {
            Quad(OnCircle(i, inner), OnCircle(i, outer), OnCircle(i + 1, outer), OnCircle(i + 1, inner),
                 colour);
        }
    }

    void Bar(glm::vec2 from, glm::vec2 to, glm::u8vec4 colour) {
        Quad(from, {to.x, from.y}, to, {from.x, to.y}, colour);
    }

private:
    void Quad(glm::vec2 a, glm::vec2 b, glm::vec2 c, glm::vec2 d, glm::u8vec4 colour) {
        // Two triangles that share the diagonal from a to c, so a ring takes 96 x 6 = 576
        // vertices.
        for (const glm::vec2 place : {a, b, c, a, c, d})
            ink_.push_back({place, colour});
    }

    std::vector<Ink>& ink_;
};

glm::u8vec4 Faint(glm::u8vec4 colour, int alpha) { return {colour.r, colour.g, colour.b, alpha}; }

std::vector<Ink> DrawInk() {
    std::vector<Ink> ink;
    Pen pen(ink);
    pen.Ring(0.865f, 0.885f, Faint(glassColour, 40));
    pen.Ring(0.885f, Scope::radius, Faint(glassColour, 92));
    pen.Ring(0.910f, 0.916f, Faint(glassColour, 120));
    pen.Ring(Scope::radius - 0.02f, Scope::radius + 0.02f, rimColour);
    // Reaches past the corners: at scale 1 and 16:9 they lie about 2.04 from the middle.
    pen.Ring(Scope::radius + 0.02f, 4, surroundColour);

    const float thin = 0.0017f, thick = 0.008f, open = 0.42f, edge = 0.865f;
    for (const float side : {-1.f, 1.f}) {
        pen.Bar({side * 0.03f, -thin}, {side * open, thin}, lineColour);
        pen.Bar({side * open, -thick}, {side * edge, thick}, lineColour);
        for (int mark = 1; mark <= 4; ++mark) {
            // Marks at 0.083, 0.166, 0.249 and 0.332, all on the thin part of the line, which ends
            // at 0.42.
            const float x = side * static_cast<float>(mark) * 0.083f;
            pen.Bar({x - thin, -0.02f}, {x + thin, 0.02f}, lineColour);
        }
    }
    pen.Bar({-thin, 0.03f}, {thin, 0.78f}, lineColour);
    pen.Bar({-thin, -0.03f}, {thin, -open}, lineColour);
    pen.Bar({-thick, -open}, {thick, -edge}, lineColour);
    for (int mark = 1; mark <= 4; ++mark) {
        const float y = static_cast<float>(mark) * -0.083f;
        pen.Bar({-0.02f, y - thin}, {0.02f, y + thin}, lineColour);
    }
    pen.Ring(0.0075f, 0.0125f, {248, 241, 227, 255});
    // An inner radius of 0 makes a full disc; one triangle of each quad then has no area.
    pen.Ring(0, 0.0045f, {214, 75, 60, 255});
    return ink;
}

} // namespace

Reticle::Reticle()
    : ink_("ink", inkVertexShader, inkFragmentShader),
      buffer_({{0, 2, GL_FLOAT, false, 0}, {1, 4, GL_UNSIGNED_BYTE, true, 8}}, sizeof(Ink)) {
    const std::vector<Ink> ink = DrawInk();
    buffer_.Fill(ink.data(), ink.size(), GL_STATIC_DRAW);
    vertices_ = ink.size();
}

void Reticle::Draw(const Scope& scope, float aspect) const {
    glDisable(GL_DEPTH_TEST); // bubbles are nearer than all the world, and yet beyond the glass
    // Bars to the left and downwards get their corners in reverse and so wind the other way;
    // culling would drop them.
    glDisable(GL_CULL_FACE);
    glEnable(GL_BLEND);
    ink_.Use();
    ink_.Set("aspect", aspect);
    const float turn = glm::radians(scope.turn);
    // One pair holds both turn and scale: 90 degrees at scale 2 gives (0, 2).
    ink_.Set("pose", glm::vec2(std::cos(turn), std::sin(turn)) * scope.scale);
    buffer_.Draw(vertices_);
    glDisable(GL_BLEND);
    glEnable(GL_CULL_FACE);
    glEnable(GL_DEPTH_TEST);
}

} // namespace picture
