#pragma once

#include "engine/models/Model.h"

#include <array>
#include <vector>

namespace animation {

using models::Placement;
using models::Turned;

/// The bones of a person, in the order of person.model. The first eleven carry colliders, feet only turn.
enum class Limb {
    Hips,
    UpperLegLeft,
    UpperLegRight,
    LowerLegLeft,
    LowerLegRight,
    Spine,
    UpperArmLeft,
    UpperArmRight,
    LowerArmLeft,
    LowerArmRight,
    Head,
    FootLeft,
    FootRight
};
inline constexpr std::size_t limbCount = 11, boneCount = 13;

constexpr std::size_t Index(Limb limb) { return static_cast<std::size_t>(limb); }

/// How a person holds itself: each bone turns against the one it hangs on.
struct Pose {
    std::array<glm::quat, boneCount> turns;
    glm::vec3 shift{0}; ///< Metres, of the whole body.

    Pose() { turns.fill({1, 0, 0, 0}); }
};

Pose Mix(const Pose& from, const Pose& to, float share);

using BonePlacements = std::array<Placement, boneCount>; ///< Of the joints.

/// Where the joints of a model are, and what hangs on what.
class Skeleton {
public:
    /// Throws models::FormatError if the model has not the bones of a person.
    explicit Skeleton(const models::Model& model);

    glm::vec3 JointOf(Limb limb) const { return joints_[Index(limb)]; }

    BonePlacements PlacementsOf(const Pose& pose) const;
    /// The pose that holds the bones so. Lengths are those of the skeleton, whatever the places say.
    Pose PoseOf(const BonePlacements& places) const;
    /// What the renderer wants: every bone, then every joint, which turns half as far as its bone.
    void FillMatrices(const Pose& pose, std::vector<glm::mat4>& matrices) const;
    bool operator==(const Skeleton&) const = default;

private:
    std::array<glm::vec3, boneCount> joints_;
    std::array<int, boneCount> parents_;
};

/// Feet of someone who lies: stretched when the toes point at the ground.
void RelaxFeet(Pose& pose, const BonePlacements& places);

/// Bends the upper body so that what it aims at lies so much higher.
void LeanUp(Pose& pose, float degrees);

} // namespace animation
