// How vehicles are hurt and wrecked.
#include "app/audio/AudioManager.h"
#include "app/effects/EffectManager.h"
#include "app/outlines/HighlightingCtrl.h"
#include "core/FightNews.h"
#include "core/scene/GameObjectUtil.h"
#include "engine/animation/Animator.h"
#include "engine/physics/Body.h"
#include "engine/picture/things/Drawable.h"
#include "gameplay/actors/BoneToHit.h"
#include "gameplay/actors/NpcController.h"
#include "gameplay/actors/NpcModelController.h"
#include "gameplay/actors/falls/Posture.h"
#include "gameplay/actors/vehicles/VehicleController.h"
#include "gameplay/actors/vehicles/VehicleModelController.h"
#include "gameplay/missions/MissionCtrl.h"
#include "gameplay/missions/actions/ActionBase.h"
#include "gameplay/shooting/weapons/VitalPartCtrl.h"

namespace {

constexpr std::string_view WreckSmoke = "109", CanopyBurst = "144";
constexpr float SecondsOfSmoke = 10;
constexpr float SecondsOfSlump = 0.15f; ///< of a driver, before his vehicle follows him
constexpr glm::vec4 Soot{0.2f, 0.18f, 0.17f, 1};

bool HasWheels(VehicleCategory category) {
    return category == VehicleCategory::Car || category == VehicleCategory::Train;
}

/// Or kneels, to fire out of a window. Others stand on a step or a roof.
bool Sits(const NpcController& rider) {
    // Posture is asked only about a doll with trunk and legs; anything less counts as not sitting.
    // A true result also means that Model() is there, and OnRiderFalls relies on that.
    const auto* doll = rider.Model() ? rider.Model()->Object().Get<physics::Ragdoll>() : nullptr;
    return doll && doll->HasTrunkAndLegs() && !Posture(*doll, 0).Stands();
}

/// So that a wreck still looks like one when its fire is out. Who sits in it keeps his colours.
void Char(const SceneObject& model) {
    for (picture::Drawable* drawable : model.GetAll<picture::Drawable>())
        if (!drawable->Object().GetAbove<NpcController>())
            drawable->SetColour("_Color", Soot);
}

} // namespace

void VehicleController::OnHit(float damage, glm::vec3, physics::Collider*, float, glm::vec3, HitPos,
                              HitType type) {
    // A dead vehicle takes no further hit, so OnDead does not run again when a falling driver or a
    // late bullet calls back.
    if (invincible2All || (invincible2Player && type == HitType::RPG) || type == HitType::None || !IsAlive())
        return;
    // Health stops at zero: 100 less 30 leaves 70 and a flinch, while 70 less 90 gives 0, not -20,
    // and death.
    curHp = std::max(0.f, curHp - damage);
    curHitType_ = type;
    if (IsAlive())
        Flinch();
    else
        OnDead(type);
}

void VehicleController::Flinch() {
    constexpr float seconds = 1;
    const std::string hurt = DefaultAnim(StateID::Hurt);
    // A second hit may come while the hurt animation still plays. Storing that one would make the
    // vehicle return to it and stand still for good.
    if (curAnimId_ != hurt)
        beforeHurt_ = curAnimId_;
    ChangeAnim(hurt);
    // By the time this fires the vehicle may be dead or playing something else, and then the old
    // animation must not come back.
    After(seconds, [this, hurt] {
        if (IsAlive() && curAnimId_ == hurt)
            ChangeAnim(beforeHurt_);
    });
}

void VehicleController::ShowWound(SceneObject& part) {
    constexpr float scale = 0.45f;
    constexpr bool keepsItsAngles = true;
    if (const EffectManager::Effect smoke = EffectManager::Instance()->CreateEffectCtrl(
            WreckSmoke, &part, {0.2f, -0.4f, -0.45f}, glm::vec3(0), scale, keepsItsAngles)) {
        smoke->Play();
        // Kept so that BeginDrift can put an end to this smoke together with that of the wreck.
        wounds_.push_back(smoke);
    }
    Char(part);
}

