/*
 * Drives the player's car: its speed, steering, jumps, nitro, health and looks. While the race
 * runs, and after a win, each physics step moves the car by Speed or along the curve of a jump,
 * and writes the place directly; the physics body adds only blows and gravity until the car is
 * wrecked. Each frame refills energy, blinks a hurt car and records the distance. State says
 * whether the car is on the road, in the air or dead, while runningMode says separately whether it
 * is in a burst. Init must come before driving, because it sizes the seats for clinging figures
 * and remembers the usual mass.
 */
#include "gameplay/racing/RacingCarCtrl.h"

#include "app/audio/AudioManager.h"
#include "core/FightNews.h"
#include "core/ModeNews.h"
#include "core/scene/GameObjectUtil.h"
#include "engine/animation/Animator.h"
#include "engine/physics/Body.h"
#include "engine/picture/things/ModelRenderer.h"
#include "engine/sound/Source.h"
#include "engine/world/World.h"
#include "gameplay/racing/CameraRacing.h"
#include "gameplay/racing/RacingCtrl.h"
#include "gameplay/racing/RacingPlayerCtrl.h"
#include "gameplay/racing/road/RacingObstacleSpringboard.h"
#include "gameplay/racing/road/RacingZombieCtrl.h"
#include "rules/racing/RacingCarMgr.h"

FIELDS(RacingCarCtrl, MaxSpeed, MinSpeed, MaxSpeedBurst, HorizontalSpeed, Acceleration, AccelerationBurst,
       DecelerationBurst, DecelerationRotate, MaxRotateAngle, RotateCuver, animator, BurstFireShowParticals,
       BurstFireHideParticals, AttachPoints, playerContainer, teammateContainer, energyRecoveryInterval,
       maxEnergy, energyKillZombie, hurtDuration, hurtEffectInterval, shakeDownOffset_x, shakeDownOffset_y,
       shakeDownOffset_z, shakeDown_Duration)

namespace {

constexpr float stepSeconds = static_cast<float>(Clock::PhysicsStep);
constexpr float roadSide = 10, jumpSide = 12; ///< how far from the middle of the road the car gets
constexpr float highestOnRoad = 0.05f;
constexpr float jumpHeight = 5;   ///< metres, for 1 on the curve of a jump
constexpr float straightens = 2;  ///< share of the way in which the wheel comes back in a second
constexpr float wheelTurns = 3;   ///< the same towards the side
constexpr float wreckDrag = 0.8f; ///< share of its speed that a wreck loses in a second
constexpr float blowFades = 4;    ///< share of what a blow has left in the body, in a second

} // namespace

void RacingCarCtrl::OnCreated() {
    body_ = Object().Get<physics::Body>();
    // Two sources, so that the nitro can fall silent while the engine goes on.
    for (Ref<sound::Source>* source : {&audioSourceNormal_, &audioSourceBurst_}) {
        *source = &Object().Add<sound::Source>();
        (*source)->isFlat = true;
    }
    Listen(EngineNotifications::MissionStateChanged, &RacingCarCtrl::MissionStateChangedCallback);
}

void RacingCarCtrl::Init(const RacingCarEntity& row) {
    carEntity = &row;
    GetPlace().SetPosition({0, 0, GetPlace().Position().z});
    // One empty seat for each point; GetAttachPoint takes the length of this list for the number
    // of seats.
    attachZombiesPool.assign(AttachPoints.size(), nullptr);
    const RacingCarMgr& cars = *RacingCarMgr::Instance();
    maxHp = curHp = cars.GetMaxHp(row.id);
    BurstDuration = cars.GetCarNowNit(row.id);
    if (body_) {
        body_->SetFreedom(glm::vec3(1), glm::vec3(0)); // the wheel turns it
        // Kept now, because a burst replaces the mass and ChangeRunningMode needs the old one
        // back.
        massDefault_ = body_->Mass();
    }
    // Both sets start dark. ChangeRunningMode lights one of them, and only when the mode really
    // changes.
    for (const auto* list : {&BurstFireShowParticals, &BurstFireHideParticals})
        for (const Ref<SceneObject>& flame : *list)
            flame->SetActive(false);
    AddRiders();
    GameObjectUtil::SetLayer(Object(), "Layer_Player");
}

