#pragma once

#include "engine/models/Model.h"
#include "engine/picture/GlObjects.h"

#include <vector>

namespace picture {

/// A corner as the shaders for everything solid read it.
struct SolidCorner {
    glm::vec3 place;
    glm::i8vec4 normal;
    glm::u8vec4 colour; ///< The fourth part says that it glows.
};

inline const std::initializer_list<CornerBuffer::Part> solidLayout{
    {0, 3, GL_FLOAT, false, 0}, {1, 3, GL_BYTE, true, 12}, {2, 4, GL_UNSIGNED_BYTE, true, 16}};

/// Adds the corners of a model that stands at `where`. `bones` may be empty: the model at rest.
void AppendCorners(const models::Model& model, const glm::mat4& where, const std::vector<glm::mat4>& bones,
                   std::vector<SolidCorner>& corners);

} // namespace picture
