/*
 * Turns clips into series of poses and reads a pose for any moment from them. PoseBuilder makes
 * one pose: it turns the trunk, lowers the hips until the standing feet can be reached, bends the
 * legs, turns the feet, leads the hands and finally lifts the body out of the ground. Each step
 * reads what the earlier ones left in `pose_`, so their order matters. Figure keeps the finished
 * series for each clip and mixes two neighbouring poses on request.
 */
#include "engine/animation/figures/Figure.h"

#include "engine/animation/figures/BodyParts.h"

#include <algorithm>
#include <cmath>

#include <glm/gtc/constants.hpp>

namespace animation {

namespace {

constexpr float posesPerSecond = 30;
constexpr float middleShoulder = 0.2f;                   ///< metres from the middle to the joint of an arm
constexpr float heelOfFoot = -0.06f, ballOfFoot = 0.12f; ///< Where a foot rolls, forwards from the ankle.

struct Foot {
    glm::vec3 ankle;
    glm::quat turn;
};

/// Toes up, it stands on its heel, toes down on its ball.
Foot Plant(glm::vec4 key, float ankleHeight, float yaw) {
    const glm::quat turn = Turned({key.w, yaw, 0});
    // The point the foot rolls on gets only the yaw, while the ankle turns around it with the
    // pitch too, so that point stays put. Without pitch the two cancel out and the ankle stands
    // straight above the key.
    const glm::vec3 pivot(0, 0, key.w > 0 ? ballOfFoot : heelOfFoot);
    return {glm::vec3(key) + Turned({0, yaw, 0}) * pivot + turn * (glm::vec3(0, ankleHeight, 0) - pivot),
            turn};
}

/// A limb of two parts and where it hangs.
struct Reach {
    Limb upper, lower;
    float upperLength, lowerLength;
    float bulge; ///< 1: the middle joint points forwards, as knees do; -1: backwards.
};

// Solves the triangle of upper part, lower part and the way to the target; `pole` tells to which
// side the middle joint moves out. Target and start must differ, and the pole must not lie along
// the way, or there is no direction to normalize.
void BendLimb(Pose& pose, const Placement& hung, glm::vec3 start, const Reach& limb, glm::vec3 target,
              glm::vec3 pole) {
    const float a = limb.upperLength, b = limb.lowerLength;
    const glm::vec3 way = target - start;
    // A target too far away gets a nearly straight limb pointing at it, one too near a tightly
    // folded limb. Both keep the triangle from collapsing.
    const float distance = std::clamp(glm::length(way), std::abs(a - b) + 0.02f, (a + b) * 0.9995f);
    const glm::vec3 along = glm::normalize(way), out = glm::normalize(pole - along * glm::dot(pole, along));
    // The law of cosines, for the angle at the start. With both parts and the distance at 0.4 it
    // gives 0.5, so the upper part leaves the straight way by 60 degrees.
    const float cosine = (a * a + distance * distance - b * b) / (2 * a * distance);
    const glm::vec3 middle =
        start + a * (along * cosine + out * std::sqrt(std::max(0.f, 1 - cosine * cosine)));
    // Both axes point back towards the body, because a limb hangs along its negative y axis.
    const glm::vec3 upperAxis = glm::normalize(start - middle),
                    lowerAxis = glm::normalize(middle - start - along * distance);
    // Both parts share this x axis, so the middle joint works as a hinge. The sign of `bulge`
    // decides whether the front or the back of the limb faces outwards.
    const glm::vec3 side = glm::normalize(glm::cross(along, -out * limb.bulge));
    const glm::quat upper = glm::quat_cast(glm::mat3(side, upperAxis, glm::cross(side, upperAxis)));
    const glm::quat lower = glm::quat_cast(glm::mat3(side, lowerAxis, glm::cross(side, lowerAxis)));
    // The turns so far are those in the body's space, but a pose stores each relative to what the
    // limb hangs on.
    pose.turns[Index(limb.upper)] = glm::conjugate(hung.rotation) * upper;
    pose.turns[Index(limb.lower)] = glm::conjugate(upper) * lower;
}

struct Leg {
    Limb upper, lower, foot;
    Channel knee;
    glm::vec4 key; ///< Place of the foot and its pitch.
    Foot planted;
};

/// Builds the pose of one moment, from the hips outwards.
class PoseBuilder {
public:
    PoseBuilder(const Clip& clip, const Skeleton& skeleton, float at)
        : clip_(clip), skeleton_(skeleton), at_(at) {}

