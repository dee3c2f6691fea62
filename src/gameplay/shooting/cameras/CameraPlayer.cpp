/*
 * Turns drags, sway and recoil into the turn of the sniper's picture. All three change
 * targetAngles, and SetTransRotation eases CurrentAngles after them, from OnFrame and again from
 * physics steps in which recoil or sway runs. The weapon gives the narrow end of zoom and
 * sensitivity, and sway and recoil are then built from the zoom range, so that order matters at
 * the start and at each change of weapon. News of the mission and of deaths ends the sway.
 */
#include "gameplay/shooting/cameras/CameraPlayer.h"

#include "app/GameManager.h"
#include "app/ModeRules.h"
#include "core/FightNews.h"
#include "core/ModeNews.h"
#include "core/ScopeView.h"
#include "core/settings/ConstsHelper.h"
#include "data/records/ArsenalRecords.h"
#include "engine/picture/Camera.h"
#include "engine/world/World.h"
#include "gameplay/missions/MissionCtrl.h"
#include "gameplay/shooting/cameras/FingerTouchController.h"
#include "gameplay/shooting/player/PlayerController.h"
#include "gameplay/shooting/weapons/WeaponController.h"
#include "rules/arsenal/WeaponData.h"

FIELDS(CameraPlayer::Range, min, max)
FIELDS_AFTER(CameraBase, CameraPlayer, overrideClipPlans, target, verticalRange, horizontalRange)

namespace {

bool HasOpenScope() {
    const WeaponController* weapon = MissionCtrl::Weapon();
    return weapon && weapon->IsOpen();
}

/// From -180 to 180 degrees, so that limits around it are one piece.
glm::vec2 Signed(glm::vec2 angles) {
    // 350 becomes -10, so a range of -20 to 20 around it needs no wrap at 360.
    return {std::remainder(angles.x, 360.f), std::remainder(angles.y, 360.f)};
}

} // namespace

void CameraPlayer::OnCreated() {
    CameraBase::OnCreated();
    Instance = this;
    Listen(EngineNotifications::MissionStateChanged, &CameraPlayer::MissionStateChangedCallback);
    Listen(EngineNotifications::PvpPlayerDie, &CameraPlayer::PvpPlayerDieCallback);
    Listen(EngineNotifications::AgentPlayerDie, &CameraPlayer::AgentPlayerDieCallback);
    Listen(EngineNotifications::WeaponChanged, &CameraPlayer::WeaponChangedCallback);
}

void CameraPlayer::OnFirstFrame() {
    CameraBase::OnFirstFrame();
    ResetFieldOfView();
    SetFovAndSensitivity();
    ResetCamTransform();
    DrawOverOthers(1);
    if (!overrideClipPlans)
        SetClippingPanels(0.1f, 2600);
    ShowOutlines();
    SetSensitivity(GameManager::Instance()->SensitivityNormal());
    Object().Add<FingerTouchController>().Init({.begin = [this] { EndBreathing(); },
                                                .move = [this](glm::vec2 way) { OnMoveCallback(way); },
                                                .scale = {},
                                                .end = [this] { StartBreathing(); }});
    // Needs minFOV and maxFOV, which SetFovAndSensitivity has set above.
    SetBreathAndRecoil();
}

/// The rig is authored in any pose. Afterwards it stands as before, and all of its turn is the camera's own.
void CameraPlayer::ResetCamTransform() {
    Place& place = GetPlace();
    const PlayerController* player = MissionCtrl::Player();
    // Here the pivot's angles are added to the camera's and the pivot is straightened; the root
    // keeps its pose, and so does the pivot its position.
    if (target && player && player->playerMode == PlayerController::PlayerMode::Move) {
        place.SetLocalAngles(place.Local().Angles() + target->place.Local().Angles());
        target->place.SetLocalRotation({1, 0, 0, 0});
    } else if (target) {
        // Read before root and pivot move, since both carry the camera along; the last step of
        // this branch puts it back into this pose.
        const Transform eye = place.World();
        if (SceneObject* root = target->Parent())
            root->place.SetLocal({{}, {1, 0, 0, 0}, root->place.Local().scale});
        target->place.SetLocalRotation({1, 0, 0, 0});
        target->place.SetPosition(eye.position);
        place.SetWorld(eye.position, eye.rotation);
    }
    CurrentAngles = targetAngles = Signed(place.Local().Angles());
    // From offsets around the first pose to absolute angles: -20 to 20 with a first pitch of 5
    // becomes -15 to 25. A second call would shift the limits again.
    verticalRange = {verticalRange.min + targetAngles.x, verticalRange.max + targetAngles.x};
    horizontalRange = {horizontalRange.min + targetAngles.y, horizontalRange.max + targetAngles.y};
}

void CameraPlayer::SetFovAndSensitivity() {
    maxFOV = ConstsHelper::FOVMax;
    maxSensitivity = ConstsHelper::SensitivityMax;
    const WeaponController* weapon = MissionCtrl::Weapon();
    // Without a weapon the narrow end keeps its former values; the wide end is already set.
    if (!weapon || !weapon->GetWeaponData())
        return;
    const WeaponData& data = *weapon->GetWeaponData();
    const ScopeView view = ScopeView::Of(data.weaponProperty.zoomLevels, data.upgradeData->scopeLevel);
    minFOV = view.fieldOfView;
    minSensitivity = view.sensitivity;
}

