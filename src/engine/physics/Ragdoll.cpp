#include "engine/physics/Ragdoll.h"

#include <algorithm>

#include "engine/animation/BodyParts.h"

namespace physics {

using animation::BodyPart;
using animation::BodyPartOf;
using animation::Index;
using animation::LowestPoint;
using animation::MiddleOf;

namespace {

/// How far a bone turns against its parent, in degrees of (pitch, yaw, roll). For the left side; the right
/// one is its mirror image.
struct Range {
    glm::vec3 low, high;
    glm::vec3 rest; ///< Arms fly out and knees give way, until weight is stronger than the spring.
    float spring;
};
const Range ranges[6] = {{{-22, -25, -20}, {35, 25, 20}, {0, 6, 0}, 60},      // chest
                         {{-35, -45, -25}, {40, 45, 25}, {0, 15, 5}, 8},      // head
                         {{-140, -50, -110}, {50, 50, 15}, {-70, 0, -60}, 9}, // upper arm
                         {{-130, -4, -4}, {0, 4, 4}, {-50, 0, 0}, 3},         // lower arm
                         {{-90, -25, -40}, {20, 25, 12}, {-8, -8, -14}, 24},  // upper leg
                         {{0, -3, -3}, {115, 3, 3}, {18, 0, 0}, 12}};         // lower leg

} // namespace

Ragdoll::Ragdoll(Physics& physics, const Skeleton& skeleton, const Setup& kind)
    : physics_(physics), skeleton_(skeleton), kind_(kind) {
    for (std::size_t i = 0; i < limbCount; ++i) {
        ColliderInfo info;
        const BodyPart& part = BodyPartOf(i);
        info.shape = {part.isBox ? Shape::Kind::Box : Shape::Kind::Capsule, part.size * kind.size, {}};
        info.tag = i == Index(Limb::Head) ? "head" : "body";
        info.layer = kind.living;
        info.motion = Motion::Moved;
        info.trigger = true;
        info.mass = part.mass;
        info.family = kind.family;
        info.friction = i < Index(Limb::LowerLegLeft)
                            ? 0.8f
                            : 0.3f; // Heels slide, or people would stay sitting at walls.
        colliders_[i] = physics.Add(info);
    }
}

Ragdoll::~Ragdoll() {
    for (const ColliderId collider : colliders_)
        physics_.Remove(collider);
}

void Ragdoll::Follow(const Placement& where, const Pose& pose, float seconds) {
    if (state_ != State::Standing)
        return;
    const BonePlacements bones = skeleton_.PlacementsOf(pose);
    where_ = where;
    before_ = now_;
    seconds_ = seconds;
    for (std::size_t i = 0; i < limbCount; ++i) {
        Placement place = bones[i] * Placement{MiddleOf(i, skeleton_), {1, 0, 0, 0}};
        place.position *= kind_.size;
        now_[i] = where * place;
        physics_.Move(colliders_[i], now_[i]);
    }
}

void Ragdoll::Fall() {
    if (state_ == State::Falling)
        return;
    state_ = State::Falling;
    calm_ = 0;
    hurtled_ = false;
    for (std::size_t i = 0; i < limbCount; ++i) {
        physics_.Become(colliders_[i], Motion::Free, false, kind_.dead);
        glm::vec3 speed(0);
        if (seconds_ > 0 && glm::distance(now_[i].position, before_[i].position) < 12 * seconds_)
            speed = (now_[i].position - before_[i].position) / seconds_;
        physics_.SetSpeed(colliders_[i], speed, glm::vec3(0));
        physics_.SetDrag(colliders_[i], 0.05f, 0.3f);
    }
    for (std::size_t i = 1; i < limbCount; ++i) {
        const auto parent = static_cast<std::size_t>(skeleton_.ParentOf(i));
        const glm::vec3 joint = skeleton_.JointOf(static_cast<Limb>(i));
        const auto seenFrom = [&](std::size_t limb) {
            return Placement{
                (joint - skeleton_.JointOf(static_cast<Limb>(limb)) - MiddleOf(limb, skeleton_)) * kind_.size,
                {1, 0, 0, 0}};
        };
        Range range = ranges[i < 3 ? i - 1 : (i + 1) / 2];
        if (i > 2 && i % 2 == 0) {
            std::swap(range.low.z, range.high.z);
            range.low.z = -range.low.z, range.high.z = -range.high.z;
            range.rest *= glm::vec3(0.3f, -1, -0.7f); // Nobody falls evenly.
        }
        joints_.push_back(physics_.Join({colliders_[parent], colliders_[i], seenFrom(parent), seenFrom(i),
                                         range.low, range.high, range.rest, range.spring}));
    }
}

void Ragdoll::Push(Limb limb, glm::vec3 at, glm::vec3 impulse) {
    if (state_ == State::Resting)
        Fall();
    if (state_ == State::Falling)
        physics_.Push(colliders_[Index(limb)], at, impulse);
}

float Ragdoll::Fastest() const {
    float most = 0;
    for (const ColliderId collider : colliders_)
        most = std::max(most, physics_.SpeedOf(collider));
    return most;
}

void Ragdoll::Settle() {
    if (state_ != State::Falling)
        return;
    const float speed = Fastest();
    hurtled_ |= speed > 2.5f;
    if (!hurtled_)
        return; // Still on its feet.
    calm_ = speed < 2 ? calm_ + Physics::stepSeconds : std::max(0.f, calm_ - Physics::stepSeconds);
    if (calm_ > 0.2f) {
        for (std::size_t i = Index(Limb::UpperArmLeft); i <= Index(Limb::LowerArmRight); ++i)
            physics_.Slacken(joints_[i - 1]);
    }
    for (const ColliderId collider : colliders_) {
        physics_.SetDrag(collider, std::min(0.3f, 0.05f + calm_ * 0.3f), std::min(0.95f, 0.3f + calm_));
    }
    if (calm_ < 0.25f || speed > 0.15f + 0.15f * calm_)
        return;
    state_ = State::Resting;
    for (const int joint : joints_)
        physics_.Separate(joint);
    joints_.clear();
    for (const ColliderId collider : colliders_)
        physics_.Become(collider, Motion::Still, false, kind_.dead);
}

BonePlacements Ragdoll::Bones() const {
    BonePlacements bones;
    for (std::size_t i = 0; i < limbCount; ++i) {
        bones[i] = physics_.PlacementOf(colliders_[i]) *
                   Placement{-MiddleOf(i, skeleton_) * kind_.size, {1, 0, 0, 0}};
    }
    return bones;
}

float Ragdoll::Stretch() const {
    const BonePlacements all = Bones();
    float most = 0;
    for (std::size_t i = 1; i < limbCount; ++i) {
        const auto parent = static_cast<std::size_t>(skeleton_.ParentOf(i));
        const glm::vec3 joint =
            skeleton_.JointOf(static_cast<Limb>(i)) - skeleton_.JointOf(static_cast<Limb>(parent));
        most = std::max(most, glm::distance(all[i].position, all[parent] * (joint * kind_.size)));
    }
    return most;
}

float Ragdoll::Lowest() const { return LowestPoint(Bones(), skeleton_, kind_.size); }

Pose Ragdoll::LyingPose() const {
    BonePlacements all = Bones();
    for (Placement& bone : all)
        bone = where_.Inverse() * bone, bone.position /= kind_.size;
    Pose pose = skeleton_.PoseOf(all);
    RelaxFeet(pose, all);
    return pose;
}

} // namespace physics
