#pragma once

#include "core/Types.h"
#include "engine/world/SceneObject.h"

class NpcController;
class WeaponData;

/// Everything that one shot has hurt; nothing in it is hurt again.
class HurtList {
public:
    /// False when it was there already.
    bool Add(SceneObject& object);

private:
    std::vector<Ref<SceneObject>> objects_;
};

/// What hurts everybody around a place at once: the splash of a bullet, a rocket.
struct Blast {
    glm::vec3 place;
    float radius; ///< metres
    float force;  ///< on those who fall
    HitType type;
    std::shared_ptr<WeaponData> weapon; ///< says how much it hurts

    /// All of the running mission, except who is in the list.
    void HurtPeople(HurtList& hurt) const;
    void HurtVehicles(HurtList& hurt) const; ///< the same, but for paragliders and the player's ride
    void BreakThings(HurtList& hurt) const;  ///< the same, however strong they are
    /// One person, wherever he stands. Pushes away from the place, and upwards.
    void Hurt(NpcController& npc, glm::vec3 point) const;
};
