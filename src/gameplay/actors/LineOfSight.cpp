#include "gameplay/actors/LineOfSight.h"

#include "gameplay/actors/BoneToHit.h"

bool IsSeenFrom(glm::vec3 eye, const NpcController& npc) {
    using enum animation::Limb;
    return std::ranges::any_of(std::array{Head, Spine, LowerArmLeft, LowerArmRight},
                               [&](animation::Limb limb) {
                                   const NpcCollider* bone = BoneToHit(&npc, limb);
                                   return !bone || IsSightFree(eye, bone->GetPlace().Position());
                               });
}