// Each rider is optional. Without a driver playerCtrl_ stays null, which is why it is tested
// before each use. The teammate rides only in a race that has an end.
void RacingCarCtrl::AddRiders() {
    Templates& templates = GetWorld().templates;
    if (const SceneObject* driver = templates.Find("Prefabs/Player/Skin/Player_Racing");
        driver && playerContainer)
        playerCtrl_ = GameObjectUtil::Clone(*driver, playerContainer.Get()).Get<RacingPlayerCtrl>();
    const bool isStage = RacingCtrl::Instance && !RacingCtrl::Instance->infinite;
    if (const SceneObject* mate = templates.Find("Prefabs/Player/Skin/Teammate_Racing");
        mate && isStage && teammateContainer)
        GameObjectUtil::Clone(*mate, teammateContainer.Get());
}

void RacingCarCtrl::MissionStateChangedCallback(MissionState old, MissionState current) {
    AudioManager& audio = *AudioManager::Instance();
    for (const Ref<sound::Source>& source : {audioSourceNormal_, audioSourceBurst_}) {
        // Only the step from driving to the pause and the step back hold and resume the sounds; a
        // win or a loss stops them for good.
        if (old == MissionState::Sniping && current == MissionState::Paused)
            source->Pause();
        else if (old == MissionState::Paused && current == MissionState::Sniping)
            source->Resume();
        else if (current == MissionState::Fail || current == MissionState::Pass)
            audio.StopSound(source);
    }
    if (current != MissionState::Pass)
        return;
    // OnFrame does nothing once the race is over, so StepHurt could no longer bring the meshes
    // back.
    ShowMeshes(true); // it may have been blinking
    ChangeRunningMode(RunningMode::Normal);
    // Apart from the mode, since going back to normal doesn't touch the camera.
    if (const Ref<CameraRacing> camera = CameraRacing::Instance)
        camera->ChangeRadialBlurState(false);
}

// --- What the player does

void RacingCarCtrl::ChangeState(CarState state) {
    // The exchange stores the new state and yields the old one, so a repeated call neither
    // restarts the engine sound nor sets the layer again.
    if (std::exchange(State, state) == state)
        return;
    if (state == CarState::Jumping)
        GameObjectUtil::SetLayer(Object(), "Layer_PlayerJump");
    if (state != CarState::Running)
        return;
    AudioManager::Instance()->PlaySound(audioSourceNormal_, GameSound::CarNormal, true, 1);
    if (animator) {
        animator->Set("StateID", 2);
        animator->Set("WalkAction", 2);
    }
    GameObjectUtil::SetLayer(Object(), "Layer_Player");
}

void RacingCarCtrl::ChangeDir(Dir dir) {
    using enum RacingPlayerCtrl::State;
    // The direction is stored even without a driver; only the driver's pose depends on one, and it
    // changes just when the direction does.
    if (std::exchange(curDir, dir) != dir && playerCtrl_)
        playerCtrl_->ChangeState(dir == Dir::Left ? TrunLeft : dir == Dir::Right ? TurnRight : DriveNormal);
}

void RacingCarCtrl::Turn(Dir dir) {
    if (State != CarState::Running)
        return;
    ChangeDir(dir);
    // Goes a share of the remaining way, so the wheel turns fast at first and then ever slower. A
    // frame of 0.1 s covers 0.3 of it; the cap keeps a frame longer than a third of a second from
    // overshooting.
    offset_ =
        glm::mix(offset_, dir == Dir::Left ? -1.f : 1.f, std::min(1.f, wheelTurns * GetWorld().clock.delta));
}

// The test for equality works because AddEnergy never lets the energy pass maxEnergy. The mode
// stays Burst while the car slows down afterwards, so a new burst has to wait for that too.
bool RacingCarCtrl::CheckBurstReady() const {
    return RacingCtrl::IsDriving() && curHp > 0 && runningMode == RunningMode::Normal &&
           curEnergy == maxEnergy;
}

