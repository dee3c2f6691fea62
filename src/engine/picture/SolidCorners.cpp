/*
 * Turns a model into loose triangles in world space, three corners for each face, ready for the
 * solid shaders. Points are moved first, by the bones or by one matrix, and the faces then pick
 * their corners from them. Each face gets one flat normal, whose fourth part carries its surface
 * or glow.
 */
#include "engine/picture/SolidCorners.h"

#include <algorithm>

namespace picture {

namespace {

/// Every point once, however many faces meet there.
const std::vector<glm::vec3>& MovePoints(const models::Model& model, const glm::mat4& where,
                                         const std::vector<glm::mat4>* bones) {
    // The caller gets a reference to this memory, so the next call overwrites the places.
    static std::vector<glm::vec3> places; // kept to save its memory; one thread draws
    static std::vector<glm::mat4> matrices;
    matrices.assign(bones ? bones->size() : 1, where);
    for (std::size_t i = 0; bones && i < bones->size(); ++i)
        matrices[i] = where * (*bones)[i];
    places.resize(model.points.size());
    for (std::size_t i = 0; i < places.size(); ++i) {
        const models::Point& point = model.points[i];
        // Each point follows exactly one bone, whose number must lie below the size of `bones`.
        const glm::mat4& m = matrices[bones ? point.bone : 0];
        places[i] = glm::vec3(m[0]) * point.place.x + glm::vec3(m[1]) * point.place.y +
                    glm::vec3(m[2]) * point.place.z + glm::vec3(m[3]);
    }
    return places;
}

/// As the shader knows them, in parts of 127.
constexpr std::int8_t surfaces[] = {0, -127, -32, -64, 127};

// A glow replaces the surface: 0.5 becomes 63, and anything above 1 stays at 127 to fit the signed
// byte.
std::int8_t SurfaceOf(const models::Face& face, const Tint& tint) {
    return tint.glow.a > 0 ? static_cast<std::int8_t>(std::min(tint.glow.a, 1.f) * 127)
                           : surfaces[static_cast<std::size_t>(face.surface)];
}

// Face colours run to 255, tints to 1. A part of 200 with tint 0.5 becomes 100; half a glow of 1
// then lifts it to 177.
glm::u8vec4 Paint(const models::Face& face, const Tint& tint) {
    const glm::vec3 own = glm::vec3(face.colour) * glm::vec3(tint.colour);
    const glm::vec3 mixed = glm::mix(own, glm::vec3(tint.glow) * 255.f, std::min(tint.glow.a, 1.f));
    return glm::u8vec4(glm::clamp(glm::vec4(mixed, tint.colour.a * 255), 0.f, 255.f));
}

} // namespace

void AppendCorners(const models::Model& model, const glm::mat4& where, const std::vector<glm::mat4>* bones,
                   const Tint& tint, std::vector<SolidCorner>& corners) {
    const std::vector<glm::vec3>& places = MovePoints(model, where, bones);
    // Untinted faces skip the mixing, which would give the same colour.
    const bool isPlain = tint.colour == glm::vec4(1) && tint.glow.a == 0;
    // A model that was mirrored by its scale turns inside out.
    const float outwards = glm::determinant(glm::mat3(where)) < 0 ? -127.f : 127.f;
    // Swapping two corners restores both the winding and the direction of the normal.
    const std::size_t second = outwards < 0 ? 2 : 1, third = 3 - second;
    const std::size_t first = corners.size();
    corners.resize(first + model.faces.size() * 3);
    SolidCorner* corner = corners.data() + first;
    for (const models::Face& face : model.faces) {
        const glm::vec3 &a = places[face.points[0]], &b = places[face.points[second]],
                        &c = places[face.points[third]];
        const glm::vec3 across = glm::cross(c - a, b - a);
        // The lower limit avoids a division by zero: a face without area gets a normal of zero.
        const float length = std::sqrt(std::max(glm::dot(across, across), 1e-18f));
        const glm::i8vec4 normal(glm::i8vec3(across * (127 / length)), SurfaceOf(face, tint));
        const glm::u8vec4 colour = isPlain ? glm::u8vec4(face.colour, 255) : Paint(face, tint);
        *corner++ = {a, normal, colour};
        *corner++ = {b, normal, colour};
        *corner++ = {c, normal, colour};
    }
}

} // namespace picture
