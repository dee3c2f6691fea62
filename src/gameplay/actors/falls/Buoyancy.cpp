#include "gameplay/actors/falls/Buoyancy.h"

#include "engine/physics/ModelColliders.h"
#include "engine/physics/PhysicsWorld.h"
#include "engine/world/Clock.h"
#include "gameplay/actors/falls/Posture.h"
#include "gameplay/actors/falls/Ride.h"
#include "gameplay/actors/vehicles/VehicleController.h"

using physics::PhysicsWorld;

namespace {

/// Of one who stands in a hole in the ice, or comes up through a hatch: on three sides at least there is
/// floor. The top of a wall, over which he climbs, is none.
bool IsHole(const physics::Ragdoll& doll, glm::vec3 face) {
    constexpr float aside = 0.6f; // metres
    constexpr float even = 0.15f; // metres up or down
    const Transform& place = doll.GetPlace().World();
    return std::ranges::count_if(
               std::array{place.Forward(), -place.Forward(), place.Right(), -place.Right()},
               [&](glm::vec3 way) {
                   const glm::vec3 from = face + aside * way + glm::vec3(0, even, 0);
                   return !PhysicsWorld::Current().CastRay(from, {0, -1, 0}, 2 * even, doll.Solid()).empty();
               }) > 2;
}

bool IsWater(const physics::Hit& hit) {
    return hit.collider->Object().name == physics::ModelColliders::Water;
}

/// Or he lies on the bottom, and no more than wet.
bool IsDeep(const physics::Ragdoll& doll, const physics::Hit& face) {
    constexpr float least = 0.6f; // metres
    return std::ranges::all_of(PhysicsWorld::Current().CastRay(face.point, {0, -1, 0}, least, doll.Solid()),
                               IsWater);
}

/// Metres from the face of the water down to the middle of each limb: his back shows, and his arms hang.
constexpr std::array<float, animation::limbCount> Draughts{-0.03f, 0, 0,     0.05f, 0.05f, -0.06f,
                                                           0,      0, 0.06f, 0.06f, -0.04f};

/// Up to where it floats, gently: his legs would lift him half out of the water. `sunk` is how deep all of
/// him is, after a dive.
void Carry(physics::Body& limb, float depth, float sunk) {
    constexpr float soft = 0.12f; // metres below and above there, over which the water bears less and less
    constexpr float lift = 2.5f;  // metres a second that it gains in a second, when it is deeper,
    constexpr float ofSunk = 4, most = 6; // more for each metre, and at most
    constexpr float up = 4, down = 12;    // shares of its speed that it loses in a second,
    constexpr float aside = 2;            // whichever way it goes
    if (depth <= -soft)
        return;
    const glm::vec3 speed = limb.Speed(), thick(aside, speed.y > 0 ? up : down, aside),
                    rise(0, glm::clamp(depth / soft, 0.f, 1.f) * std::min(lift + ofSunk * sunk, most), 0);
    limb.Push(limb.Mass() * std::min(1 + depth / soft, 1.f) *
              (rise - thick * speed - PhysicsWorld::Current().Gravity()));
}

/// Out of a hole, onto its edge.
void Raise(physics::Body& limb, float depth) {
    constexpr float soft = 0.1f;         // metres above there, over which it is borne less and less
    constexpr float haste = 4;           // shares of its depth by which it rises in a second,
    constexpr float fastest = 1;         // and metres
    constexpr glm::vec3 thick{2, 10, 2}; // shares of its speed that it loses in a second
    if (depth <= -soft)
        return;
    const glm::vec3 rise(0, glm::clamp(haste * depth, 0.f, fastest), 0);
    limb.Push(limb.Mass() * std::min(1 + depth / soft, 1.f) *
              (thick * (rise - limb.Speed()) - PhysicsWorld::Current().Gravity()));
}

} // namespace

