#pragma once

#include "engine/world/SceneObject.h"

/// What the game does to people that come from `content/templates/people`.
namespace people {

/// The collider of one bone, as that bone sees it: limbs hang along -y from their joint. Boxes take the size,
/// the head its radius, limbs radius and height.
struct BoneShape {
    glm::vec3 centre{0};
    glm::vec3 size{0};
    float radius = 0;
    float height = 0; ///< with both round ends
};

/// `bone` counts as in animation::Body::BoneNames; 11 to 14 are the strike triggers on hands and feet.
/// Nothing happens to a bone that carries no collider.
void SetShape(SceneObject& person, std::size_t bone, const BoneShape& shape);

/// Puts the models of several templates on the bones of one figure, instead of all that it wore. The figure
/// stays what it is: templates made for another skeleton are reported and left out.
void Dress(SceneObject& figure, const std::vector<const SceneObject*>& pieces);

} // namespace people
