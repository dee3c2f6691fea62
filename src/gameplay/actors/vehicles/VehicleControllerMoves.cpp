// How vehicles move, and what is seen and heard of it: animations, lamps, the engine.
#include "app/audio/AudioManager.h"
#include "core/GameUtil.h"
#include "core/scene/GameObjectUtil.h"
#include "engine/animation/Animator.h"
#include "engine/animation/tweens/Tweens.h"
#include "engine/physics/Colliders.h"
#include "engine/picture/things/FirstSeen.h"
#include "gameplay/actors/held/CarriedSound.h"
#include "gameplay/actors/vehicles/VehicleController.h"
#include "gameplay/actors/vehicles/VehicleModelController.h"
#include "gameplay/actors/vehicles/VehicleTriggers.h"
#include "gameplay/missions/MissionCtrl.h"
#include "gameplay/missions/actions/ActionBase.h"
#include "gameplay/shooting/cameras/Lookout.h"

namespace {

constexpr int EngineOn = 1, EngineOff = 2; ///< of a helicopter's idle animations

bool Drives(StateID state) { return state == StateID::Walk || state == StateID::Run; }

std::string_view ParameterOf(StateID state) {
    switch (state) {
    case StateID::Idle: return "IdleAction";
    case StateID::Walk:
    case StateID::Run: return "WalkAction";
    case StateID::Attack: return "AttackAction";
    case StateID::Hurt: return "HurtAction";
    case StateID::Die: return "DieAction";
    case StateID::Special: return "SpecialAction";
    case StateID::Climb: return "ClimbAction";
    case StateID::Drop: return "DropAction";
    default: return "";
    }
}

} // namespace

void VehicleController::ChangeAnim(std::string_view animId) {
    if (animId.empty())
        return;
    curAnimId_ = animId;
    const int id = GameUtil::ToInt(animId);
    const auto state = static_cast<StateID>(id / 100);
    Animate(state, id % 100);
    const MissionCtrl* mission = MissionCtrl::Current();
    if ((Drives(state) || state == StateID::Idle) && vehicleModelCtrl_ && mission &&
        mission->CheckNightScene())
        vehicleModelCtrl_->HandleLights(Drives(state));
    UpdateEngine(state, id % 100);
    UpdateSpeed(state);
}

void VehicleController::Animate(StateID state, int variant) const {
    if (!animator_)
        return;
    animator_->Set("StateID", static_cast<float>(static_cast<int>(state)));
    animator_->Set(ParameterOf(state), static_cast<float>(variant));
    if (state == StateID::Hurt || state == StateID::Die)
        animator_->Set(state == StateID::Hurt ? "OnHurt" : "OnDie");
}

void VehicleController::UpdateSpeed(StateID state) {
    curMoveSpeed_ = Drives(state) || state == StateID::Climb || state == StateID::Drop ? moveSpeed : 0;
}

void VehicleController::UpdateEngine(StateID state, int variant) const {
    const bool isIdle = state == StateID::Idle;
    const bool hovers = GameUtil::ToInt(entityId) / 100 == static_cast<int>(VehicleCategory::Helicopter);
    if (Drives(state) || (isIdle && hovers && variant == EngineOn))
        PlayEngine();
    else if (isIdle && (!hovers || variant == EngineOff) && audioSource_)
        audioSource_->Stop();
}

void VehicleController::PlayEngine() const {
    if (!audioSource_ || !vehicleModelCtrl_ || !AudioManager::Instance()->Sound())
        return;
    const std::string& clip = CheckPlayer() ? vehicleModelCtrl_->runClip_0 : vehicleModelCtrl_->runClip_1;
    if (clip.empty() || (audioSource_->IsPlaying() && audioSource_->clip == clip))
        return;
    audioSource_->clip = clip;
    audioSource_->loop = true;
    audioSource_->volume = CarriedSound::VolumeAt(GetPlace().Position());
    audioSource_->Play();
}

void VehicleController::OnAfterFrame() {
    if (audioSource_)
        audioSource_->volume = CarriedSound::VolumeAt(GetPlace().Position());
}

std::string VehicleController::DefaultAnim(StateID state) const {
    return state == StateID::Idle ? "101" : Drives(state) ? "201" : state == StateID::Hurt ? "401" : "";
}

/// Nobody holds this wing any more: it sinks to the ground, and lies down there.
void VehicleController::ComeDown() {
    constexpr float speed = 5, farthest = 150, below = 0.6f; // metres a second; metres; of its tank
    if (const Ref<ActionBase> action = std::exchange(curAction_, nullptr))
        action->Exit();
    ChangeAnim("101");
    const Transform from = GetPlace().World();
    const glm::vec3 lifted = from.position + glm::vec3(0, 0.5f, 0),
                    way = Normal(glm::vec3(0, -2, 0) + from.Forward());
    const auto floor = picture::FirstSeen(lifted, way, farthest, Lookout::Walls);
    const bool isLevel = floor && floor->normal.y > 0.5f;
    const glm::vec3 up = isLevel ? floor->normal : glm::vec3(0, 1, 0),
                    end = (floor ? floor->point : lifted + farthest * way) - below * up;
    const glm::quat lies =
        Transform::Looking(from.Forward() - glm::dot(from.Forward(), up) * up, up).value_or(from.rotation);
    const float seconds = glm::distance(from.position, end) / speed;
    animation::Tweens::Run(
        *this, {.seconds = seconds, .ease = Ease::Linear},
        [this, from, end, lies](float share) {
            GetPlace().SetWorld(Between(from.position, end, share), Between(from.rotation, lies, share));
        },
        [this] {
            ChangeAnim("901");
            for (const Ref<physics::Collider>& part : vehicleModelCtrl_->colliders)
                part->SetEnabled(false);
        });
}

bool VehicleController::Passes(glm::vec3 point, float seconds) const {
    constexpr float aside = 0.3f, height = 2; // metres
    if (!IsAlive() || curMoveSpeed_ <= 0 || !vehicleModelCtrl_)
        return false;
    return std::ranges::any_of(vehicleModelCtrl_->atkTriggers, [&](const Ref<VehicleAttackTrigger>& ram) {
        const auto* hull = ram ? ram->Object().Get<physics::BoxCollider>() : nullptr;
        if (!hull)
            return false;
        const glm::vec3 half = hull->Size() / 2.f,
                        inside = ram->GetPlace().World().FromWorld(point) - hull->Centre();
        return std::abs(inside.x) < half.x + aside && std::abs(inside.y) < height && inside.z > -half.z &&
               inside.z < half.z + curMoveSpeed_ * seconds;
    });
}

bool VehicleController::ReachTarget(bool ignoreY, glm::vec3 target) {
    const auto reaches = ignoreY ? GameObjectUtil::ReachTargetIgnoreY : GameObjectUtil::ReachTargetIgnoreXZ;
    return reaches(GetPlace().Position(), target, keepDistance);
}

bool VehicleController::ReachTarget(glm::vec3 target) const {
    return GameObjectUtil::ReachTarget(GetPlace().Position(), target, keepDistance);
}

void VehicleController::LookAtTarget(bool smoothly, glm::vec3 target) {
    const float share = smoothly ? rotateSpeed * GetWorld().clock.delta : 1;
    if (const auto goal = Transform::Looking(GameObjectUtil::IgnoreY(target - GetPlace().Position())))
        GetPlace().SetRotation(Between(GetPlace().Rotation(), *goal, share));
}
