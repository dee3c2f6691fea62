#include "engine/animation/figures/BodyParts.h"
#include "engine/physics/BulletWorld.h"
#include "engine/physics/Ragdoll.h"
#include "engine/world/Clock.h"

namespace physics {

namespace {

glm::vec3 Shortened(glm::vec3 way, float most) {
    const float length = glm::length(way);
    return length > most ? way * (most / length) : way;
}

} // namespace

glm::vec3 Ragdoll::MiddleOf(std::size_t bone) const {
    const Lump* lump = bones_[bone]->Moving();
    return lump && lump->rigid ? From(lump->rigid->getWorldTransform().getOrigin())
                               : bones_[bone]->GetPlace().Position();
}

bool Ragdoll::IsOver(glm::vec3 point, float height) const {
    return std::abs(point.y - waterline_) < height ||
           !PhysicsWorld::Current().CastRay(point, {0, -1, 0}, height, Solid()).empty();
}

/// On a bench, or on the ground.
bool Ragdoll::Sits() const {
    constexpr float thigh = 0.25f, resting = 0.3f; // metres
    if (!HasTrunk() || Lies())
        return false;
    const auto at = [&](std::size_t bone) { return bones_[bone]->GetPlace().Position(); };
    return (at(3).y + at(4).y) / 2 > at(0).y - thigh && IsOver(at(0), resting);
}

/// At full length, with all of him on a floor.
bool Ragdoll::Lies() const {
    constexpr float thick = 0.27f, thin = 0.23f;   // metres from his middle and his shins to the floor
    constexpr float raised = 0.15f;                // metres of a shin over its knee
    constexpr float straight = 1.2f, bent = 0.25f; // metres from shins to head; of the hips over or below
    const glm::vec3 hips = MiddleOf(0), head = MiddleOf(10), shins[]{MiddleOf(3), MiddleOf(4)},
                    legs = (shins[0] + shins[1]) / 2.f;
    return glm::distance(head, legs) > straight * Object().place.World().scale.y &&
           std::abs(head.y + legs.y - 2 * hips.y) < bent && IsOver(hips, thick) && IsOver(head, thick) &&
           IsOver(shins[0], thin) && IsOver(shins[1], thin) &&
           shins[0].y - bones_[3]->GetPlace().Position().y < raised &&
           shins[1].y - bones_[4]->GetPlace().Position().y < raised;
}

/// A limb that was pressed into the ground is held there by its face and thrown out by what is below, which
/// would make him kick and crawl: it touches nothing until it is out.
void Ragdoll::Surface() {
    constexpr float soon = 0.7f, stirring = 0.5f; // seconds; metres a second
    constexpr float above = 0.3f, level = 0.7f;   // metres; of a normal that looks up
    constexpr float haste = 2, firm = 10;         // metres a second; shares a second
    const bool stirs = lasted_ > soon && Fastest() > stirring;
    for (std::size_t bone = 1; bone < bones_.size(); ++bone) {
        if (!bones_[bone] || (!stirs && !sunk_[bone]))
            continue;
        const glm::vec3 joint = bones_[bone]->GetPlace().Position(), middle = MiddleOf(bone);
        const bool isSunk =
            std::ranges::any_of(std::array{middle, 2.f * middle - joint}, [&](glm::vec3 point) {
                const std::vector<Hit> floor = PhysicsWorld::Current().CastRay(point + glm::vec3(0, above, 0),
                                                                               {0, -1, 0}, above, Solid());
                return !floor.empty() && floor.front().normal.y > level && !IsOver(point, above);
            });
        if (isSunk)
            bones_[bone]->Push(bones_[bone]->Mass() *
                               ((glm::vec3(0, haste, 0) - bones_[bone]->Speed()) * firm -
                                PhysicsWorld::Current().Gravity()));
        if (isSunk || sunk_[bone])
            SetHeld(bone, !isSunk);
        sunk_[bone] = isSunk;
    }
}

/// Past what stands about him, or below it. Curled up where there is no room for more.
/// One person in a step: an explosion would be felt.
void Ragdoll::FindPlace() {
    constexpr float upright = 0.1f; // metres from his hips to his head, seen from above
    if (std::exchange(PhysicsWorld::Current().bullet_->isPlaceSought, true))
        return;
    const Transform& here = Object().place.World();
    const glm::quat back = glm::conjugate(here.rotation);
    glm::vec3 way = MiddleOf(10) - MiddleOf(0);
    if (glm::length(glm::vec2(way.x, way.z)) < upright)
        way = Object().place.Forward();
    const glm::vec3 hips = MiddleOf(0), shins = (MiddleOf(3) + MiddleOf(4)) / 2.f;
    const float size = here.scale.y;
    const auto find = [&](float share, bool isThrough) {
        length_ = share * size;
        patience_ = isThrough ? 0 : 0.6f;
        for (const glm::vec3 from : {hips, shins})
            if (!place_)
                place_ = FindLyingPlace({from, way}, {Solid(), length_, isThrough});
    };
    searched_ = lasted_;
    place_.reset();
    for (const float share : {1.f, 0.8f, 0.6f, 0.45f})
        if (!place_)
            find(share, false);
    if (!place_)
        find(1, true);
    if (place_)
        *place_ = {back * (place_->hips - here.position), back * place_->way};
}

/// Whoever comes to sit, kneel, lean or hang is drawn to where he can lie, and the ground gives him no hold
/// meanwhile. Not before he has fallen as people do.
void Ragdoll::LieDown() {
    constexpr float end = 2.5f, again = 0.8f, longest = 1.5f; // seconds
    constexpr float near = 1;                                 // metres from his hips to what he has fallen on
    const bool wasDrawn = drawn_ > 0;
    const bool isInTime = lasted_ < end || (wasDrawn && drawn_ < longest);
    bool isDrawn = HasTrunk() && lasted_ > FallsFreely && isInTime && IsOver(MiddleOf(0), near) && !Lies();
    const auto seeks = [&] { return searched_ == 0 || lasted_ > searched_ + again; };
    if (isDrawn && seeks())
        FindPlace();
    isDrawn = isDrawn && (place_ || seeks()); // who waits for his turn doesn't come to rest
    drawn_ = isDrawn ? drawn_ + static_cast<float>(Clock::PhysicsStep) : 0;
    for (const std::size_t bone : {0, 1, 2, 3, 4, 5, 10}) {
        if (isDrawn && place_)
            Draw(bone);
        else if (wasDrawn)
            SetHeld(bone, true);
    }
}

/// Through what is in the way, when that has held him for long.
void Ragdoll::Draw(std::size_t bone) {
    constexpr float over = 0.1f, apart = 0.1f, lifted = 0.05f;         // metres
    constexpr float haste = 6, fastest = 2, firm = 10, strongest = 18; // shares, metres and seconds
    constexpr glm::vec3 upwards(0.2f, 1, 0.2f);
    const Transform& here = Object().place.World(); // which may ride on
    const float along = (animation::BodyPartOf(bone).height - animation::BodyPartOf(0).height) * length_;
    const glm::vec3 side = here.rotation * Normal(glm::cross(place_->way, glm::vec3(0, 1, 0)));
    glm::vec3 way = here.position + here.rotation * place_->At(along) - MiddleOf(bone), weight(0);
    way -= side * glm::clamp(glm::dot(way, side), -apart, apart); // one leg beside the other
    const bool passes = drawn_ > patience_;
    SetHeld(bone, !passes);
    if (passes) {
        way.y += lifted;
        weight = PhysicsWorld::Current().Gravity();
    } else if (way.y > over) { // first up to the edge that he hangs over
        way *= upwards;
    }
    glm::vec3 change = Shortened(way * haste, fastest) - bones_[bone]->Speed();
    if (way.y < 0 && !passes) // he falls as fast as he falls
        change.y = std::min(change.y, 0.f);
    bones_[bone]->Push(bones_[bone]->Mass() * (Shortened(change * firm, strongest) - weight));
}

void Ragdoll::SetHeld(std::size_t bone, bool isHeld) {
    constexpr int passes = btCollisionObject::CF_NO_CONTACT_RESPONSE;
    const Lump* lump = bones_[bone] ? bones_[bone]->Moving() : nullptr;
    if (!lump || !lump->rigid)
        return;
    const int flags = lump->rigid->getCollisionFlags();
    lump->rigid->setCollisionFlags(isHeld ? flags & ~passes : flags | passes);
}

} // namespace physics