void Buoyancy::Enter(physics::Ragdoll& doll, bool sits) {
    using enum animation::Limb;
    constexpr float edge = 0.17f;  // metres of a bone above the edge of a hole
    constexpr float above = 10;    // metres over his hips: so deep does somebody dive
    constexpr float deep = 0.6f;   // metres from his soles up to a floor in which he stands,
    constexpr float crown = 0.33f; // and from his neck at most: his hair
    *this = {};
    if (!doll.HasTrunkAndLegs())
        return;
    const float foot = doll.JointOf(LowerLegLeft).y - Posture::Shin, neck = doll.JointOf(Head).y;
    const glm::vec3 sky = doll.JointOf(Hips) + glm::vec3(0, above, 0);
    const std::vector<physics::Hit> faces =
        PhysicsWorld::Current().CastRay(sky, {0, -1, 0}, sky.y - foot, doll.Solid());
    const auto isAbout = [&](const physics::Hit& hit) {
        return !sits && !Rides(doll) && !IsWater(hit) && hit.point.y > foot + deep &&
               hit.point.y < neck + crown;
    };
    bool isInHole = false;
    for (const physics::Hit& hit : faces) {
        const bool isHole = isAbout(hit) && !hit.collider->GetBody() && IsHole(doll, hit.point);
        isInHole |= isHole;
        if (!isHole && !IsWater(hit)) {
            if (hit.point.y > neck + crown) // a roof, and what is over it wets nobody
                *this = {};
            continue;
        }
        line_ = hit.point.y + edge;
        doll.PassThrough(*hit.collider);
        if (!isHole && IsDeep(doll, hit))
            Float(doll, hit);
    }
    for (const physics::Hit& hit : faces) // the frame of a hatch
        if (isInHole && hit.collider->Object().GetAbove<VehicleController>())
            doll.PassThrough(*hit.collider);
}

void Buoyancy::FallIn(physics::Ragdoll& doll) {
    constexpr float near = 1.2f; // metres from his hips down: his feet may come first
    if (IsIn() || !doll.HasTrunkAndLegs())
        return;
    const std::vector<physics::Hit> below =
        PhysicsWorld::Current().CastRay(doll.MiddleOf(animation::Limb::Hips), {0, -1, 0}, near, doll.Solid());
    if (!below.empty() && IsWater(below.front()) && IsDeep(doll, below.front()))
        Float(doll, below.front());
    else if (Rides(doll))
        ComeUp(doll);
}

/// Who goes down in a cabin comes up through its roof, and through what bears others in the water.
void Buoyancy::ComeUp(physics::Ragdoll& doll) {
    constexpr float sunk = 0.6f, deepest = 2; // metres of his hips below the water: a boat that swims is dry
    const std::vector<physics::Hit> above =
        PhysicsWorld::Current().CastRay(doll.MiddleOf(animation::Limb::Hips) + glm::vec3(0, deepest, 0),
                                        {0, -1, 0}, deepest - sunk, doll.Solid());
    const auto face = std::ranges::find_if(above, IsWater);
    if (face == above.end())
        return;
    for (const physics::Hit& hit : above)
        doll.PassThrough(*hit.collider);
    Float(doll, *face);
}

void Buoyancy::Float(physics::Ragdoll& doll, const physics::Hit& face) {
    constexpr float drawn = 0.1f; // metres that the water is drawn above what bears people
    line_ = face.point.y + drawn;
    floats_ = true;
    doll.PassThrough(*face.collider);
}

void Buoyancy::Bear(const physics::Ragdoll& doll) {
    if (!IsIn())
        return;
    constexpr float upright = 0.9f; // metres from his hips up to the water, when only his hair shows
    const float sunk = floats_ ? std::max(0.f, line_ - doll.MiddleOf(animation::Limb::Hips).y - upright) : 0;
    seconds_ += static_cast<float>(Clock::PhysicsStep);
    for (std::size_t i = 0; i < animation::limbCount; ++i) {
        const auto limb = static_cast<animation::Limb>(i);
        physics::Body* bone = doll.Bone(limb);
        if (!bone)
            continue;
        if (floats_)
            Carry(*bone, line_ + Swell(doll.MiddleOf(limb)) - Draughts[i] - doll.MiddleOf(limb).y, sunk);
        else
            Raise(*bone, line_ - bone->GetPlace().Position().y);
    }
}

/// Metres by which the water lifts him there: he rocks.
float Buoyancy::Swell(glm::vec3 place) const {
    constexpr float high = 0.03f;
    constexpr float often = 1.7f, along = 1.5f; // radians in a second, and in a metre
    return high * std::sin(often * seconds_ + along * (place.x + place.z));
}
