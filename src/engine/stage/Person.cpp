#include "engine/stage/Person.h"

namespace stage {

Person::Person(Content& content, physics::Physics& physics, const Setup& setup)
    : animator(content.machine, static_cast<float>(setup.number) * 1.37f), where(setup.where),
      content_(content), model_(content.library.Get(setup.model, setup.clothes)), skeleton_(model_),
      size_(setup.height / 1.8f),
      body_(physics, skeleton_, {setup.number, content.layers["person"], content.layers["dead"], size_}) {}

void Person::Frame(float seconds) {
    if (body_.HasFallen())
        return;
    animator.Advance(seconds);
    where.position += where.rotation * glm::vec3(0, 0, animator.Speed() * size_ * seconds);
    pose_ = animator.CurrentPose();
    body_.Follow(where, pose_, seconds);
}

bool Person::TakeHit(const physics::Hit& hit, glm::vec3 impulse) {
    for (std::size_t i = 0; i < animation::limbCount; ++i) {
        const auto limb = static_cast<animation::Limb>(i);
        if (body_.ColliderOf(limb) != hit.collider)
            continue;
        body_.Fall();
        body_.Push(limb, hit.point, impulse);
        return true;
    }
    return false;
}

void Person::Show(picture::View& view) const {
    const animation::HeldThing nothing;
    ShowPosed(view, content_, model_, CurrentPose(), body_.HasFallen() ? nothing : animator.Held(),
              where.Matrix(size_), isTarget);
}

void ShowPosed(picture::View& view, Content& content, const models::Model& person,
               const animation::Pose& pose, const animation::HeldThing& held, const glm::mat4& where,
               bool outlined) {
    const animation::Skeleton skeleton(person);
    view.things.push_back({&person, where, skeleton.MatricesOf(pose), outlined});
    if (!held.model.empty())
        view.things.push_back({&content.library.Get(held.model, held.settings),
                               where * animation::PlaceHeld(skeleton, pose, held.grip),
                               {}});
}

} // namespace stage
