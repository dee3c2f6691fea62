#include "gameplay/actors/falls/Pull.h"

#include "engine/animation/figures/BodyParts.h"
#include "engine/physics/PhysicsWorld.h"
#include "engine/world/Clock.h"

using animation::Limb;
using physics::PhysicsWorld;

namespace {

constexpr Limb TrunkAndLegs[]{Limb::Hips,         Limb::UpperLegLeft,  Limb::UpperLegRight,
                              Limb::LowerLegLeft, Limb::LowerLegRight, Limb::Spine,
                              Limb::Head};

std::uint64_t stepOfLastSearch = 0; ///< by anybody

glm::vec3 Shortened(glm::vec3 way, float most) {
    const float length = glm::length(way);
    return length > most ? way * (most / length) : way;
}

} // namespace

bool Pull::IsDue(float now) const {
    constexpr float again = 0.8f; // seconds: he may have slid on
    return searched_ == 0 || now > searched_ + again;
}

bool Pull::LiesOnStairs(const physics::Ragdoll& doll) const {
    constexpr float steep = 0.2f; // metres up or down for each along him
    constexpr float near = 0.2f;  // metres
    return place_ && std::abs(place_->way.y) > steep && std::ranges::all_of(TrunkAndLegs, [&](Limb limb) {
               return glm::length(WayOf(doll, limb)) < near;
           });
}

bool Pull::Seek(const physics::Ragdoll& doll, float now) {
    if (IsDue(now) && LiesOnStairs(doll)) // the next place would be a few steps down, and so on
        return true;
    if (IsDue(now) && std::exchange(stepOfLastSearch, PhysicsWorld::AllSteps()) != PhysicsWorld::AllSteps()) {
        searched_ = now;
        Search(doll);
    }
    return place_ || IsDue(now);
}

void Pull::Search(const physics::Ragdoll& doll) {
    constexpr float upright = 0.1f;                 // metres from his hips to his head, seen from above
    constexpr float held = 0.6f;                    // seconds, until he passes through what is in his way
    constexpr float shares[]{1, 0.8f, 0.6f, 0.45f}; // of his length: curled up more and more
    const Transform& here = doll.GetPlace().World();
    const glm::vec3 hips = doll.MiddleOf(Limb::Hips),
                    shins = (doll.MiddleOf(Limb::LowerLegLeft) + doll.MiddleOf(Limb::LowerLegRight)) / 2.f;
    glm::vec3 way = doll.MiddleOf(Limb::Head) - hips;
    if (glm::length(glm::vec2(way.x, way.z)) < upright)
        way = here.Forward();
    place_.reset();
    const auto find = [&](float share, bool isThrough) {
        length_ = share * here.scale.y;
        patience_ = isThrough ? 0 : held;
        for (const glm::vec3 from : {hips, shins})
            if (!place_)
                place_ = FindLyingPlace({from, way}, {doll.Solid(), length_, isThrough});
    };
    for (const float share : shares)
        if (!place_)
            find(share, false);
    if (!place_)
        find(1, true);
    const glm::quat back = glm::conjugate(here.rotation);
    if (place_)
        place_ = {back * (place_->hips - here.position), back * place_->way};
}

void Pull::Draw(physics::Ragdoll& doll) {
    drawn_ += static_cast<float>(Clock::PhysicsStep);
    for (const Limb limb : TrunkAndLegs)
        if (place_)
            Draw(doll, limb);
}

void Pull::LetGo(physics::Ragdoll& doll) {
    drawn_ = 0;
    for (std::size_t i = 0; i < animation::limbCount; ++i)
        doll.SetTouching(static_cast<Limb>(i), true);
}

glm::vec3 Pull::WayOf(const physics::Ragdoll& doll, Limb limb) const {
    constexpr float apart = 0.1f; // metres that one leg may lie beside the other
    const Transform& here = doll.GetPlace().World();
    const float along =
        (animation::BodyPartOf(Index(limb)).height - animation::BodyPartOf(0).height) * length_;
    const glm::vec3 side = here.rotation * Normal(glm::cross(place_->way, glm::vec3(0, 1, 0))),
                    way = here.position + here.rotation * place_->At(along) - doll.MiddleOf(limb);
    return way - side * glm::clamp(glm::dot(way, side), -apart, apart);
}

void Pull::Draw(physics::Ragdoll& doll, Limb limb) const {
    constexpr float over = 0.1f;                // metres that he hangs below his place: first up to the edge
    constexpr float lifted = 0.05f;             // metres over the floor, when nothing bears him meanwhile
    constexpr float haste = 6;                  // shares of the way that he goes in a second,
    constexpr float fastest = 2;                // and metres
    constexpr float firm = 10;                  // shares of the missing speed that he gains in a second,
    constexpr float strongest = 18;             // and metres a second; his weight is 10
    constexpr glm::vec3 upwards(0.2f, 1, 0.2f); // shares of his way, meanwhile
    physics::Body& bone = *doll.Bone(limb);
    glm::vec3 way = WayOf(doll, limb), weight(0);
    const bool passes = Passes();
    doll.SetTouching(limb, !passes);
    if (passes) {
        way.y += lifted;
        weight = PhysicsWorld::Current().Gravity();
    } else if (way.y > over) {
        way *= upwards;
    }
    glm::vec3 change = Shortened(way * haste, fastest) - bone.Speed();
    if (way.y < 0 && !passes) // he falls as fast as he falls
        change.y = std::min(change.y, 0.f);
    bone.Push(bone.Mass() * (Shortened(change * firm, strongest) - weight));
}