// Doesn't ask whether a burst is allowed; that is what CheckBurstReady is for. Flames, mass and
// the driver's pose follow the mode both ways, while the lines after the return belong to the
// start of a burst alone.
void RacingCarCtrl::ChangeRunningMode(RunningMode mode) {
    if (std::exchange(runningMode, mode) == mode)
        return;
    const bool burns = mode == RunningMode::Burst;
    constexpr float burstMass = 100000;
    if (body_)
        body_->SetMass(burns ? burstMass : massDefault_);
    for (const Ref<SceneObject>& flame : BurstFireShowParticals)
        flame->SetActive(burns);
    for (const Ref<SceneObject>& smoke : BurstFireHideParticals)
        smoke->SetActive(!burns);
    if (playerCtrl_)
        playerCtrl_->ChangeState(burns ? RacingPlayerCtrl::State::DriveBurst
                                       : RacingPlayerCtrl::State::DriveNormal);
    AudioManager& audio = *AudioManager::Instance();
    if (!burns)
        return audio.StopSound(audioSourceBurst_, true, 0.8f);
    audio.PlaySound(audioSourceBurst_, GameSound::CarBurst, false, 1, true, 1.5f);
    ShakeDownZombies();
    burstTimer_ = 0;
    keepBurst_ = true;
    if (const Ref<CameraRacing> camera = CameraRacing::Instance) {
        camera->ChangeRadialBlurState(true);
        camera->UpdateCameraTrans(true);
    }
}

// --- How it moves

void RacingCarCtrl::OnPhysicsStep() {
    const RacingCtrl* race = RacingCtrl::Instance.Get();
    const MissionState state = race ? race->CurMissionState() : MissionState::None;
    // A win still moves the car, so that it rolls on behind the gate. A waiting car stands still,
    // and a dead one is left to its body.
    if (state != MissionState::Sniping && state != MissionState::Pass)
        return;
    if (State == CarState::Running)
        StepRunning(stepSeconds);
    else if (State == CarState::Jumping)
        StepJumping(stepSeconds);
}

void RacingCarCtrl::StepRunning(float seconds) {
    const bool isWon = RacingCtrl::Instance->isTriggerEnd;
    // First, because it sets Speed.x, which the new place below depends on.
    StepWheel(seconds);
    // A won race takes precedence over the nitro and brings the car down to MinSpeed, not to a
    // halt. Otherwise the car gains speed only while it goes straight or is slower than MinSpeed.
    // What a jump left above MaxSpeed is cut off at once.
    if (isWon)
        Speed.z = std::max(MinSpeed, Speed.z - DecelerationRotate * seconds);
    else if (runningMode == RunningMode::Burst)
        StepBurst(seconds);
    else if (Speed.z >= MaxSpeed)
        Speed.z = MaxSpeed;
    else if (curDir == Dir::Forward || Speed.z < MinSpeed)
        Speed.z += Acceleration * seconds;

    glm::vec3 place = GetPlace().Position() + Speed * seconds;
    place.x = std::clamp(place.x, -roadSide, roadSide);
    // Lifts of up to 5 cm are left to gravity; anything higher is put back on the road.
    if (place.y > highestOnRoad || isWon) // it rolls on after the gate, also where the road ends
        place.y = 0;
    GetPlace().SetPosition(place);
    if (!body_)
        return;
    body_->SetGravity(true);
    // Lets sideways and lengthwise blows die away but keeps the fall. A step of 0.02 s, for
    // instance, leaves 0.92 of them.
    const float left = std::max(0.f, 1 - blowFades * seconds);
    body_->SetSpeed(body_->Speed() * glm::vec3(left, 1, left));
}

void RacingCarCtrl::StepBurst(float seconds) {
    // The second half of a burst: the nitro is spent, but the mode lasts until the speed is back
    // at MaxSpeed. With the defaults that takes 0.3 s, from 90 to 60 at 100 a second.
    if (!keepBurst_) {
        Speed.z -= DecelerationBurst * seconds;
        if (Speed.z > MaxSpeed)
            return;
        Speed.z = MaxSpeed;
        return ChangeRunningMode(RunningMode::Normal);
    }
    Speed.z = std::min(MaxSpeedBurst, Speed.z + AccelerationBurst * seconds);
    burstTimer_ += seconds;
    // The energy runs down with the time: of 3 s, 1.5 s leave half, so 50 of 100. A duration of
    // zero ends the burst in its first step.
    const float left = BurstDuration > 0 ? 1 - burstTimer_ / BurstDuration : 0;
    curEnergy = std::max(0, static_cast<int>(static_cast<float>(maxEnergy) * left));
    keepBurst_ = left > 0;
    if (!keepBurst_) {
        // Blur and view go back as soon as the nitro is spent, before the car has slowed down.
        if (const Ref<CameraRacing> camera = CameraRacing::Instance) {
            camera->ChangeRadialBlurState(false);
            camera->UpdateCameraTrans(false);
        }
    }
    EngineNotifications::RaiseRacingCarEnergyShow(curEnergy);
}

