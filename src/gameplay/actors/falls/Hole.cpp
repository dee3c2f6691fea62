#include "gameplay/actors/falls/Hole.h"

using animation::Limb;

void Hole::Open(physics::Ragdoll& doll, glm::vec3 mouth) {
    mouth_ = mouth;
    for (std::size_t i = 0; i < animation::limbCount; ++i) {
        const auto limb = static_cast<Limb>(i);
        doll.SetTouching(limb, false);
        if (physics::Body* bone = doll.Bone(limb))
            bone->SetSpeed(glm::vec3(0)); // or the blow would throw him out
    }
}

bool Hole::Swallow(const physics::Ragdoll& doll) const {
    constexpr float narrow = 0.2f; // metres from its middle: farther out he would go through its rim
    constexpr float haste = 15, fastest = 3; // shares of the way there in a second, and metres
    constexpr float deep = 0.3f;             // metres from the ground down to the middle of a limb
    bool isGone = true;
    for (std::size_t i = 0; i < animation::limbCount; ++i) {
        const auto limb = static_cast<Limb>(i);
        physics::Body* bone = doll.Bone(limb);
        if (!bone)
            continue;
        const glm::vec3 middle = doll.MiddleOf(limb), speed = bone->Speed(),
                        way(mouth_->x - middle.x, 0, mouth_->z - middle.z);
        const float far = std::max(0.f, glm::length(way) - narrow);
        const glm::vec3 wanted = Normal(way) * std::min(far * haste, fastest);
        bone->AddSpeed({wanted.x - speed.x, 0, wanted.z - speed.z});
        isGone &= middle.y < mouth_->y - deep;
    }
    return isGone;
}
