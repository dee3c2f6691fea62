/*
 * Finds what a ray or a line between two places meets by testing the faces of shown models. For
 * models at rest the ray is carried into the model's own space, which costs two points instead of
 * all the corners. Its direction is not brought to length 1 there, so a hit counts in multiples of
 * the direction given, and models of different scale can be compared. `HitSkin` goes the other way
 * and takes the posed points into the world.
 */
#include "engine/picture/things/FirstSeen.h"

#include "engine/models/Bodies.h"
#include "engine/picture/things/Active.h"
#include "engine/picture/things/Bones.h"
#include "engine/picture/things/ModelRenderer.h"
#include "engine/world/SceneObject.h"

namespace picture {

// The shift binds before the `&`: mask 4 and layer 2 give 1, so the layer is in the mask.
bool IsSolid(const ModelRenderer& renderer, std::uint32_t mask) {
    return renderer.Shown() && renderer.Shown()->bones.empty() && renderer.Colour().a >= 1 &&
           !renderer.facesCamera && mask >> renderer.Object().Layer() & 1;
}

namespace {

// Measures from the endless line, not from the stretch that is asked for. A model behind the
// origin may therefore get through, and the tests of its faces must still drop it.
bool PassesBy(const models::Model& model, glm::vec3 origin, glm::vec3 way) {
    const float nearest = glm::dot(model.middle - origin, way) / glm::dot(way, way);
    return glm::distance(origin + way * nearest, model.middle) > model.radius;
}

} // namespace

// `way` is the whole stretch, so a hit at 0.25 lies a quarter of the way along. Faces exactly at
// either end do not count. The 1 that `first` begins with also stands for no hit.
std::optional<float> FirstBetween(const ModelRenderer& renderer, glm::vec3 from, glm::vec3 to) {
    if (!renderer.Shown())
        return std::nullopt;
    const models::Model& model = *renderer.Shown();
    const Transform& place = renderer.GetPlace().World();
    const glm::vec3 origin = place.FromWorld(from), way = place.FromWorld(to) - origin;
    float first = 1;
    if (!PassesBy(model, origin, way))
        for (const models::Face& face : model.faces) {
            const auto& [a, b, c] = face.vertices;
            if (const float share = models::HitDistance(a, b, c, origin, way); share > 0 && share < first)
                first = share;
        }
    return first < 1 ? std::optional(first) : std::nullopt;
}

bool StandsBetween(const ModelRenderer& renderer, glm::vec3 from, glm::vec3 to) {
    return FirstBetween(renderer, from, to).has_value();
}

std::optional<SkinHit> HitSkin(const ModelRenderer& renderer, glm::vec3 from, glm::vec3 direction) {
    // Bones come back only when a model that has some is shown, so `Shown()` is not null once
    // there are matrices.
    Bones* const bones = renderer.FollowedBones();
    const std::vector<glm::mat4>* const matrices = bones ? bones->MatricesFor(*renderer.Shown()) : nullptr;
    if (!matrices)
        return std::nullopt;
    const models::Model& model = *renderer.Shown();
    // The pose is relative to the object of the bones, not to that of the renderer, which may hang
    // below it.
    const Transform& place = bones->GetPlace().World();
    std::vector<glm::vec3> points;
    for (const models::Point& point : model.points)
        points.push_back(place.ToWorld(glm::vec3((*matrices)[point.bone] * glm::vec4(point.place, 1))));
    std::optional<SkinHit> nearest;
    for (const models::Face& face : model.faces) {
        const auto& [a, b, c] = face.points;
        const float distance = models::HitDistance(points[a], points[b], points[c], from, direction);
        // A point may follow a joint, and joints are counted after all the bones. With 20 bones,
        // 23 becomes bone 3. The first corner speaks for the whole face.
        if (distance > 0 && (!nearest || distance < nearest->distance))
            nearest = {distance, model.points[a].bone % model.bones.size()};
    }
    return nearest;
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
            // Faces that look away from the ray are left out, unlike in `FirstBetween`, which
            // counts both sides.
            if (glm::dot(face.normal, way) >= 0)
                continue;
            const auto& [a, b, c] = face.vertices;
            const float distance = models::HitDistance(a, b, c, origin, way);
            if (distance <= 0 || distance >= length || models::IsThread(a, b, c))
                continue;
            // Each hit shortens the ray, so later faces and models count only when they are
            // nearer, and the last one stored is the first one seen.
            length = distance;
            // A normal is divided by the scale, or it would no longer stand upright on a stretched
            // face: scale (2, 1, 1) turns (1, 1, 0) into (0.5, 1, 0) before the rotation.
            first = {from + direction * distance, Normal(place.rotation * (face.normal / place.scale)),
                     face.matter, distance};
        }
    }
    return first;
}

} // namespace picture