void RacingCarCtrl::StepWheel(float seconds) {
    if (curDir == Dir::Forward)
        offset_ = glm::mix(offset_, 0.f, straightens * seconds);
    else if (runningMode == RunningMode::Normal && Speed.z > MinSpeed)
        Speed.z = std::max(MinSpeed, Speed.z - DecelerationRotate * seconds);
    // One value from the curve drives both the drift and the look: 0.5 gives 8 metres a second
    // sideways and 7.5 degrees with the defaults.
    const float turn = RotateCuver.At(offset_);
    Speed.x = turn * HorizontalSpeed;
    GetPlace().SetLocalAngles({0, turn * MaxRotateAngle, 0});
}

void RacingCarCtrl::Jump(const RacingObstacleSpringboard& board) {
    AudioManager::Instance()->PlaySound(GameSound::TiaoTai);
    // Does nothing if the car is in the air already; the timers below are reset all the same.
    ChangeState(CarState::Jumping);
    isLanding_ = false;
    jumpTime_ = 0;
    jumpCurve_ = board.JumpCuver;
    riseCurve_ = board.RiseCuver;
    jumpAngle_ = board.JumpAngle;
    // A negative index becomes a huge one here and, like any other past the last key, makes the
    // landing fall on the end of the curve.
    const auto landing = static_cast<std::size_t>(board.LandingIndex);
    landingTime_ = landing < jumpCurve_.keys.size() ? jumpCurve_.keys[landing].time : jumpCurve_.Length();
    // Lifts a slow car to the speed of a burst without starting one; a faster car keeps its own.
    Speed.z = std::max(Speed.z, MaxSpeedBurst);
}

void RacingCarCtrl::StepJumping(float seconds) {
    if (runningMode == RunningMode::Burst) {
        // A burst that still burns goes on in the air. One that was only slowing down ends here,
        // without braking the jump.
        if (keepBurst_)
            StepBurst(seconds);
        else
            ChangeRunningMode(RunningMode::Normal);
    }
    // Taken before the time moves on, so the curve is played to its end. With a length of 1 and
    // steps of 0.25, the fifth step is the one that is over, and StepRunning takes the next.
    const bool isOver = jumpTime_ >= jumpCurve_.Length();
    jumpTime_ += seconds;
    if (isOver)
        ChangeState(CarState::Running);
    // The exchange lets the car land once in each jump. As the landing time lies at the end at the
    // latest for keys in order, no finished jump goes without it.
    if (jumpTime_ > landingTime_ && !std::exchange(isLanding_, true))
        Land();
    // Nobody steers in the air; the wheel straightens by itself.
    ChangeDir(Dir::Forward);
    StepWheel(seconds);
    // After StepWheel, which sets the pitch to zero.
    if (jumpTime_ < riseCurve_.Length()) {
        const glm::vec3 angles = GetPlace().Local().Angles();
        GetPlace().SetLocalAngles({riseCurve_.At(jumpTime_) * jumpAngle_, angles.y, angles.z});
    }
    if (Speed.z < MaxSpeed)
        Speed.z += Acceleration * seconds;
    const glm::vec3 place = GetPlace().Position() + Speed * seconds;
    // The height comes from the curve alone, so 0.6 on it means 3 metres. The car may get 2 metres
    // further to the side than on the road; StepRunning pulls it back.
    GetPlace().SetPosition(
        {std::clamp(place.x, -jumpSide, jumpSide), jumpCurve_.At(jumpTime_) * jumpHeight, place.z});
    if (body_) {
        // Gravity would work against the curve, so it returns only with the last step, and a blow
        // taken earlier is wiped out.
        body_->SetGravity(isOver);
        body_->SetSpeed(glm::vec3(0));
    }
}

void RacingCarCtrl::Land() {
    AudioManager::Instance()->PlaySound(GameSound::CarLand);
    Shake(ShakeLevel::LEVEL_2);
    ShakeDownZombies();
}

void RacingCarCtrl::IncreaseMaxSpeed(float value, float limit) {
    // Takes the lowest of three: 75 + 10 with a limit of 80 gives 80, and MaxSpeedBurst is never
    // passed.
    MaxSpeed = std::min(MaxSpeed + value, std::min(limit, MaxSpeedBurst));
}

