#include "engine/stage/Falls.h"

#include "engine/stage/Stage.h"

#include <algorithm>

namespace stage {

using animation::Limb;

const std::vector<Fall>& Falls() {
    static const std::vector<Fall> all{
        {"chest from behind", "waiting", {0, 0, -30}, 0, Limb::Chest, 0, 45},
        {"chest from the left", "waiting", {0, 0, -30}, 0, Limb::Chest, 90, 45},
        {"chest from the front", "waiting", {0, 0, -30}, 0, Limb::Chest, 180, 45},
        {"chest from the right", "waiting", {0, 0, -30}, 0, Limb::Chest, 270, 45},
        {"head from behind", "waiting", {0, 0, -30}, 0, Limb::Head, 0, 25},
        {"head from the left", "waiting", {0, 0, -30}, 0, Limb::Head, 90, 25},
        {"head from the front", "waiting", {0, 0, -30}, 0, Limb::Head, 180, 25},
        {"head from the right", "waiting", {0, 0, -30}, 0, Limb::Head, 270, 25},
        {"leg from behind", "waiting", {0, 0, -30}, 0, Limb::LowerLegLeft, 0, 35},
        {"leg from the front", "waiting", {0, 0, -30}, 0, Limb::UpperLegRight, 180, 35},
        {"running", "run", {0, 0, -31}, 0, Limb::Chest, 0, 25},
        {"sitting", "bench", {0, 0, -30}, 0, Limb::Head, 180, 25},
        {"down the stairs", "waiting", {0, 1.70f, -17.9f}, 0, Limb::Chest, 0, 45},
        {"down the stairs backwards", "waiting", {0, 1.70f, -17.9f}, 180, Limb::Chest, 180, 45},
        {"over the railing", "run", {0, 2.5f, -6.75f}, 0, Limb::Chest, 0, 110},
        {"against the wall", "waiting", {0, 0, 6}, 0, Limb::Chest, 0, 60},
        {"wall at the back", "waiting", {0, 0, 6.2f}, 180, Limb::Chest, 180, 45},
        {"from the roof", "waiting", {0, 5.12f, 18.0f}, 0, Limb::Chest, 0, 50},
    };
    return all;
}

Fallen Perform(const Fall& fall, Content& content) {
    physics::Physics physics(content.layers);
    AddColliders(physics, content.layers, content.library.Get("land/yard"));
    Fallen result;
    result.where = Placement::Facing(fall.at, fall.yaw);
    physics::Ragdoll doll(physics, content.skeleton, {1, content.layers["person"], content.layers["dead"]});
    const animation::Clip& clip = *content.clips.Find(fall.clip);
    constexpr float stepSeconds = physics::Physics::stepSeconds;
    for (const float seconds : {0.f, stepSeconds}) {
        result.where.position = result.where * glm::vec3(0, 0, clip.speed * seconds);
        doll.Follow(result.where, clip.PoseAt(seconds), stepSeconds);
    }
    doll.Fall();
    const glm::vec3 impulse =
        result.where.rotation * models::Turned({0, fall.from, 0}) * glm::vec3(0, 0, fall.push);
    doll.Push(fall.hit, physics.PlacementOf(doll.ColliderOf(fall.hit)).position, impulse);
    for (int step = 0; step < 400 && !doll.Rests(); ++step) {
        physics.Step();
        doll.Settle();
        result.poses.push_back(doll.LyingPose());
        result.stretch = std::max(result.stretch, doll.Stretch());
        result.lowest = std::min(result.lowest, doll.Lowest());
    }
    if (doll.Rests())
        result.rest = static_cast<float>(result.poses.size()) * stepSeconds;
    for (std::size_t i = 0; i < animation::limbCount; ++i)
        result.colliders.push_back(physics.PlacementOf(doll.ColliderOf(static_cast<Limb>(i))));
    return result;
}

} // namespace stage
