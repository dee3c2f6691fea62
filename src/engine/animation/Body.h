#pragma once

#include "engine/animation/figures/Figure.h"
#include "engine/picture/things/Bones.h"
#include "engine/world/SceneObject.h"

namespace animation {

class Animator;
class Playback;

/// A person's body: it holds the pose that the Animator beside it wants, for the `picture::ModelRenderer`s on
/// this object and below. Its bones are children of this object, side by side at their joints, in the order
/// of BoneNames; the template says which there are and what they carry, and code gets any other one by its
/// name.
class Body : public picture::Bones {
public:
    /// Eleven with colliders in a fixed order, then hands and feet, then `weapon`: the place of what is held,
    /// whose z axis points ahead.
    static constexpr std::array<std::string_view, 16> BoneNames{
        "hips",         "upperLegLeft",  "upperLegRight", "lowerLegLeft",  "lowerLegRight", "spine",
        "upperArmLeft", "upperArmRight", "lowerArmLeft",  "lowerArmRight", "head",          "handLeft",
        "handRight",    "footLeft",      "footRight",     "weapon"};
    static constexpr std::size_t colliderCount = 11;

    std::string skeleton; ///< the model whose joints count; empty: that of the renderer beside it
    std::string carries;  ///< a model in the right hand while a clip has no other use for it
    float aim = 0;        ///< degrees that the upper body leans up (above 0) or down, to aim or look
    float glance = 0;     ///< degrees that the head turns to the right, whatever the clip has it do

    void OnCreated() override;
    void OnAfterFrame() override;
    const FieldList& Fields() const override;
    const std::vector<glm::mat4>& Matrices() override;
    void Strike(std::string_view pose) override;
    glm::vec3 Drift() const override;

    /// A bone by its name, made on first use; null for unknown names.
    SceneObject* Bone(std::string_view name);
    /// By its place in BoneNames. Null when there is none yet.
    SceneObject* BoneObject(std::size_t index) const { return objects_[index].Get(); }
    SceneObject* BoneObject(Limb limb) const;
    /// Of a bone with a collider, by the animation: metres a second in the world.
    glm::vec3 Velocity(std::size_t index) const;

    SceneObject* Held() const; ///< what the clip has put into the hands; null: nothing

    /// From now on others move the bone objects, and the body takes its pose from the eleven.
    void LetGo();

    const Pose& CurrentPose() const { return pose_; }
    const Skeleton& GetSkeleton() const; ///< throws when its model could not be read

private:
    friend class Animator;
    void Follow(const Playback& playback, float seconds);
    void TakePose(const Playback& playback);
    void HoldFor(const Clip& clip);
    void Hold(const HeldThing& thing);
    Placement PlacementOf(std::size_t index) const;
    void PlaceObjects(std::size_t first);
    bool ReadObjects(); ///< whether any has moved

    Figure* figure_ = nullptr;
    Pose pose_, from_;       ///< now; when the clip began
    std::uint32_t seen_ = 0; ///< the clip that `from_` belongs to
    bool free_ = false;
    HeldThing held_;
    std::array<Ref<SceneObject>, BoneNames.size()> objects_;
    BonePlacements bones_{}, before_{};
    Transform stands_, stood_; ///< its object, now and in the frame before
    float seconds_ = 0;        ///< between the two
    std::vector<glm::mat4> matrices_;
    bool isOld_ = true; ///< the matrices are those of an earlier pose
};

} // namespace animation