/// A wanted one burns when a wanted person would fall: while the film shows the bullet on its way it is
/// whole.
void VehicleController::OnDead(HitType type) {
    MissionCtrl* mission = MissionCtrl::Current();
    if (mission)
        mission->RegisterBehaviorAbleDie(*this);
    EngineNotifications::RaiseBehaviorAbleDie(this, type);
    EventsManager::Instance()->ThrowEvent(EventsManager::EventType::TargetDead, nullptr, &Object());
    // The loop needs its own list, since RemoveBehaviorAble changes who rides while it runs.
    // Riders of a paraglider are let go and drop; those of other kinds are hit along with the
    // vehicle.
    for (const Ref<NpcController>& rider : People()) {
        if (rider && category == VehicleCategory::Paraglider) {
            RemoveBehaviorAble(rider->Object());
            rider->OnDrop();
        } else if (rider) {
            HitRider(*rider);
        }
    }
    // The death is already reported and the riders are dealt with; only the visible wreck waits
    // for KillShow.
    if (mission && mission->CheckTargetVehicle(*this) && MissionCtrl::IsSniping())
        return Listen(EngineNotifications::KillShow, &VehicleController::OnUnControl);
    OnUnControl();
}

void VehicleController::HitRider(NpcController& rider) const {
    const NpcCollider* torso = BoneToHit(&rider, animation::Limb::Spine);
    if (!torso)
        return;
    const glm::vec3 point = torso->GetPlace().Position();
    // The damage equals all the health he has left, and the blow points from the middle of the
    // vehicle out through his torso. A rider without a torso collider is passed over.
    rider.OnHit(rider.curHp, point, torso->CurCollider(), 0, Normal(point - GetPlace().Position()),
                HitPos::Body, HitType::Vehicle);
}

void VehicleController::OnRiderFalls(NpcController& rider) {
    HandleGpsEffect();
    if (category == VehicleCategory::Paraglider)
        return EventsManager::Instance()->ThrowEvent(EventsManager::EventType::LeaveVehicle, &Object(),
                                                     &rider.Object());
    // The model is held by a Ref, as it may be gone when the delay ends.
    if (CheckDriver(rider.Object()))
        After(SecondsOfSlump, [this, body = Ref(rider.Model())] {
            // curHp is read when the delay ends, so the blow takes whatever is left by then. Its
            // type gets past invincible2Player, but invincible2All still stops it. If the vehicle
            // has died meanwhile, this does nothing and the driver is merely seated.
            OnHit(curHp, glm::vec3(0), nullptr, 0, glm::vec3(0), HitPos::Body, HitType::Npc);
            if (body)
                body->SetRagdollState(RagdollState::Seated);
        });
    else if (IsCar() && Sits(rider))
        rider.Model()->SetRagdollState(RagdollState::Seated);
}

void VehicleController::OnUnControl() {
    // Emptied before Exit, so that the action already finds itself no longer the current one.
    if (const Ref<ActionBase> action = std::exchange(curAction_, nullptr))
        action->Exit();
    if (audioSource_)
        audioSource_->Stop();
    // Leaves before BeginDrift: a paraglider vanishes in its burst and never becomes a drifting
    // wreck.
    if (category == VehicleCategory::Paraglider)
        return Burst();
    BeginDrift();
    EffectManager::Instance()->PlayEffect(WreckSmoke, &Object(), {0.5f, -0.5f, -1}, glm::vec3(0), 1,
                                          SecondsOfSmoke);
    if (entityObj_)
        Char(*entityObj_);
    if (hlCtrl_)
        hlCtrl_->Hide();
    // A helicopter gets the same treatment later, in OnCrash.
    if (category != VehicleCategory::Helicopter && vehicleModelCtrl_) // whose rotor is one until it crashes
        vehicleModelCtrl_->DestroyRigidbodys();
    AudioManager::Instance()->PlaySound3D(GameSound::YoutongBomb, GetPlace().Position());
}

