#include "engine/picture/things/FirstSeen.h"

#include "engine/models/Bodies.h"
#include "engine/picture/things/Active.h"
#include "engine/picture/things/ModelRenderer.h"
#include "engine/world/SceneObject.h"

namespace picture {

bool IsSolid(const ModelRenderer& renderer, std::uint32_t mask) {
    return renderer.Shown() && renderer.Shown()->bones.empty() && renderer.Colour().a >= 1 &&
           !renderer.facesCamera && mask >> renderer.Object().Layer() & 1;
}

namespace {

bool PassesBy(const models::Model& model, glm::vec3 origin, glm::vec3 way) {
    const float nearest = glm::dot(model.middle - origin, way) / glm::dot(way, way);
    return glm::distance(origin + way * nearest, model.middle) > model.radius;
}

} // namespace

bool StandsBetween(const ModelRenderer& renderer, glm::vec3 from, glm::vec3 to) {
    if (!renderer.Shown())
        return false;
    const models::Model& model = *renderer.Shown();
    const Transform& place = renderer.GetPlace().World();
    const glm::vec3 origin = place.FromWorld(from), way = place.FromWorld(to) - origin;
    return !PassesBy(model, origin, way) && std::ranges::any_of(model.faces, [&](const models::Face& face) {
        const float share =
            models::HitDistance(face.vertices[0], face.vertices[1], face.vertices[2], origin, way);
        return share > 0 && share < 1;
    });
}

std::optional<Sighting> FirstSeen(glm::vec3 from, glm::vec3 direction, float length, std::uint32_t mask) {
    std::optional<Sighting> first;
    for (const Ref<ModelRenderer>& renderer : Active<ModelRenderer>::all) {
        if (!renderer || !IsSolid(*renderer, mask))
            continue;
        const models::Model& model = *renderer->Shown();
        const Transform& place = renderer->GetPlace().World();
        const glm::vec3 origin = place.FromWorld(from), way = place.FromWorld(from + direction) - origin;
        if (PassesBy(model, origin, way))
            continue;
        for (const models::Face& face : model.faces) {
            if (glm::dot(face.normal, way) >= 0)
                continue;
            const auto& [a, b, c] = face.vertices;
            const float distance = models::HitDistance(a, b, c, origin, way);
            if (distance <= 0 || distance >= length || models::IsThread(a, b, c))
                continue;
            length = distance;
            first = {from + direction * distance, Normal(place.rotation * (face.normal / place.scale)),
                     face.matter, distance};
        }
    }
    return first;
}

} // namespace picture
