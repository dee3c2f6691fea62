#include "engine/picture/SolidCorners.h"

#include <algorithm>

namespace picture {

void AppendCorners(const models::Model& model, const glm::mat4& where, const std::vector<glm::mat4>& bones,
                   std::vector<SolidCorner>& corners) {
    std::vector<glm::mat4> places(std::max<std::size_t>(bones.size(), 1), where);
    for (std::size_t i = 0; i < bones.size(); ++i)
        places[i] = where * bones[i];
    const std::size_t first = corners.size();
    corners.resize(first + model.faces.size() * 3);
    SolidCorner* corner = corners.data() + first;
    for (const models::Face& face : model.faces) {
        glm::vec3 at[3];
        for (std::size_t c = 0; c < 3; ++c)
            at[c] = glm::vec3(places[bones.empty() ? 0 : face.bones[c]] * glm::vec4(face.corners[c], 1));
        const glm::vec3 across = glm::cross(at[2] - at[0], at[1] - at[0]);
        const glm::i8vec4 normal(glm::vec4(across * (127 / std::max(glm::length(across), 1e-9f)), 0));
        const glm::u8vec4 colour(face.colour, face.glows ? 255 : 0);
        for (const glm::vec3& place : at)
            *corner++ = {place, normal, colour};
    }
}

} // namespace picture
