/*
 * Turns a pose, in which each bone turns against its parent, into placements in the space of the
 * model, and back. PlacementsOf walks outwards from the hips, PoseOf undoes that, and FillMatrices
 * builds on PlacementsOf to get the matrices that move vertices. Mix blends two poses, while
 * RelaxFeet and LeanUp alter one in place.
 */
#include "engine/animation/figures/Skeleton.h"

#include "engine/models/text/TextFile.h"

#include <algorithm>
#include <glm/gtc/matrix_transform.hpp>

namespace animation {

namespace {

/// The shorter way, normalised: as good as a true arc at the small angles between two frames, and four times
/// as fast.
glm::quat Between(const glm::quat& from, glm::quat to, float share) {
    // A quaternion and its negative are the same rotation; flipping one keeps the blend from going
    // the long way round.
    if (glm::dot(from, to) < 0)
        to = -to;
    return glm::normalize(from * (1 - share) + to * share);
}

glm::mat4 Around(const Placement& place, glm::vec3 joint) {
    glm::mat4 m = glm::mat4_cast(place.rotation);
    m[3] = glm::vec4(place * -joint, 1);
    return m;
}

/// How much wider a tube must be where it bends, so that it does not look pinched: as a mitre between two
/// pipes.
glm::vec3 Mitre(const glm::quat& turn) {
    const glm::vec3 axis(turn.x, turn.y, turn.z);
    // w is the cosine of half the angle: a turn of 90 degrees about x has w 0.707 and widens z by
    // 1.41. The floor of 0.66 caps the widening at about 1.52, and 1e-6 avoids dividing by zero
    // when nothing turns.
    const float more = (1 / std::max(std::abs(turn.w), 0.66f) - 1) / std::max(glm::dot(axis, axis), 1e-6f);
    return glm::vec3(1) + more * glm::vec3(axis.z * axis.z, 0, axis.x * axis.x);
}

} // namespace

Pose Mix(const Pose& from, const Pose& to, float share) {
    Pose pose;
    for (std::size_t i = 0; i < boneCount; ++i)
        pose.turns[i] = Between(from.turns[i], to.turns[i], share);
    pose.shift = glm::mix(from.shift, to.shift, share);
    return pose;
}

Skeleton::Skeleton(const models::Model& model) {
    if (model.bones.size() != boneCount)
        throw models::FormatError("a person has 13 bones, not " + std::to_string(model.bones.size()));
    for (std::size_t i = 0; i < boneCount; ++i) {
        joints_[i] = model.bones[i].joint;
        parents_[i] = model.bones[i].parent;
    }
}

BonePlacements Skeleton::PlacementsOf(const Pose& pose) const {
    BonePlacements all;
    all[0] = {joints_[0] + pose.shift, pose.turns[0]};
    // A parent needs a lower index than its child, since its finished placement is read here.
    for (std::size_t i = 1; i < boneCount; ++i) {
        const auto parent = static_cast<std::size_t>(parents_[i]);
        all[i] = all[parent] * Placement{joints_[i] - joints_[parent], pose.turns[i]};
    }
    return all;
}

Pose Skeleton::PoseOf(const BonePlacements& places) const {
    Pose pose;
    pose.shift = places[0].position - joints_[0];
    pose.turns[0] = places[0].rotation;
    for (std::size_t i = 1; i < boneCount; ++i) {
        pose.turns[i] = glm::normalize(
            glm::conjugate(places[static_cast<std::size_t>(parents_[i])].rotation) * places[i].rotation);
    }
    return pose;
}

void Skeleton::FillMatrices(const Pose& pose, std::vector<glm::mat4>& all) const {
    const BonePlacements bones = PlacementsOf(pose);
    all.resize(boneCount * 2);
    for (std::size_t i = 0; i < boneCount; ++i) {
        const Placement& parent = bones[i ? static_cast<std::size_t>(parents_[i]) : 0];
        all[i] = Around(bones[i], joints_[i]);
        const Placement middle{bones[i].position, Between(parent.rotation, bones[i].rotation, 0.5f)};
        const glm::vec3 wide = Mitre(pose.turns[i]);
        // Read from the right: the joint moves to the origin, the tube is widened there, then
        // turned and placed.
        all[boneCount + i] =
            Around(middle, glm::vec3(0)) * glm::translate(glm::scale(glm::mat4(1), wide), -joints_[i]);
    }
}

void RelaxFeet(Pose& pose, const BonePlacements& places) {
    for (const auto& [shin, foot] :
         {std::pair{Limb::LowerLegLeft, Limb::FootLeft}, {Limb::LowerLegRight, Limb::FootRight}}) {
        // 0 while the shin's z axis is level or rises, 1 when it points straight down, so the foot
        // turns by 25 to 75 degrees.
        const float toesDown = std::max(0.f, -(places[Index(shin)].rotation * glm::vec3(0, 0, 1)).y);
        pose.turns[Index(foot)] = Turned({25 + 50 * toesDown, 0, 0});
    }
}

/// All of it at the waist: shoulders that turned for themselves would pull apart what two hands hold.
void LeanUp(Pose& pose, float degrees) {
    // Hips times the new spine comes out as lean * hips * spine, so the lean is about the outer x
    // axis however the hips are turned.
    const glm::quat &hips = pose.turns[0], lean = Turned({-degrees, 0, 0});
    glm::quat& spine = pose.turns[Index(Limb::Spine)];
    spine = glm::normalize(glm::conjugate(hips) * lean * hips * spine);
}

} // namespace animation
