/*
 * Builds people out of bare bones, colliders and bodies, for physics tests that need a ragdoll but
 * no animation. Skeleton, clips and sizes of the parts come from the content, so a doll has the
 * measures of a real person. Dolls must outlive its use for posing, as it holds the skeleton and
 * the clips.
 */
#pragma once

#include "engine/animation/Body.h"
#include "engine/animation/figures/BodyParts.h"
#include "engine/animation/figures/Figure.h"
#include "engine/animation/machines/Clips.h"
#include "engine/models/ModelLibrary.h"
#include "engine/physics/Colliders.h"
#include "engine/physics/Ragdoll.h"
#include "engine/world/World.h"

namespace physics {

/// People without animation: they stand in a pose until they fall.
struct Dolls {
    // Declared before figure, whose skeleton is read from it.
    models::ModelLibrary allModels{CONTENT "/models"};
    animation::Figure figure{animation::Skeleton(allModels.Get("person"))};
    animation::Clips clips{CONTENT "/clips", "people.clips"};

    // Bones come first, then the pose, and the Ragdoll last, when both are there. Pose finds bones
    // by child number, so the person must have no children beforehand.
    Ragdoll& Add(SceneObject& person, const std::string& clip) {
        for (std::size_t i = 0; i < animation::limbCount; ++i) {
            SceneObject& bone = person.GetWorld().Create(std::string(animation::Body::BoneNames[i]), &person);
            bone.SetLayer(person.Layer());
            AddPart(bone, i);
        }
        Pose(person, clip, 0);
        return person.Add<Ragdoll>();
    }
    // The clip must be one of people.clips.
    void Pose(SceneObject& person, const std::string& clip, float seconds) {
        const animation::BonePlacements bones =
            figure.skeleton.PlacementsOf(figure.PoseOf(*clips.Find(clip), seconds));
        for (std::size_t i = 0; i < animation::limbCount; ++i)
            person.Child(i)->place.SetLocal({bones[i].position, bones[i].rotation, glm::vec3(1)});
    }

private:
    void AddPart(SceneObject& bone, std::size_t limb) {
        const animation::BodyPart& part = animation::BodyPartOf(limb);
        const glm::vec3 middle = animation::MiddleOf(limb, figure.skeleton);
        Collider* collider = nullptr;
        if (part.isBox) {
            auto& box = bone.Add<BoxCollider>();
            box.SetSize(part.size);
            collider = &box;
        } else {
            auto& capsule = bone.Add<CapsuleCollider>();
            // The part gives a width, the capsule wants a radius.
            capsule.SetSize(part.size.x / 2, part.size.y);
            collider = &capsule;
        }
        collider->SetCentre(middle);
        // Until the fall the parts neither block anything nor move by forces.
        collider->SetTrigger(true);
        bone.Add<Body>().SetKinematic(true);
    }
};

} // namespace physics
