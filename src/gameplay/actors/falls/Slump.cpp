/*
 * Eases a ragdoll in half a second from the pose in which a blow left him to a slumped one, by
 * writing the places of his bones directly. Remember must have stored the sitting pose before
 * Begin stores the thrown one, as Step blends between the two and then bends waist, neck and arms
 * on top.
 */
#include "gameplay/actors/falls/Slump.h"

#include "engine/world/Clock.h"

using animation::Limb;

Slump::Places Slump::PlacesOf(const physics::Ragdoll& doll) {
    Places places;
    for (std::size_t i = 0; i < places.size(); ++i)
        if (const physics::Body* bone = doll.Bone(static_cast<Limb>(i)))
            places[i] = bone->GetPlace().Local();
    return places;
}

void Slump::Begin(const physics::Ragdoll& doll) {
    thrown_ = PlacesOf(doll);
    sunk_ = 0;
}

void Slump::Step(const physics::Ragdoll& doll) {
    constexpr float seconds = 0.5f;     // from how the blow has thrown him to his end
    constexpr float bow = 38, nod = 35; // degrees at his waist, and at his neck besides
    constexpr float hang = 0.9f;        // of his arms: 1 is straight down
    using enum Limb;
    constexpr glm::vec3 right(1, 0, 0), down(0, -1, 0);
    // Also holds before the first Begin, since sunk_ starts at 1. At the end the bones are no
    // longer written.
    if (sunk_ >= 1)
        return;
    sunk_ = std::min(1.f, sunk_ + static_cast<float>(Clock::PhysicsStep) / seconds);
    // Slow at both ends: after an eighth of a second sunk_ is 0.25, but share only about 0.16.
    const float share = glm::smoothstep(0.f, 1.f, sunk_);
    // Each step starts again from the stored pose, so the turns below grow with share instead of
    // adding up over the steps.
    Places now = thrown_;
    for (std::size_t i = 0; i < now.size(); ++i) {
        now[i].position = glm::mix(now[i].position, sat_[i].position, share);
        now[i].rotation = glm::slerp(now[i].rotation, sat_[i].rotation, share);
    }
    // Swings the listed limbs rigidly about one joint. The pivot is copied first, because the
    // joint is usually in the list itself.
    const auto turn = [&](Limb joint, std::initializer_list<Limb> with, glm::quat by) {
        const glm::vec3 about = now[Index(joint)].position;
        for (const Limb limb : with) {
            Transform& place = now[Index(limb)];
            place.position = about + by * (place.position - about);
            place.rotation = by * place.rotation;
        }
    };
    const auto sink = [&](Limb joint, std::initializer_list<Limb> with) {
        // A limb points along its own negative y. The cross product gives the axis and the sine,
        // the dot product the cosine. An arm held out level is 90 degrees off and ends turned by
        // 81, at 0.9 of the way.
        const glm::vec3 way = now[Index(joint)].rotation * down, axis = glm::cross(way, down);
        const float angle = std::atan2(glm::length(axis), glm::dot(way, down));
        turn(joint, with, glm::angleAxis(angle * share * hang, Normal(axis)));
    };
    // The head bows with the spine and then nods, so it ends 73 degrees further forward. The arms
    // come last, as sink measures them where the bow has left them.
    turn(Spine, {Spine, UpperArmLeft, UpperArmRight, LowerArmLeft, LowerArmRight, Head},
         glm::angleAxis(glm::radians(bow) * share, right));
    turn(Head, {Head}, glm::angleAxis(glm::radians(nod) * share, right));
    for (const auto& [upper, lower] :
         {std::pair(UpperArmLeft, LowerArmLeft), {UpperArmRight, LowerArmRight}}) {
        sink(upper, {upper, lower});
        // Measured afresh, after the upper arm has taken the lower one along.
        sink(lower, {lower});
    }
    for (std::size_t i = 0; i < now.size(); ++i)
        if (const physics::Body* bone = doll.Bone(static_cast<Limb>(i)))
            bone->GetPlace().SetLocal(now[i]);
}
