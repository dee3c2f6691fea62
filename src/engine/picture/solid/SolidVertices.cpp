/*
 * Turns a model into triangles appended to a shared mesh. AppendModel has the points moved once,
 * then writes for each model vertex its place, the flat normal of its face and its colour, and at
 * last the indices, raised by the number of vertices that were there before. What the mesh held
 * stays where it was, so callers can tell their part by the count of indices.
 */
#include "engine/picture/solid/SolidVertices.h"

#include <algorithm>

namespace picture {

namespace {

/// Every point once, however many faces meet there.
const std::vector<glm::vec3>& MovePoints(const models::Model& model, const glm::mat4& where,
                                         const std::vector<glm::mat4>* bones) {
    static std::vector<glm::vec3> places; // kept to save its memory; one thread draws
    static std::vector<glm::mat4> matrices;
    matrices.assign(bones ? bones->size() : 1, where);
    for (std::size_t i = 0; bones && i < bones->size(); ++i)
        matrices[i] = where * (*bones)[i];
    places.resize(model.points.size());
    for (std::size_t i = 0; i < places.size(); ++i) {
        const models::Point& point = model.points[i];
        // Without bones the one matrix serves every point, and point.bone is not looked at.
        const glm::mat4& m = matrices[bones ? point.bone : 0];
        places[i] = glm::vec3(m[0]) * point.place.x + glm::vec3(m[1]) * point.place.y +
                    glm::vec3(m[2]) * point.place.z + glm::vec3(m[3]);
    }
    return places;
}

/// As the shader knows them, in parts of 127.
constexpr std::int8_t surfaces[] = {0, -127, -32, -64, 127};

std::int8_t SurfaceOf(const models::Face& face, const Tint& tint) {
    return tint.glow.a > 0 ? static_cast<std::int8_t>(std::min(tint.glow.a, 1.f) * 127)
                           : surfaces[static_cast<std::size_t>(face.surface)];
}

glm::u8vec4 Paint(const models::Face& face, const Tint& tint) {
    const glm::vec3 own = glm::vec3(face.colour) * glm::vec3(tint.colour);
    // Face colours go up to 255 and tints to 1, so the glow is scaled before mixing. Face 200,
    // tint 0.5 and a white glow of alpha 0.25 give 100 * 0.75 + 255 * 0.25, stored as 138.
    const glm::vec3 mixed = glm::mix(own, glm::vec3(tint.glow) * 255.f, std::min(tint.glow.a, 1.f));
    return glm::u8vec4(glm::clamp(glm::vec4(mixed, tint.colour.a * 255), 0.f, 255.f));
}

} // namespace

void AppendModel(const models::Model& model, const glm::mat4& where, const std::vector<glm::mat4>* bones,
                 const Tint& tint, SolidMesh& mesh) {
    // These belong to MovePoints and hold until its next call.
    const std::vector<glm::vec3>& places = MovePoints(model, where, bones);
    const bool isPlain = tint.colour == glm::vec4(1) && tint.glow.a == 0;
    // A model that was mirrored by its scale turns inside out.
    const bool isMirrored = glm::determinant(glm::mat3(where)) < 0;
    const float outwards = isMirrored ? -127.f : 127.f;
    const auto first = static_cast<std::uint32_t>(mesh.vertices.size());
    mesh.vertices.resize(first + model.vertices.size());
    SolidVertex* vertex = mesh.vertices.data() + first;
    for (const models::Vertex& from : model.vertices) {
        const models::Face& face = model.faces[from.face];
        const glm::vec3 &a = places[face.points[0]], &b = places[face.points[1]], &c = places[face.points[2]];
        const glm::vec3 across = glm::cross(c - a, b - a);
        // The lower bound gives a face without area a zero normal instead of a division by zero.
        const float length = std::sqrt(std::max(glm::dot(across, across), 1e-18f));
        *vertex++ = {places[from.point],
                     glm::i8vec4(glm::i8vec3(across * (outwards / length)), SurfaceOf(face, tint)),
                     isPlain ? glm::u8vec4(face.colour, 255) : Paint(face, tint)};
    }
    const std::size_t begin = mesh.indices.size();
    mesh.indices.resize(begin + model.triangles.size() * 3);
    std::uint32_t* index = mesh.indices.data() + begin;
    // Mirroring reverses the winding. Swapping the first two restores it and leaves the last
    // vertex last, from which the triangle takes its look.
    for (const std::array<std::uint32_t, 3>& triangle : model.triangles) {
        *index++ = first + triangle[isMirrored ? 1 : 0];
        *index++ = first + triangle[isMirrored ? 0 : 1];
        *index++ = first + triangle[2];
    }
}

} // namespace picture
