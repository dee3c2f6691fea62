#pragma once

#include "core/Layers.h"
#include "engine/physics/PhysicsWorld.h"

class NpcController;

/// Nothing that is drawn of the place hides one from the other: no wall and no tree.
inline bool IsSightFree(glm::vec3 from, glm::vec3 to) {
    const physics::Sought drawn(1u << static_cast<int>(LayerType::Layer_Collider), false);
    return physics::PhysicsWorld::Current().Between(from, to, drawn).empty();
}

/// Over a wall one sees his head alone, and beside a post the arms that aim.
bool IsSeenFrom(glm::vec3 eye, const NpcController& npc);
