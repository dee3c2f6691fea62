/*
 * Builds the triangles of simple bodies from a few measures. Boxes, wedges, lathed bodies and
 * outlines are first laid out as rings of points, which Loft joins with skin, closes with a cap
 * and turns right side out. Panels and plates enclose no volume, so their two triangles are
 * written out directly. Deform comes afterwards: it works on finished triangles and measures
 * height from the lowest vertex.
 */
#include "engine/models/Bodies.h"

#include <algorithm>
#include <cmath>
#include <glm/gtc/constants.hpp>
#include <numeric>

namespace models {

namespace {

using Ring = std::vector<glm::vec3>;

// Positive when b points counterclockwise of a, zero when both lie on one line.
float Cross2(glm::vec2 a, glm::vec2 b) { return a.x * b.y - a.y * b.x; }

bool Inside(glm::vec2 p, glm::vec2 a, glm::vec2 b, glm::vec2 c) {
    // Holds only for corners that run counterclockwise. A point on an edge or a corner does not
    // count as inside.
    return Cross2(b - a, p - a) > 0 && Cross2(c - b, p - b) > 0 && Cross2(a - c, p - c) > 0;
}

/// Cuts a flat outline into triangles by taking off one ear after the other. They turn as the outline does.
std::vector<std::array<std::size_t, 3>> Fill(const std::vector<glm::vec2>& points) {
    std::vector<std::size_t> left(points.size());
    std::iota(left.begin(), left.end(), std::size_t{0});
    // Twice the signed area: the square 0 0, 1 0, 1 1, 0 1 sums to 2, and to -2 when given
    // backwards. The ear search needs counterclockwise order, so a negative outline is walked from
    // its end.
    float area = 0;
    for (std::size_t i = 0; i < points.size(); ++i)
        area += Cross2(points[i], points[(i + 1) % points.size()]);
    if (area < 0)
        std::ranges::reverse(left);

    std::vector<std::array<std::size_t, 3>> triangles;
    while (left.size() > 2) {
        const std::size_t count = left.size();
        std::size_t ear = 0;
        for (; ear < count; ++ear) {
            const std::size_t a = left[(ear + count - 1) % count], b = left[ear], c = left[(ear + 1) % count];
            // A corner that bends inwards is no ear; a straight one may be cut off.
            if (Cross2(points[b] - points[a], points[c] - points[b]) < 0)
                continue;
            // `left` contains a, b and c as well, but they lie on the border of the triangle and
            // so do not block it.
            if (std::ranges::none_of(
                    left, [&](std::size_t p) { return Inside(points[p], points[a], points[b], points[c]); }))
                break;
        }
        // A search without success stops at `count`, which becomes 0 here. One point goes in every
        // round either way, so the loop ends even for an outline that crosses itself.
        ear %= count;
        triangles.push_back({left[(ear + count - 1) % count], left[ear], left[(ear + 1) % count]});
        left.erase(left.begin() + static_cast<std::ptrdiff_t>(ear));
    }
    if (area < 0) {
        for (auto& t : triangles)
            std::swap(t[1], t[2]);
    }
    return triangles;
}

/// Turns the body right side out, whichever way round its rings were given.
void FaceOutwards(Body& body) {
    // The sign tells the winding of the body as a whole, so this relies on triangles that already
    // agree with their neighbours.
    float volume = 0;
    for (const auto& t : body)
        volume += glm::dot(t[0], Outwards(t));
    if (volume < 0) {
        for (auto& t : body)
            std::swap(t[1], t[2]);
    }
}

/// Skin between rings of equally many points, closed by `cap` at both ends.
Body Loft(const std::vector<Ring>& rings, const std::vector<std::array<std::size_t, 3>>& cap) {
    Body body;
    const std::size_t count = rings.front().size();
    for (std::size_t r = 0; r + 1 < rings.size(); ++r) {
        for (std::size_t i = 0; i < count; ++i) {
            const std::size_t j = (i + 1) % count;
            // Both triangles of a quad stay next to each other, because ModelBuilder::AddFaces
            // colours even and odd ones differently.
            body.push_back({rings[r][i], rings[r][j], rings[r + 1][j]});
            body.push_back({rings[r][i], rings[r + 1][j], rings[r + 1][i]});
        }
    }
    for (const auto& [a, b, c] : cap) {
        // The first ring is capped in reverse order, so that the two ends face away from each
        // other.
        body.push_back({rings.front()[a], rings.front()[c], rings.front()[b]});
        body.push_back({rings.back()[a], rings.back()[b], rings.back()[c]});
    }
    FaceOutwards(body);
    return body;
}

// Fits convex rings only, as all triangles start at point 0: four points give 0 1 2 and 0 2 3.
std::vector<std::array<std::size_t, 3>> Fan(std::size_t count) {
    std::vector<std::array<std::size_t, 3>> triangles;
    for (std::size_t i = 1; i + 1 < count; ++i)
        triangles.push_back({0, i, i + 1});
    return triangles;
}

/// The first face of a round body looks forwards, so that cylinders rest on a face and not on an edge.
Ring Circle(float radius, float height, int sides) {
    Ring ring;
    // `radius` reaches to the middle of a side, so the corners lie further out: with 4 sides, 0.5
    // becomes about 0.707, which just fills a square of width 1.
    const float reach = radius / std::cos(glm::pi<float>() / static_cast<float>(sides));
    for (int i = 0; i < sides; ++i) {
        const float angle = (static_cast<float>(i) + 0.5f) * glm::two_pi<float>() / static_cast<float>(sides);
        ring.emplace_back(reach * std::sin(angle), height, reach * std::cos(angle));
    }
    return ring;
}

// A number between -1 and 1 that depends on place and seed alone.
float Scatter(glm::vec3 place, float seed) {
    const float wave = std::sin(glm::dot(place, glm::vec3(12.99f, 78.23f, 37.72f)) + seed) * 4375.85f;
    return (wave - std::floor(wave)) * 2 - 1;
}

} // namespace

Body Box(glm::vec3 size) {
    const float x = size.x / 2, z = size.z / 2;
    const Ring base{{-x, 0, -z}, {x, 0, -z}, {x, 0, z}, {-x, 0, z}};
    Ring top = base;
    for (auto& point : top)
        point.y = size.y;
    return Loft({base, top}, Fan(4));
}

// Full height at the back, at -z, sloping down to the ground at +z.
Body Wedge(glm::vec3 size) {
    const float x = size.x / 2, z = size.z / 2;
    const Ring left{{-x, 0, z}, {-x, 0, -z}, {-x, size.y, -z}};
    Ring right = left;
    for (auto& point : right)
        point.x = x;
    return Loft({left, right}, Fan(3));
}

Body Cylinder(glm::vec3 size, int sides, Ends ends) {
    // Lathed with a width of 1 and then stretched, so that width and depth may differ; the height
    // is already in the profile.
    Body body = Lathe({{0.5f, 0}, {0.5f, size.y}}, sides, ends);
    for (auto& t : body) {
        for (auto& vertex : t)
            vertex *= glm::vec3(size.x, 1, size.z);
    }
    return body;
}

Body Lathe(const std::vector<glm::vec2>& profile, int sides, Ends ends) {
    std::vector<Ring> rings;
    rings.reserve(profile.size());
    for (const auto& point : profile)
        rings.push_back(Circle(point.x, point.y, sides));
    return Loft(rings, ends == Ends::Open ? std::vector<std::array<std::size_t, 3>>{}
                                          : Fan(static_cast<std::size_t>(sides)));
}

Body Outline(const std::vector<glm::vec2>& points, float width) {
    Ring left, right;
    for (const auto& point : points) {
        // The outline is a side view: its x becomes the depth z, and the width runs along x.
        left.emplace_back(-width / 2, point.y, point.x);
        right.emplace_back(width / 2, point.y, point.x);
    }
    return Loft({left, right}, Fill(points));
}

Body Panel(glm::vec2 size) {
    const float x = size.x / 2;
    const glm::vec3 a(-x, 0, 0), b(x, 0, 0), c(x, size.y, 0), d(-x, size.y, 0);
    return {{a, d, b}, {d, c, b}};
}

Body Plate(glm::vec2 size) {
    const float x = size.x / 2, z = size.y / 2;
    const glm::vec3 a(-x, 0, -z), b(x, 0, -z), c(x, 0, z), d(-x, 0, z);
    return {{a, b, c}, {a, c, d}};
}

void Deform(Body& body, const Bend& how) {
    float low = body[0][0].y, high = low;
    for (const auto& t : body) {
        for (const auto& vertex : t)
            low = std::min(low, vertex.y), high = std::max(high, vertex.y);
    }
    for (auto& t : body) {
        for (auto& vertex : t) {
            // 0 at the bottom and 1 at the top; a flat body counts as all bottom, which avoids a
            // division by zero.
            const float up = high > low ? (vertex.y - low) / (high - low) : 0;
            // Taken from the vertex before it is bent: triangles that share a corner get the same
            // jump and stay joined. The lowest vertices move only sideways and keep their height.
            const glm::vec3 jump(Scatter(vertex, 0), Scatter(vertex, 2) * (up > 0 ? 1.f : 0.f),
                                 Scatter(vertex, 4));
            // With a taper of 0.5, a vertex halfway up keeps 0.75 of its width.
            const glm::vec2 share = glm::mix(glm::vec2(1), how.taper, up);
            vertex = glm::vec3(vertex.x * share.x + how.lean.x * up, vertex.y,
                               vertex.z * share.y + how.lean.y * up) +
                     jump * how.rough;
        }
    }
    // A taper of 0 draws the top ring together into one point, which leaves triangles without area
    // and thus without a normal.
    std::erase_if(body, [](const auto& t) { return glm::length(Outwards(t)) < 1e-7f; });
}

} // namespace models