    Pose Build() {
        TurnTrunk();
        LowerHipsToTheFeet();
        // Read only now, since lowering the hips changes the shift it is made of.
        pelvis_ = Pelvis();
        for (const Leg& leg : legs_)
            BendLimb(pose_, pelvis_, HipOf(leg), {leg.upper, leg.lower, thigh_, shin_, 1}, leg.planted.ankle,
                     pelvis_.rotation * Get(leg.knee));
        // Needs the bent legs, as the feet are turned relative to the shins. The trunk keeps its
        // turns from here on, so the chest can be taken from it for both arms.
        const BonePlacements places = skeleton_.PlacementsOf(pose_);
        // 1 while the pelvis is roughly upright, 0 when it lies. Its up axis with a height of 0.4
        // gives 0.6; from about 0.53 it is fully upright, up to 0.2 not at all.
        const float upright = std::clamp((pelvis_.rotation * glm::vec3(0, 1, 0)).y * 3 - 0.6f, 0.f, 1.f);
        TurnFeet(places, upright);
        chest_ = places[Index(Limb::Spine)];
        LeadHand(Limb::UpperArmLeft, Limb::LowerArmLeft, Channel::HandLeft, Channel::ElbowLeft);
        LeadHand(Limb::UpperArmRight, Limb::LowerArmRight, Channel::HandRight, Channel::ElbowRight);
        // Who lies or kneels does so on the ground, not in it. A shin that leans may dip in a little.
        pose_.shift.y +=
            std::max(0.f, -LowestPoint(skeleton_.PlacementsOf(pose_), skeleton_) - 0.03f * upright);
        return pose_;
    }

private:
    glm::vec3 Get(Channel channel) const { return glm::vec3(clip_.At(channel, at_)); }
    float Length(Limb from, Limb to) const {
        return glm::distance(skeleton_.JointOf(from), skeleton_.JointOf(to));
    }
    Placement Pelvis() const { return {skeleton_.JointOf(Limb::Hips) + pose_.shift, pose_.turns[0]}; }
    glm::vec3 HipOf(const Leg& leg) const {
        return Pelvis() * (skeleton_.JointOf(leg.upper) - skeleton_.JointOf(Limb::Hips));
    }

    void TurnTrunk() {
        // A whole number of breaths brings the sine back to its start, so that a loop closes. The
        // head turns against the chest.
        const float breath = std::sin(at_ * clip_.breaths * glm::two_pi<float>());
        pose_.shift = Get(Channel::Hips);
        pose_.turns[Index(Limb::Hips)] = Turned(Get(Channel::Pelvis));
        pose_.turns[Index(Limb::Spine)] = Turned(Get(Channel::Chest) - glm::vec3(1.6f * breath, 0, 0));
        pose_.turns[Index(Limb::Head)] = Turned(Get(Channel::Head) + glm::vec3(1.2f * breath, 0, 0));
    }

    /// So far that the feet on the ground stay there.
    void LowerHipsToTheFeet() {
        // Standing feet point 13 degrees outwards, those with a stride straight ahead.
        const float ankle = skeleton_.JointOf(Limb::FootLeft).y, toesOut = clip_.stride > 0 ? 0.f : 13.f;
        // HipOf reads the shift, so the second leg already starts from hips the first one has
        // lowered.
        for (Leg& leg : legs_) {
            leg.planted = Plant(leg.key, ankle, leg.foot == Limb::FootLeft ? -toesOut : toesOut);
            const glm::vec3 way = leg.planted.ankle - HipOf(leg);
            // The leg stays a little short of straight. With 0.8 for `longest` and the foot 0.48
            // aside, it reaches 0.64 down; an ankle 0.70 below the hip joint lowers the hips by
            // 0.06.
            const float longest = (thigh_ + shin_) * 0.995f, aside = glm::length(glm::vec2(way.x, way.z));
            // Raised feet do not pull the hips down. A foot further aside than the leg is long is
            // left out, as the root would be negative.
            if (leg.key.y < 0.02f && aside < longest)
                pose_.shift.y -= std::max(0.f, -way.y - std::sqrt(longest * longest - aside * aside));
        }
    }

    /// Flat on the ground while upright, loose when lying.
    void TurnFeet(const BonePlacements& places, float upright) {
        // Relaxed in a copy, so that both versions of a foot are there to blend.
        Pose lying = pose_;
        RelaxFeet(lying, places);
        for (const Leg& leg : legs_) {
            const glm::quat standing = glm::conjugate(places[Index(leg.lower)].rotation) * leg.planted.turn;
            pose_.turns[Index(leg.foot)] = glm::slerp(lying.turns[Index(leg.foot)], standing, upright);
        }
    }

