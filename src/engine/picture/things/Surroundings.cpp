/*
 * Gathers the faces of solid models that come within a ball, in world coordinates, and answers
 * questions from this copy without going back to the models. What moves afterwards is not noticed,
 * and faces wholly outside the ball are unknown, so questions should stay inside it. Cheap tests
 * with spheres and boxes come before the exact ones, both while gathering and while answering.
 */
#include "engine/picture/things/Surroundings.h"

#include "engine/models/Bodies.h"
#include "engine/picture/things/Active.h"
#include "engine/picture/things/FirstSeen.h"
#include "engine/picture/things/ModelRenderer.h"
#include "engine/world/SceneObject.h"

namespace picture {

namespace {

// Clamped to the two ends. Both may be the same, as when `HasRoom` asks about one place; the check
// of the length then avoids dividing by zero.
glm::vec3 NearestOn(glm::vec3 from, glm::vec3 to, glm::vec3 place) {
    const glm::vec3 way = to - from;
    const float length = glm::dot(way, way);
    return length > 0 ? from + way * glm::clamp(glm::dot(place - from, way) / length, 0.f, 1.f) : from;
}

// Whether the face comes nearer than the radius. First the distance to its plane, which can rule
// it out alone, then the foot of the place on that plane, then the three edges.
bool IsWithin(const std::array<glm::vec3, 3>& face, glm::vec3 place, float radius) {
    const glm::vec3 across = Normal(glm::cross(face[1] - face[0], face[2] - face[0]));
    const float height = glm::dot(place - face[0], across);
    if (std::abs(height) > radius)
        return false;
    const glm::vec3 foot = place - across * height;
    // Looks back at the foot from one metre above the plane: a hit means that the foot lies inside
    // the triangle, and the height already tested is the distance.
    if (models::HitDistance(face[0], face[1], face[2], foot + across, -across) > 0)
        return true;
    // With the foot outside, the nearest point of the triangle lies on an edge.
    for (std::size_t i = 0; i < 3; ++i)
        if (glm::distance(NearestOn(face[i], face[(i + 1) % 3], place), place) < radius)
            return true;
    return false;
}

/// For most faces, which are far away, this is all that they cost.
bool IsOutside(const models::Face& face, glm::vec3 middle, glm::vec3 reach) {
    for (glm::length_t axis = 0; axis < 3; ++axis) {
        const auto [low, high] =
            std::minmax({face.vertices[0][axis], face.vertices[1][axis], face.vertices[2][axis]});
        // A gap along one axis is enough. Boxes are compared, so a face near a corner of the box
        // may be kept although the ball misses it; `IsWithin` decides that.
        if (low > middle[axis] + reach[axis] || high < middle[axis] - reach[axis])
            return true;
    }
    return false;
}

} // namespace

bool Surroundings::Face::Touches(glm::vec3 from, glm::vec3 to, float near) const {
    const glm::vec3 away = NearestOn(from, to, middle) - middle;
    // Compares squares and so needs no root: a face of radius 1 and a `near` of 0.5 touch up to a
    // squared distance of 2.25. It may say yes too often, but not no to a face that really is that
    // near.
    return glm::dot(away, away) <= (radius + near) * (radius + near);
}

Surroundings::Surroundings(glm::vec3 middle, float radius, std::uint32_t mask) {
    for (const Ref<ModelRenderer>& renderer : Active<ModelRenderer>::all) {
        if (!renderer || !IsSolid(*renderer, mask))
            continue;
        const models::Model& model = *renderer->Shown();
        const Transform& place = renderer->GetPlace().World();
        const glm::vec3 size = glm::abs(place.scale);
        // The largest scale counts, so that the sphere still holds the whole model: radius 2 at
        // scale (1, 3, 1) becomes 6.
        if (glm::distance(place.ToWorld(model.middle), middle) >
            radius + model.radius * std::max({size.x, size.y, size.z}))
            continue;
        const glm::vec3 local = place.FromWorld(middle);
        const float least = std::min({size.x, size.y, size.z});
        // In the model's space the ball grows where the scale is small: radius 3 at a least scale
        // of 0.5 reaches 6. A scale of 0 gives no bound, so the reach is made so large that faces
        // are left to `IsWithin`.
        const glm::vec3 reach(least > 0 ? radius / least : std::numeric_limits<float>::max());
        for (const models::Face& face : model.faces) {
            if (IsOutside(face, local, reach))
                continue;
            const Corners corners{place.ToWorld(face.vertices[0]), place.ToWorld(face.vertices[1]),
                                  place.ToWorld(face.vertices[2])};
            if (!IsWithin(corners, middle, radius))
                continue;
            // The centre and its farthest corner make a sphere around the triangle, which
            // `Touches` relies on.
            const glm::vec3 centre = (corners[0] + corners[1] + corners[2]) / 3.f;
            float farthest = 0;
            for (const glm::vec3 corner : corners)
                farthest = std::max(farthest, glm::distance(centre, corner));
            faces_.push_back({corners, centre, farthest});
        }
    }
}

// Keeps what comes within `radius` of the line from the place to the middle of the ball. Each
// straight line from the place to a point in the ball stays that near, so `IsFree` answers the
// same for it with fewer faces. For other lines the result may lack faces.
Surroundings Surroundings::Before(glm::vec3 ball, float radius, glm::vec3 place) const {
    Surroundings before;
    std::ranges::copy_if(faces_, std::back_inserter(before.faces_),
                         [&](const Face& face) { return face.Touches(place, ball, radius); });
    return before;
}

bool Surroundings::IsFree(glm::vec3 from, glm::vec3 to) const {
    return std::ranges::none_of(faces_, [&](const Face& face) {
        if (!face.Touches(from, to, 0))
            return false;
        const auto& [a, b, c] = face.corners;
        // The direction is the whole way, so the hit is a share of it: 0.5 is halfway and blocks,
        // while a face exactly at either end does not.
        const float share = models::HitDistance(a, b, c, from, to - from);
        return share > 0 && share < 1;
    });
}

// Giving the same place twice turns the line of `Touches` into a point; only faces that pass this
// cheap test are measured exactly.
bool Surroundings::HasRoom(glm::vec3 place, float radius) const {
    return std::ranges::none_of(faces_, [&](const Face& face) {
        return face.Touches(place, place, radius) && IsWithin(face.corners, place, radius);
    });
}

} // namespace picture
