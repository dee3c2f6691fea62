#pragma once

#include "engine/animation/Animator.h"
#include "engine/physics/Ragdoll.h"
#include "engine/picture/View.h"
#include "engine/stage/Content.h"

namespace stage {

using models::Placement;

/// Somebody in the world: a model that its machine moves, until it is shot and falls.
class Person {
public:
    struct Setup {
        std::string model;   ///< In `models/`, as in `people/courier`.
        std::string clothes; ///< Settings of that model, as in `jacket=olive hair=hairBrown`.
        int number;          ///< From 1 on; no other person has it.
        Placement where;
        float height = 1.8f; ///< Metres.
    };
    /// `content` and `physics` must outlive the person.
    Person(Content& content, physics::Physics& physics, const Setup& setup);

    animation::Animator animator;
    Placement where; ///< Between the feet. Walks on by itself; may be turned and moved at any time.

    bool isTarget = false; ///< Drawn with an outline.

    void Frame(float seconds); ///< Goes ahead as fast as its feet do.
    void AfterStep() { body_.Settle(); }
    /// What a bullet does. False if the collider is none of this person's.
    bool TakeHit(const physics::Hit& hit, glm::vec3 impulse);

    const physics::Ragdoll& Body() const { return body_; }
    animation::Pose CurrentPose() const { return body_.HasFallen() ? body_.LyingPose() : pose_; }
    /// Adds the person and what it holds. Who falls drops it.
    void Show(picture::View& view) const;

private:
    Content& content_;
    const models::Model& model_;
    animation::Skeleton skeleton_;
    float size_; ///< 1 is a height of 1.8 m.
    physics::Ragdoll body_;
    animation::Pose pose_;
};

/// Adds somebody who stands in a pose, and what it holds in it.
void ShowPosed(picture::View& view, Content& content, const models::Model& person,
               const animation::Pose& pose, const animation::HeldThing& held, const glm::mat4& where,
               bool outlined = false);

} // namespace stage
