#include "gameplay/actors/falls/SunkenLimbs.h"

#include "engine/physics/PhysicsWorld.h"

void SunkenLimbs::Lift(physics::Ragdoll& doll, const Posture& posture, bool looksForMore) {
    constexpr float deepest = 0.3f; // metres below the floor; deeper, and it is a ceiling
    constexpr float level = 0.7f;   // share of a normal that looks up
    constexpr float thin = 0.04f;   // metres between two floors: less than any board
    constexpr float out = 0.03f;    // metres over it, where it is free again
    constexpr float haste = 2;      // metres a second
    constexpr float firm = 10;      // shares of the missing speed that it gains in a second
    physics::PhysicsWorld& world = physics::PhysicsWorld::Current();
    const auto isBelowFloor = [&](glm::vec3 point) {
        const std::vector<physics::Hit> floor =
            world.CastRay(point + glm::vec3(0, deepest, 0), {0, -1, 0}, deepest, doll.Solid());
        if (floor.empty() || floor.front().normal.y < level)
            return false;
        const float room = thin - (floor.front().point.y - point.y);
        return !posture.IsOver(point, deepest) || (room > 0 && posture.IsOver(point, room));
    };
    for (std::size_t i = 1; i < sunk_.size(); ++i) { // never his hips
        const auto limb = static_cast<animation::Limb>(i);
        physics::Body* bone = doll.Bone(limb);
        if (!bone || (!looksForMore && !sunk_[i]))
            continue;
        const glm::vec3 middle = doll.MiddleOf(limb) - glm::vec3(0, sunk_[i] ? out : 0, 0),
                        end = 2.f * middle - doll.JointOf(limb);
        const bool isSunk = isBelowFloor(middle) || isBelowFloor(end);
        if (isSunk)
            bone->Push(bone->Mass() * ((glm::vec3(0, haste, 0) - bone->Speed()) * firm - world.Gravity()));
        if (isSunk || sunk_[i])
            doll.SetTouching(limb, !isSunk);
        sunk_[i] = isSunk;
    }
}
