/*
 * Follows a felled ragdoll from one physics step to the next while something that moves may be
 * carrying him. A ray down from his hips finds the nearest hit with a body and the nearest without
 * one. Their distances, with the answer of the last step, decide whether he passes through scenery
 * or leaves his vehicle.
 */
#include "gameplay/actors/falls/Ride.h"

#include "engine/physics/PhysicsWorld.h"
#include "gameplay/actors/NpcController.h"
#include "gameplay/actors/vehicles/VehicleController.h"

namespace {

bool Moves(const physics::Hit& thing) { return thing.collider->GetBody(); }

void StayBehind(const physics::Ragdoll& doll) {
    const auto* person = doll.Object().GetAbove<NpcController>();
    VehicleController* vehicle = person ? person->CurVehicle() : nullptr;
    if (vehicle && !vehicle->CheckDriver(person->Object()))
        vehicle->RemoveBehaviorAble(person->Object());
}

} // namespace

bool Rides(const physics::Ragdoll& doll) { return doll.Object().GetAbove<physics::Body>(); }

void Ride::Step(physics::Ragdoll& doll) {
    constexpr float aboard = 1.3f;                       // metres from his hips down to a deck,
    constexpr float high = 0.25f;                        // and from that to the ground: skis are none
    constexpr float landed = 0.4f;                       // metres from his hips to the ground
    // The exchange lets this run just once after a ride, as the return below skips the usual
    // update.
    if (!Rides(doll) && std::exchange(isAboard_, false)) // he was set down
        doll.PassThroughScenery(false);
    if (!Rides(doll) || !doll.Bone(animation::Limb::Hips))
        return;
    const std::vector<physics::Hit> below = physics::PhysicsWorld::Current().CastRay(
        doll.MiddleOf(animation::Limb::Hips), {0, -1, 0}, aboard, doll.Solid());
    const auto deck = std::ranges::find_if(below, Moves), ground = std::ranges::find_if_not(below, Moves);
    // Getting aboard needs a gap: with the deck at 0.5 m, ground at 0.8 counts and ground at 0.7
    // does not. Once aboard, a deck within reach is enough, so low ground passing beneath cannot
    // flip the answer.
    isAboard_ = deck != below.end() &&
                (isAboard_ || ground == below.end() || ground->distance > deck->distance + high);
    doll.PassThroughScenery(isAboard_);
    if (!isAboard_ && ground != below.end() && ground->distance < landed)
        StayBehind(doll);
}
