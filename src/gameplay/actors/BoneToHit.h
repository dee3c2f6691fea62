#pragma once

#include "gameplay/actors/NpcController.h"
#include "gameplay/actors/NpcModelController.h"

/// Where a blast, a current or a fall takes somebody: that bone, or else his first. Null when he is gone or
/// has no body, and then he is spared.
inline NpcCollider* BoneToHit(const NpcController* npc,
                              animation::Limb limb = animation::Limb::UpperLegLeft) {
    return npc && npc->Model() ? npc->Model()->GetBodyColliderByBone(limb) : nullptr;
}