/// A view narrower than that of any part would otherwise lose its target to the sway.
void CameraPlayer::SetBreathAndRecoil() {
    const WeaponController* weapon = MissionCtrl::Weapon();
    if (!weapon)
        return;
    // Scales only the size of the sway, not its rhythm: a minFOV half as wide as the last entry of
    // FOVMin halves both peaks, and a wider one leaves them as they are.
    const float calm = std::min(1.f, minFOV / ConstsHelper::FOVMin.back());
    const BreathingSetting& sway = weapon->breathingSetting;
    const RecoilSetting& kick = weapon->recoilSetting;
    breathingSetting = BreathingSetting(calm * sway.xPeak, calm * sway.yPeak, sway.cycle, sway.interval);
    recoilSetting = RecoilSetting(kick.upDis, kick.upTime, kick.downDis, kick.downTime, kick.backDis,
                                  kick.backTime, maxFOV, minFOV);
}

// With 40 and 30 degrees, a zoom of 0.5 gives 35. The zoom is not clamped here, unlike in
// SetMirrorSensitivity.
void CameraPlayer::SetFoVWithBar(float zoom) { SetFieldOfView(minFOV + (1 - zoom) * (maxFOV - minFOV)); }

void CameraPlayer::SetMirrorSensitivity(float zoom) {
    const float scope = GameManager::Instance()->SensitivityScope();
    SetSensitivity(std::lerp(maxSensitivity, minSensitivity, std::clamp(zoom, 0.f, 1.f)) * scope);
}

void CameraPlayer::OnMoveCallback(glm::vec2 direction) {
    const PlayerController* player = MissionCtrl::Player();
    if (!player || !player->IsAlive() || !MissionCtrl::IsSniping() || GetWorld().clock.scale == 0)
        return;
    const glm::vec2 before = targetAngles;
    targetAngles += glm::vec2(-direction.y, direction.x) * sensitivity_;
    // Turning around limits the pitch alone; the yaw runs on past 360 without a wrap, so the
    // easing never meets a jump.
    if (ModeRules::Current().turnsAround)
        targetAngles.x = std::clamp(targetAngles.x, -90.f, 90.f);
    else
        targetAngles = {verticalRange.Clamp(targetAngles.x), horizontalRange.Clamp(targetAngles.y)};
    // Counts what is left after the limits: at a pitch of 19 with a limit of 20, a drag worth 5
    // degrees adds 1.
    turned_ += targetAngles - before;
    // The sway rests while the finger drags; its lifting calls StartBreathing.
    EndBreathing();
}

void CameraPlayer::StartBreathing() {
    const PlayerController* player = MissionCtrl::Player();
    if (player && player->IsAlive() && HasOpenScope() && MissionCtrl::IsSniping())
        breathingSetting.StartBreathing();
}

void CameraPlayer::StartRecoil() {
    if (HasOpenScope() && MissionCtrl::IsSniping())
        recoilSetting.StartRecoil(FieldOfView());
}

void CameraPlayer::OnFrame() {
    if (updateRot)
        SetTransRotation(GetWorld().clock.delta);
}

void CameraPlayer::SetTransRotation(float seconds) {
    // The cap keeps a long frame from overshooting: with a damper of 10, 0.02 s closes 0.2 of the
    // gap, while 0.2 s would give 2 and is cut to 1, which lands on the aim.
    CurrentAngles += (targetAngles - CurrentAngles) * std::min(1.f, damper * seconds);
    GetPlace().SetLocalAngles({CurrentAngles, 0});
}

void CameraPlayer::OnPhysicsStep() {
    constexpr float step = Clock::PhysicsStep;
    // Recoil goes first, as it asks for the sway to start, which can then act in this same step.
    if (recoilSetting.IsStart()) {
        recoilSetting.DoRecoil(targetAngles);
        SetTransRotation(step);
        StartBreathing();
    }
    if (breathingSetting.IsStart()) {
        breathingSetting.DoBreathing(targetAngles);
        SetTransRotation(step);
    }
    if (lock_)
        LockLogic(step);
}

void CameraPlayer::MissionStateChangedCallback(MissionState old, MissionState current) {
    using enum MissionState;
    const auto is = [&](MissionState from, MissionState to) { return old == from && current == to; };
    if (is(None, CG))
        SetShowing(false);
    else if (is(CG, Briefing) || is(Briefing, Sniping))
        SetShowing(true);
    else if (is(Sniping, Paused) || is(Sniping, Fail) || is(Sniping, Pass) || is(Sniping, KillCam))
        EndBreathing();
    // Stands outside the chain because this change has already matched there: it must both end the
    // sway and hide the camera.
    if (is(Sniping, KillCam))
        SetShowing(false);
}

void CameraPlayer::PvpPlayerDieCallback() {
    // A share of 0 from now on: the picture stays where it is, even if the aim still moves.
    damper = 0;
    EndBreathing();
    ResetFieldOfView();
}

void CameraPlayer::AgentPlayerDieCallback() {
    EndBreathing();
    ResetFieldOfView();
    SetSensitivity(GameManager::Instance()->SensitivityNormal());
}

void CameraPlayer::WeaponChangedCallback() {
    // First the new zoom range, then the sway and recoil that are computed from it.
    SetFovAndSensitivity();
    SetBreathAndRecoil();
}
