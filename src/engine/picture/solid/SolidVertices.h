#pragma once

#include "engine/models/Model.h"
#include "engine/picture/driver/GlObjects.h"

#include <vector>

namespace picture {

/// A vertex as the shaders for everything solid read it.
struct SolidVertex {
    glm::vec3 place;
    glm::i8vec4 normal; ///< The fourth part: 1 to 127 shines by itself, below 0 it is a `models::Surface`.
    glm::u8vec4 colour; ///< With alpha.
};

/// Triangles that share vertices. Each takes its look from the last of its three; the others only say where
/// it lies.
struct SolidMesh {
    std::vector<SolidVertex> vertices;
    std::vector<std::uint32_t> indices; ///< three for each triangle

    void Clear() {
        vertices.clear();
        indices.clear();
    }
};

inline const std::initializer_list<VertexBuffer::Part> solidLayout{
    {0, 3, GL_FLOAT, false, 0}, {1, 4, GL_BYTE, true, 12}, {2, 4, GL_UNSIGNED_BYTE, true, 16}};

/// What a drawable does to the colours of its model.
struct Tint {
    glm::vec4 colour{1}; ///< multiplies
    glm::vec4 glow{0};   ///< lies over them, as strongly as its alpha says
};

/// Adds a model that stands at `where`, with its triangles in the order of its faces. Without `bones` it is
/// at rest.
void AppendModel(const models::Model& model, const glm::mat4& where, const std::vector<glm::mat4>* bones,
                 const Tint& tint, SolidMesh& mesh);

} // namespace picture