    /// Keys are written for shoulders of middle width: beside a wider body a hand hangs further out, in front
    /// of it further ahead.
    glm::vec3 BesideTheBody(glm::vec3 hand) const {
        // Negative for narrow shoulders, which draws the hands in instead.
        const float wider = std::abs(skeleton_.JointOf(Limb::UpperArmLeft).x) - middleShoulder;
        // Rises from 0 at 0.12 m beside the middle to 1 at 0.24 m. With shoulders 0.05 wider, a
        // hand at 0.18 moves 0.025 outwards, and as much ahead if it is at least 0.15 in front and
        // not above 1.35.
        const float aside = std::clamp((std::abs(hand.x) - 0.12f) / 0.12f, 0.f, 1.f);
        const float ahead =
            std::clamp(hand.z / 0.15f, 0.f, 1.f) * std::clamp((1.45f - hand.y) / 0.1f, 0.f, 1.f);
        return hand + glm::vec3(std::copysign(wider * aside, hand.x), 0, wider * ahead * (1 - aside));
    }

    void LeadHand(Limb upper, Limb lower, Channel hand, Channel elbow) {
        // Hand keys are places beside a standing body. Moving them with the chest lets the hands
        // follow when the trunk bends.
        const auto carried = [&](glm::vec3 point) {
            return chest_ * (point - skeleton_.JointOf(Limb::Spine));
        };
        // The left arm's length serves both sides. The lower part ends at the grip, so it is the
        // grip that reaches the key.
        const Reach arm{upper, lower, Length(Limb::UpperArmLeft, Limb::LowerArmLeft), elbowToGrip, -1};
        BendLimb(pose_, chest_, carried(skeleton_.JointOf(upper)), arm, carried(BesideTheBody(Get(hand))),
                 chest_.rotation * Get(elbow));
    }

    const Clip& clip_;
    const Skeleton& skeleton_;
    float at_; ///< Share of the clip.
    // These initializers use the skeleton, the clip and the share, so they must stay declared
    // below them.
    float thigh_ = Length(Limb::UpperLegLeft, Limb::LowerLegLeft),
          shin_ = Length(Limb::LowerLegLeft, Limb::FootLeft);
    Leg legs_[2] = {{Limb::UpperLegLeft,
                     Limb::LowerLegLeft,
                     Limb::FootLeft,
                     Channel::KneeLeft,
                     clip_.FootAt(true, at_),
                     {}},
                    {Limb::UpperLegRight,
                     Limb::LowerLegRight,
                     Limb::FootRight,
                     Channel::KneeRight,
                     clip_.FootAt(false, at_),
                     {}}};
    Pose pose_;
    Placement pelvis_, chest_;
};

} // namespace

const std::vector<Pose>& Figure::PosesOf(const Clip& clip) {
    // Kept by the clip's address: a clip must stay where it is, and changing it later does not
    // change its poses.
    std::vector<Pose>& poses = poses_[&clip];
    if (!poses.empty())
        return poses;
    // A loop leaves out the pose at share 1, which is its first one again: one second gives 30
    // poses looping and 31 otherwise. At least two keep the division below from meeting zero.
    const int count =
        std::max(2, static_cast<int>(std::round(clip.length * posesPerSecond)) + (clip.loops ? 0 : 1));
    for (int i = 0; i < count; ++i) {
        const float share = static_cast<float>(i) / static_cast<float>(clip.loops ? count : count - 1);
        poses.push_back(PoseBuilder(clip, skeleton, share).Build());
    }
    return poses;
}

Pose Figure::PoseOf(const Clip& clip, float seconds) {
    const std::vector<Pose>& poses = PosesOf(clip);
    const auto count = static_cast<float>(poses.size());
    // In a loop of one second with 30 poses, 1.05 seconds is place 31.5, wrapped to 1.5: halfway
    // between poses 1 and 2. Times before the start count as 0.
    const float place = clip.loops ? std::fmod(std::max(0.f, seconds) / clip.length * count, count)
                                   : std::clamp(seconds / clip.length, 0.f, 1.f) * (count - 1);
    // Guards against rounding up to the count. The successor of the last pose is the first, which
    // closes a loop; at the end of other clips the share is 0, so it adds nothing.
    const auto first = std::min(static_cast<std::size_t>(place), poses.size() - 1);
    return Mix(poses[first], poses[(first + 1) % poses.size()], place - std::floor(place));
}

} // namespace animation