void VehicleController::Burst() {
    // The burst takes its place from the first vital part. Without one nothing happens here, not
    // even the panic.
    if (!vehicleModelCtrl_ || vehicleModelCtrl_->vitalPartCtrlList.empty() ||
        !vehicleModelCtrl_->vitalPartCtrlList.front())
        return;
    const glm::vec3 place = vehicleModelCtrl_->vitalPartCtrlList.front()->GetPlace().Position();
    EffectManager::Instance()->PlayEffect(CanopyBurst, nullptr, place, glm::vec3(0), 8, 3);
    AudioManager::Instance()->PlaySound3D(GameSound::YoutongBomb, place);
    // Only hidden, not destroyed, so the vehicle keeps its place. entityObj_ needs no check,
    // because vehicleModelCtrl_ was taken from it.
    GameObjectUtil::SetMeshsVisable(*entityObj_, false);
    if (MissionCtrl* mission = MissionCtrl::Current())
        mission->CreatePanic(GetPlace().Position(), panicRadius, panicLevel);
}

void VehicleController::BeginDrift() {
    constexpr float buoyancy = 0.8f;
    for (const Ref<EffectController>& smoke : wounds_)
        if (smoke)
            smoke->SetLiveTime(SecondsOfSmoke);
    if (animator_)
        animator_->SetEnabled(false);
    if (rigidbody_) {
        // Replaces the freeze from AddEngineAndBody. Up and down gets 1 - 0.8 = 0.2, the other
        // directions and all turning stay full.
        if (category == VehicleCategory::Boat)
            rigidbody_->SetFreedom({1, 1 - buoyancy, 1}, glm::vec3(1));
        // From here on physics moves the body, which was kinematic and weightless until now.
        rigidbody_->SetGravity(true);
        rigidbody_->SetKinematic(false);
    }
    // The drift heads from the middle towards the first exit point. It is taken once, in world
    // space, so it does not swing round as the wreck turns over. Without an exit it stays zero,
    // and a car only tips.
    if (const SceneObject* exit = vehicleModelCtrl_ ? vehicleModelCtrl_->GetOffPoint(0) : nullptr)
        unCtrlMoveDir_ = Normal(exit->place.Position() - GetPlace().Position());
    isUnCtrl_ = true;
}

// Leaves curHp alone, so IsAlive still holds, and skips the soot, the sound and the end of the
// current action that OnUnControl brings.
void VehicleController::UnControl_Editor() {
    BeginDrift();
    EffectManager::Instance()->PlayEffect(WreckSmoke, &Object(), glm::vec3(0), glm::vec3(0), 1,
                                          SecondsOfSmoke);
}

void VehicleController::OnPhysicsStep() {
    if (!isUnCtrl_ || !rigidbody_)
        return;
    constexpr auto step = static_cast<float>(Clock::PhysicsStep);
    if (HasWheels(category)) {
        // At 1 metre a second for 0.6 seconds this carries the wreck about 0.6 metres.
        GetPlace().Move(unCtrlMoveDir_ * unCtrlMoveSpeed * step, Space::World);
        // A turn about the long axis rolls a car or a train onto its side; the helicopter below
        // spins about its upright axis instead. A boat gets neither and is left to gravity and
        // drag.
        rigidbody_->PushTurn(-GetPlace().Forward() * unCtrlRotateSpeed);
    } else if (category == VehicleCategory::Helicopter) {
        rigidbody_->PushTurn(-GetPlace().Up() * unCtrlRotateSpeed);
    }
    unCtrlTimer_ += step;
    // Only the pushing ends here. The body keeps its gravity and goes on falling or rolling by
    // itself.
    isUnCtrl_ = unCtrlTimer_ < unCtrlDuration;
}

void VehicleController::OnCrash() {
    // Several hull parts can strike the ground, each with its own contact; the flag lets one of
    // them through.
    if (std::exchange(isCrash_, true))
        return;
    // Now the rotor goes too, which OnUnControl had spared while the helicopter was still falling.
    if (vehicleModelCtrl_)
        vehicleModelCtrl_->DestroyRigidbodys();
    EffectManager::Instance()->PlayEffect(WreckSmoke, &Object(), {0.5f, -1.5f, -1}, glm::vec3(0), 2.5f,
                                          SecondsOfSmoke);
}
