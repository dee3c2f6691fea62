/*
 * Changes a person that already exists in the scene: the colliders on its bones, and the models it
 * wears. Clothes are child objects that share one name, by which the next change of dress finds
 * and removes them.
 */
#include "engine/people/People.h"

#include "engine/animation/Body.h"
#include "engine/base/Log.h"
#include "engine/physics/Colliders.h"
#include "engine/picture/things/ModelRenderer.h"
#include "engine/world/World.h"

namespace people {

// The kind of collider decides which fields of the shape count; the centre goes to every kind. A
// bone number beyond the names throws std::out_of_range.
void SetShape(SceneObject& person, std::size_t bone, const BoneShape& shape) {
    const SceneObject* object = person.Child(animation::Body::BoneNames.at(bone));
    auto* collider = object ? object->Get<physics::Collider>() : nullptr;
    if (!collider)
        return;
    collider->SetCentre(shape.centre);
    if (auto* box = dynamic_cast<physics::BoxCollider*>(collider))
        box->SetSize(shape.size);
    else if (auto* ball = dynamic_cast<physics::SphereCollider*>(collider))
        ball->SetRadius(shape.radius);
    else if (auto* limb = dynamic_cast<physics::CapsuleCollider*>(collider))
        limb->SetSize(shape.radius, shape.height);
}

void Dress(SceneObject& figure, const std::vector<const SceneObject*>& pieces) {
    constexpr const char* worn = "Worn";
    // Has to come before the new pieces, which bear the same name. With no pieces the figure just
    // ends up undressed.
    for (SceneObject* child : figure.Children())
        if (child->name == worn)
            child->DestroyNow();
    for (const SceneObject* piece : pieces) {
        for (const auto* part : piece->GetAll<picture::ModelRenderer>()) {
            SceneObject& object = figure.GetWorld().Create(worn, &figure);
            object.SetLayer(figure.Layer());
            auto& renderer = object.Add<picture::ModelRenderer>();
            renderer.SetModel(part->model, part->settings);
            // The bones can only be counted once the model is set, so a misfit is created first
            // and then destroyed again. A renderer that shows nothing counts as one.
            if (renderer.Shown() && renderer.Shown()->bones.size() == animation::boneCount)
                continue;
            Log::Error(piece->name + ": '" + part->model + "' has not the bones of a person");
            object.DestroyNow();
        }
    }
}

} // namespace people
