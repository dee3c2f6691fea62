/*
 * Turns clips into a pose, the pose into bone placements, and those into the places of child
 * objects and the matrices for drawing. While animated, Follow drives this once a frame: TakePose,
 * then the placements, then PlaceObjects. After LetGo the direction reverses, and ReadObjects
 * works out the pose from the eleven bone objects. OnCreated has to find the figure first, since
 * Follow does nothing without one. Each change of pose sets `isOld_`, and Matrices does the work
 * when it is next asked.
 */
#include "engine/animation/Body.h"

#include "engine/animation/machines/Library.h"
#include "engine/animation/machines/Playback.h"
#include "engine/models/ModelLibrary.h"
#include "engine/picture/things/ModelRenderer.h"
#include "engine/world/World.h"

#include <algorithm>

namespace animation {

FIELDS(Body, skeleton, carries, aim)

namespace {

Placement ToPlacement(const Transform& place) { return {place.position, place.rotation}; }

// These go on from the eleven bones with colliders and must keep the order of BoneNames, because
// they index `objects_`.
enum { HandLeft = 11, HandRight, FootLeft, FootRight, Weapon }; // in BoneNames

} // namespace

void Body::OnCreated() {
    const auto* renderer = Object().Get<picture::ModelRenderer>();
    // A named skeleton wins over the renderer's model; with neither, the model 'person' supplies
    // the joints.
    const bool isOwn = skeleton.empty() && renderer && !renderer->model.empty();
    models::ModelLibrary& library = models::ModelLibrary::Packed();
    figure_ =
        &Library::Packed().GetFigure(Skeleton(isOwn ? library.Get(renderer->model, renderer->settings)
                                                    : library.Get(skeleton.empty() ? "person" : skeleton)));
    // Bones that the template lacks stay null here, and Bone makes them when somebody asks.
    for (std::size_t i = 0; i < objects_.size(); ++i)
        objects_[i] = Object().Child(BoneNames[i]);
}

const Skeleton& Body::GetSkeleton() const {
    if (!figure_)
        throw std::logic_error(Describe() + " has no skeleton");
    return figure_->skeleton;
}

SceneObject* Body::Bone(std::string_view name) {
    const auto found = std::ranges::find(BoneNames, name);
    if (found == BoneNames.end())
        return nullptr;
    const auto index = static_cast<std::size_t>(found - BoneNames.begin());
    if (!objects_[index]) {
        SceneObject& bone = GetWorld().Create(std::string(name), &Object());
        bone.SetLayer(Object().Layer());
        objects_[index] = &bone;
        // Puts the new bone at its joint now, instead of leaving it at the origin until the next
        // pose.
        PlaceObjects(index);
    }
    return objects_[index].Get();
}

SceneObject* Body::BoneObject(Limb limb) const {
    const std::size_t index = Index(limb);
    // Limb and BoneNames agree for the first eleven, but in BoneNames the hands come before the
    // feet. The left foot therefore maps to 13.
    return BoneObject(index < colliderCount ? index : index - Index(Limb::FootLeft) + FootLeft);
}

void Body::Follow(const Playback& playback, float seconds) {
    // Once let go, writing the clip's pose would overwrite what others do to the bones.
    if (free_ || !figure_)
        return;
    TakePose(playback);
    // The old placements and the old stand are kept together, because Velocity compares both
    // between the same two frames.
    before_ = std::exchange(bones_, GetSkeleton().PlacementsOf(pose_));
    stood_ = std::exchange(stands_, GetPlace().World());
    seconds_ = seconds;
    PlaceObjects(0);
    isOld_ = true;
}

/// What hands hold falls with them, also when no animator runs any more.
void Body::OnAfterFrame() {
    // Starts behind the eleven, which others move; only hands, feet and weapon are placed to
    // follow them.
    if (free_ && ReadObjects())
        PlaceObjects(colliderCount);
}

void Body::TakePose(const Playback& playback) {
    const bool begins = std::exchange(seen_, playback.Beginnings()) != playback.Beginnings();
    // The pose last shown, even one half blended, is where the new clip blends from.
    if (begins)
        from_ = pose_;
    if (const Clip* clip = playback.GetClip()) {
        pose_ = figure_->PoseOf(*clip, playback.Time());
        if (const float share = playback.Share(); share < 1)
            pose_ = Mix(from_, pose_, share);
        if (aim != 0)
            LeanUp(pose_, aim);
        if (glance != 0) {
            glm::quat& head = pose_.turns[Index(Limb::Head)];
            // Multiplied from the left, so the glance comes on top of the clip's own turn of the
            // head.
            head = Turned({0, glance, 0}) * head;
        }
        // Hands are filled when a clip begins, so a change of `carries` shows with the next clip.
        if (begins)
            HoldFor(*clip);
    }
}

void Body::Strike(std::string_view pose) {
    // 'people/Sit' looks for Sit among the clips of people. Without a slash, npos + 1 wraps to 0
    // and the whole text serves as both names.
    const std::size_t slash = pose.find('/');
    const Clip* clip =
        Library::Packed().GetClips(std::string(pose.substr(0, slash))).Find(pose.substr(slash + 1));
    if (!clip)
        throw std::invalid_argument("there is no clip '" + std::string(pose) + "'");
    if (!figure_)
        return; // its model is broken, and has said so
    pose_ = figure_->PoseOf(*clip, 0);
    bones_ = GetSkeleton().PlacementsOf(pose_);
    HoldFor(*clip);
    PlaceObjects(0);
    isOld_ = true;
}

void Body::HoldFor(const Clip& clip) {
    Hold(!carries.empty() && clip.LeavesRightHand() ? HeldThing{carries, "", Grip::Hanging} : clip.held);
}

/// Shows what the clip puts into the hands, or nothing.
void Body::Hold(const HeldThing& thing) {
    const bool isNew = thing.model != held_.model || thing.settings != held_.settings;
    // Stored before the early return because the grip may change while the model stays, and before
    // Bone, which may place a new weapon by this grip.
    held_ = thing;
    if (!isNew)
        return;
    SceneObject* weapon = Bone("weapon");
    SceneObject* shown = weapon->Child("Held");
    if (!shown) {
        shown = &GetWorld().Create("Held", weapon);
        shown->SetLayer(Object().Layer());
        shown->Add<picture::ModelRenderer>();
    }
    // The object is hidden and kept for the next thing. It exists only once something has been
    // held.
    shown->SetActive(!thing.model.empty());
    if (!thing.model.empty())
        shown->Get<picture::ModelRenderer>()->SetModel(thing.model, thing.settings);
}

SceneObject* Body::Held() const {
    const SceneObject* weapon = objects_[Weapon].Get();
    return weapon && !held_.model.empty() ? weapon->Child("Held") : nullptr;
}

Placement Body::PlacementOf(std::size_t index) const {
    const auto hand = [this](Limb arm) {
        // Hands have no placement of their own in `bones_`: they lie `elbowToGrip` down the lower
        // arm and turn with it.
        return bones_[Index(arm)] * Placement{{0, -elbowToGrip, 0}, {1, 0, 0, 0}};
    };
    switch (index) {
    case HandLeft: return hand(Limb::LowerArmLeft);
    case HandRight: return hand(Limb::LowerArmRight);
    case FootLeft: return bones_[Index(Limb::FootLeft)];
    case FootRight: return bones_[Index(Limb::FootRight)];
    case Weapon: return PlaceHeld(bones_, held_.grip);
    default: return bones_[index];
    }
}

void Body::PlaceObjects(std::size_t first) {
    for (std::size_t i = first; i < objects_.size(); ++i) {
        if (SceneObject* object = objects_[i].Get()) {
            const Placement place = PlacementOf(i);
            // Placements carry no scale, so the object's own is kept.
            object->place.SetLocal({place.position, place.rotation, object->place.Local().scale});
        }
    }
}

bool Body::ReadObjects() {
    // Begins as a copy, so a bone without an object keeps its last placement.
    BonePlacements read = bones_;
    for (std::size_t i = 0; i < colliderCount; ++i) {
        if (const SceneObject* object = objects_[i].Get())
            read[i] = ToPlacement(object->place.Local());
    }
    // An exact comparison is enough: it asks whether anybody wrote to the objects since they were
    // last placed or read.
    const bool isSame = std::ranges::equal(read, bones_, [](const Placement& a, const Placement& b) {
        return a.position == b.position && a.rotation == b.rotation;
    });
    if (isSame)
        return false;
    pose_ = GetSkeleton().PoseOf(read);
    RelaxFeet(pose_, read);
    // The eleven stay exactly as read, although the pose may not reproduce them in full. Only the
    // placements behind them are taken from the pose.
    bones_ = read;
    const BonePlacements all = GetSkeleton().PlacementsOf(pose_);
    std::copy(all.begin() + colliderCount, all.end(), bones_.begin() + colliderCount);
    return isOld_ = true;
}

void Body::LetGo() { free_ = true; }

glm::vec3 Body::Velocity(std::size_t index) const {
    if (seconds_ <= 0 || index >= colliderCount)
        return glm::vec3(0);
    // Both ends are in the world, so the walking of the whole body counts as well as the swing of
    // the bone. With 0.02 seconds between frames, a way of 0.24 metres or more gives 0.
    const glm::vec3 way = stands_.ToWorld(bones_[index].position) - stood_.ToWorld(before_[index].position);
    constexpr float fastest = 12; ///< beyond, somebody was put there
    return glm::length(way) < fastest * seconds_ ? way / seconds_ : glm::vec3(0);
}

glm::vec3 Body::Drift() const {
    const Transform& place = GetPlace().World();
    return free_ ? place.rotation * (place.scale * pose_.shift) : glm::vec3(0);
}

const std::vector<glm::mat4>& Body::Matrices() {
    if (!figure_)
        return matrices_ = std::vector(boneCount, glm::mat4(1));
    // Objects may have moved since OnAfterFrame, so they are read again before drawing.
    if (free_)
        ReadObjects();
    if (std::exchange(isOld_, false))
        GetSkeleton().FillMatrices(pose_, matrices_);
    return matrices_;
}

} // namespace animation
