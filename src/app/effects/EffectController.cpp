/*
 * Places, times and hides one effect object. Init must come first, since the row is read later on,
 * and leaves the object inactive. SetTransform stores the placement, Play starts the clock and
 * shows it, and each frame checks for a lost parent or an elapsed time before the late step moves
 * it along.
 */
#include "app/effects/EffectController.h"

#include "core/scene/GameObjectUtil.h"
#include "data/rows/Effects.h"
#include "engine/picture/things/Particles.h"
#include "engine/world/World.h"

namespace {
constexpr std::string_view NeverPooled = "124";
}

void EffectController::Init(const EffectEntity& row) {
    row_ = &row;
    SetLayer(OwnLayer());
    if (const SceneObject* first = Object().Child(std::size_t{0}))
        particles_ = first->Get<picture::Particles>();
    Object().SetActive(false);
}

void EffectController::SetLayer(LayerType layer) { GameObjectUtil::SetLayer(Object(), NameOf(layer)); }

LayerType EffectController::OwnLayer() const { return static_cast<LayerType>(row_->layer); }

void EffectController::SetTransform(SceneObject* parent, glm::vec3 position, glm::vec3 angles, float scale,
                                    bool overRotate) {
    parent_ = parent;
    // Kept apart from the reference, which turns null when the parent is destroyed: this tells a
    // lost parent from an effect that never had one.
    follows_ = parent != nullptr;
    position_ = position;
    angles_ = angles;
    scale_ = scale;
    overRotate_ = overRotate;
    if (follows_)
        return;
    GetPlace().SetWorld(position, Transform::FromAngles(angles));
    GetPlace().SetLocalScale(glm::vec3(scale));
}

void EffectController::Follow() {
    if (!follows_ || !parent_)
        return;
    const Place& parent = parent_->place;
    // With the parent at 90 degrees and an own angle of 30 about the same axis, the result is 120,
    // or 30 when overRotate is set.
    const glm::vec3 angles = overRotate_ ? angles_ : parent.Angles() + angles_;
    GetPlace().SetWorld(parent.Position() + position_, Transform::FromAngles(angles));
    GetPlace().SetLocalScale(parent.Local().scale * scale_);
}

void EffectController::OnFrame() {
    // An effect whose parent is gone is normally just hidden for reuse; the one row named above is
    // destroyed instead.
    if (follows_ && !parent_)
        return Hide(row_->id == NeverPooled);
    timer_ += GetWorld().clock.delta;
    if (!Loop() && timer_ >= liveTime_)
        Hide();
}

/// Bones and vehicles have moved by now.
void EffectController::OnAfterFrame() { Follow(); }

void EffectController::Play() {
    timer_ = 0;
    // Placed before it becomes active, so that a reused effect does not show up where it last was.
    Follow();
    Object().SetActive(true);
    if (particles_)
        particles_->Play();
}

void EffectController::Hide(bool destroy) {
    if (destroy)
        return Object().Destroy();
    if (particles_)
        particles_->Stop();
    Object().SetActive(false);
}
