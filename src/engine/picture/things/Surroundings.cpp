#include "engine/picture/things/Surroundings.h"

#include "engine/models/Bodies.h"
#include "engine/picture/things/Active.h"
#include "engine/picture/things/FirstSeen.h"
#include "engine/picture/things/ModelRenderer.h"
#include "engine/world/SceneObject.h"

namespace picture {

namespace {

glm::vec3 NearestOn(glm::vec3 from, glm::vec3 to, glm::vec3 place) {
    const glm::vec3 way = to - from;
    const float length = glm::dot(way, way);
    return length > 0 ? from + way * glm::clamp(glm::dot(place - from, way) / length, 0.f, 1.f) : from;
}

bool IsWithin(const std::array<glm::vec3, 3>& face, glm::vec3 place, float radius) {
    const glm::vec3 across = Normal(glm::cross(face[1] - face[0], face[2] - face[0]));
    const float height = glm::dot(place - face[0], across);
    if (std::abs(height) > radius)
        return false;
    const glm::vec3 foot = place - across * height;
    if (models::HitDistance(face[0], face[1], face[2], foot + across, -across) > 0)
        return true;
    for (std::size_t i = 0; i < 3; ++i)
        if (glm::distance(NearestOn(face[i], face[(i + 1) % 3], place), place) < radius)
            return true;
    return false;
}

} // namespace

Surroundings::Surroundings(glm::vec3 middle, float radius, std::uint32_t mask) {
    for (const Ref<ModelRenderer>& renderer : Active<ModelRenderer>::all) {
        if (!renderer || !IsSolid(*renderer, mask))
            continue;
        const models::Model& model = *renderer->Shown();
        const Transform& place = renderer->GetPlace().World();
        const glm::vec3 size = glm::abs(place.scale);
        if (glm::distance(place.ToWorld(model.middle), middle) >
            radius + model.radius * std::max({size.x, size.y, size.z}))
            continue;
        for (const models::Face& face : model.faces) {
            const std::array corners{place.ToWorld(face.vertices[0]), place.ToWorld(face.vertices[1]),
                                     place.ToWorld(face.vertices[2])};
            if (IsWithin(corners, middle, radius))
                faces_.push_back(corners);
        }
    }
}

bool Surroundings::IsFree(glm::vec3 from, glm::vec3 to) const {
    return std::ranges::none_of(faces_, [&](const auto& face) {
        const float share = models::HitDistance(face[0], face[1], face[2], from, to - from);
        return share > 0 && share < 1;
    });
}

bool Surroundings::HasRoom(glm::vec3 place, float radius) const {
    return std::ranges::none_of(faces_, [&](const auto& face) { return IsWithin(face, place, radius); });
}

} // namespace picture
