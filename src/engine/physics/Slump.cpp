/*
 * Lets a sitting figure sink forward within half a second by writing the places of its bones.
 * Remember keeps the seated pose and must come before Begin, which keeps the thrown one; each Step
 * then blends from the second to the first and bends spine, head and arms on top. Until Begin is
 * called, Step does nothing.
 */
#include "engine/physics/Slump.h"

#include "engine/world/Clock.h"

namespace physics {

Slump::Places Slump::PlacesOf(const Bones& bones) {
    Places places;
    for (std::size_t i = 0; i < bones.size(); ++i)
        places[i] = bones[i] ? bones[i]->GetPlace().Local() : Transform();
    return places;
}

void Slump::Begin(const Bones& bones) {
    thrown_ = PlacesOf(bones);
    sunk_ = 0;
}

void Slump::Step(const Bones& bones) {
    constexpr float seconds = 0.5f, bow = 38, nod = 35, hang = 0.9f; // degrees; share of the way down
    enum : std::size_t { Spine = 5, UpperArm = 6, LowerArm = 8, Head = 10 };
    constexpr glm::vec3 right(1, 0, 0), down(0, -1, 0);
    if (sunk_ >= 1)
        return;
    sunk_ = std::min(1.f, sunk_ + static_cast<float>(Clock::PhysicsStep) / seconds);
    const float share = glm::smoothstep(0.f, 1.f, sunk_);
    // Worked out from the thrown pose each time, so the turns below don't add up from step to
    // step.
    Places now = thrown_;
    for (std::size_t i = 0; i < now.size(); ++i) {
        now[i].position = glm::mix(now[i].position, sat_[i].position, share);
        now[i].rotation = glm::slerp(now[i].rotation, sat_[i].rotation, share);
    }
    const auto turn = [&](std::size_t joint, std::initializer_list<std::size_t> with, glm::quat by) {
        const glm::vec3 about = now[joint].position;
        for (const std::size_t bone : with) {
            now[bone].position = about + by * (now[bone].position - about);
            now[bone].rotation = by * now[bone].rotation;
        }
    };
    const auto sink = [&](std::size_t joint, std::initializer_list<std::size_t> with) {
        const glm::vec3 way = now[joint].rotation * down, axis = glm::cross(way, down);
        // An arm held out level is 90 degrees from down: at half share it turns by 90 * 0.5 * 0.9
        // = 40.5, and at the end it stops 9 short.
        const float angle = std::atan2(glm::length(axis), glm::dot(way, down));
        turn(joint, with, glm::angleAxis(angle * share * hang, Normal(axis)));
    };
    // From the trunk outwards, as each turn carries the bones it names: the arms are measured
    // after the bow, and the head ends at 38 + 35 = 73 degrees.
    turn(Spine, {5, 6, 7, 8, 9, 10}, glm::angleAxis(glm::radians(bow) * share, right));
    turn(Head, {10}, glm::angleAxis(glm::radians(nod) * share, right));
    for (const std::size_t side : {0, 1}) {
        sink(UpperArm + side, {UpperArm + side, LowerArm + side});
        sink(LowerArm + side, {LowerArm + side});
    }
    for (std::size_t i = 0; i < bones.size(); ++i)
        if (bones[i])
            bones[i]->GetPlace().SetLocal(now[i]);
}

} // namespace physics