// --- How it fares

void RacingCarCtrl::OnFrame() {
    if (!RacingCtrl::IsDriving())
        return;
    const float seconds = GetWorld().clock.delta;
    StepEnergy(seconds);
    if (State != CarState::Dead && inHurtState_)
        StepHurt(seconds);
    RacingCtrl& race = *RacingCtrl::Instance;
    // Whole metres, and only ever more, so a setback costs nothing.
    race.maxDis = std::max(race.maxDis, static_cast<int>(GetPlace().Position().z));
}

void RacingCarCtrl::StepEnergy(float seconds) {
    if (runningMode != RunningMode::Normal || curEnergy >= maxEnergy)
        return;
    energyTimer_ += seconds;
    if (energyTimer_ < energyRecoveryInterval)
        return;
    // Starts from zero without carrying the rest over, so a long frame brings one point at most.
    energyTimer_ = 0;
    AddEnergy(1);
}

void RacingCarCtrl::AddEnergy(int amount) {
    // Also holds the ends: 98 + 5 becomes 100.
    curEnergy = std::clamp(curEnergy + amount, 0, maxEnergy);
    EngineNotifications::RaiseRacingCarEnergyShow(curEnergy);
}

/// Blinks.
void RacingCarCtrl::StepHurt(float seconds) {
    hurtTimer_ += seconds;
    hurtEffectTimer_ += seconds;
    // The end is tested before the next blink, so that the car is left visible.
    if (hurtTimer_ >= hurtDuration) {
        inHurtState_ = false;
        hurtTimer_ = hurtEffectTimer_ = 0;
        ShowMeshes(true);
    } else if (hurtEffectTimer_ >= hurtEffectInterval) {
        hurtEffectTimer_ = 0;
        blinkedOut_ = !blinkedOut_;
        ShowMeshes(!blinkedOut_);
    }
}

/// Of the car and those who ride in it, not of those who cling to it.
void RacingCarCtrl::ShowMeshes(bool visible) const {
    for (auto* part : Object().GetAll<picture::ModelRenderer>())
        if (!part->Object().GetAbove<RacingZombieCtrl>())
            part->SetEnabled(visible);
}

void RacingCarCtrl::OnHurt(float amount, HurtType type) {
    if (State == CarState::Dead || !RacingCtrl::IsDriving())
        return;
    // The first harmful obstacle starts the blinking, and until it ends further obstacles do
    // nothing. Harm from figures passes through and starts no blinking.
    if (type == HurtType::Obstacle && amount > 0 && std::exchange(inHurtState_, true))
        return;
    if (runningMode == RunningMode::Burst)
        return;
    curHp -= amount;
    if (curHp <= 0)
        Die();
    EngineNotifications::RaiseRacingCarHpShow(static_cast<int>(curHp), false);
}

void RacingCarCtrl::Die() {
    State = CarState::Dead;
    ShowMeshes(true);
    ShakeDownZombies();
    if (body_) { // it slides on by itself until it stands, and falls if it was in the air
        body_->SetGravity(true);
        body_->SetFreedom(glm::vec3(1), glm::vec3(1));
        body_->SetDrag(wreckDrag, wreckDrag);
        // Until now the car was moved by setting its place, so the body knows nothing of its speed
        // and would stop dead.
        body_->SetSpeed(Speed);
    }
    RacingCtrl::Instance->SetCurMissionState(MissionState::Fail);
}

// Undoes what Die did to the body: no turning, no drag, no speed. The energy stays as it was. From
// Dead the change to Running takes effect, so engine sound and layer are set again, and the next
// step on the road brings the car down from 0.5 to 0.
void RacingCarCtrl::OnRevival() {
    constexpr float besideTheMiddle = 5, aboveTheRoad = 0.5f;
    curHp = maxHp;
    Speed = {};
    inHurtState_ = false;
    GetPlace().SetPosition({besideTheMiddle, aboveTheRoad, GetPlace().Position().z});
    GetPlace().SetAngles({});
    if (body_) {
        body_->SetFreedom(glm::vec3(1), glm::vec3(0));
        body_->SetDrag(0, 0);
        body_->SetSpeed(glm::vec3(0));
    }
    ChangeState(CarState::Running);
    EngineNotifications::RaiseRacingCarHpShow(static_cast<int>(curHp), true);
}
