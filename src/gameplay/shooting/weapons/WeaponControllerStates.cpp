// How the weapon moves from one state and pose to the next.
#include "gameplay/shooting/weapons/WeaponController.h"

#include "app/GameManager.h"
#include "core/FightNews.h"
#include "engine/world/World.h"
#include "gameplay/missions/MissionCtrl.h"
#include "gameplay/shooting/cameras/CameraPlayer.h"
#include "gameplay/shooting/cameras/CameraWeapon.h"
#include "gameplay/shooting/player/PlayerController.h"

#include <utility>

namespace {
constexpr double ScopeEdge = 0.05; ///< zoom
}

void WeaponController::ChangeState(State state) {
    if (state == state_)
        return;
    state_ = state;
    switch (state) {
    case State::Idle: return EnterIdle();
    case State::Reload: return EnterLowered(isReload_);
    case State::LS: return EnterLowered(isLS_);
    case State::Open:
        isOpen_ = true;
        if (const auto callback = std::exchange(openCallback, {}))
            callback();
        break;
    case State::Down: isOpen_ = false; break;
    default: break;
    }
    TellAnimators("state", static_cast<float>(state_));
}

void WeaponController::EnterIdle() {
    if (isLS_)
        return ChangeState(State::LS);
    if (isReload_)
        return ChangeState(State::Reload);
    isLaidDown_ = false;
    if (const auto callback = std::exchange(idleCallback, {}))
        callback();
    TellAnimators("state", static_cast<float>(state_));
}

/// Hands work the bolt and the magazine only with the scope down; then this state comes again.
void WeaponController::EnterLowered(bool& wish) {
    wish = true;
    isLaidDown_ = isLaidDown_ || isOpen_;
    if (isOpen_)
        PutDown();
    else
        TellAnimators("state", static_cast<float>(state_));
}

bool WeaponController::IsAtRest() const { return state_ == State::Idle || state_ == State::Open; }

bool WeaponController::IsReady() const {
    return IsAtRest() && gate_.isAtkable && isOpen_ == (curValue_ > ScopeEdge);
}

void WeaponController::DoReload() {
    kept_ = {};
    if (curBulletNum_ >= CurClipSize())
        return;
    if (IsAtRest() && !gate_.IsShooting())
        ChangeState(State::Reload);
    else
        Keep(State::Reload);
}

/// The second press of a double click is no second shot: the bolt would be through long after it. And who has
/// looked through the scope until the hands began their work doesn't mean to fire from the hip after it.
void WeaponController::Keep(State order) {
    const bool isDoubleClick = lsGun && gate_.IsShooting(), staysDown = isLaidDown_ && curValue_ < ScopeEdge;
    if (order == State::Fire && (isDoubleClick || staysDown))
        return;
    kept_ = {order, GetWorld().clock.now, playerCtrl_->playerCameraCtrl()->Turned()};
}

/// It must not come as a surprise: neither late, nor at something else than what one aimed at. Who follows a
/// walking man while the bolt is worked turns by less.
bool WeaponController::IsKeptShotMeant() const {
    constexpr double longest = 0.8; // nobody waits for his shot through all work at the bolt or the magazine
    constexpr float farthest = 2;   // degrees
    return GetWorld().clock.now - kept_.since < longest &&
           glm::distance(playerCtrl_->playerCameraCtrl()->Turned(), kept_.turned) < farthest;
}

/// The magazine before the scope, which it would lower again, and the trigger after it.
void WeaponController::Obey() {
    if (kept_.what == State::Reload)
        DoReload();
    if (IsAtRest())
        FollowZoom();
    if (kept_.what == State::Fire && !IsKeptShotMeant())
        kept_ = {};
    if (IsReady() && kept_.what == State::Fire) {
        kept_ = {};
        DoShoot(std::exchange(shootCallback, {}));
    }
}

void WeaponController::DoLS() { ChangeState(State::LS); }

void WeaponController::OnAnimStart(int state) {
    if (state == static_cast<int>(State::Reload) || state == static_cast<int>(State::LS_2))
        OnReload();
}

void WeaponController::OnAnimEnd(int state) {
    switch (static_cast<State>(state)) {
    case State::Fire:
        ChangeState(isOpen_ ? State::Open : State::Idle);
        EngineNotifications::RaiseShootCompleted();
        break;
    case State::Lift:
        if (state_ == State::Lift)
            ChangeState(State::Open);
        break;
    case State::Down:
        if (state_ == State::Down)
            ChangeState(isReload_ ? State::Reload : State::Idle);
        break;
    case State::Reload:
        SetAnimSpeed(1);
        isReload_ = false;
        ChangeState(State::Idle);
        FillClip();
        EngineNotifications::RaiseReloadCompleted();
        if (lsGun)
            EngineNotifications::RaiseGunBtnEnable(true);
        break;
    case State::LS:
        isLS_ = false;
        ChangeState(State::Idle);
        EngineNotifications::RaiseGunBtnEnable(true);
        break;
    default: break;
    }
}

// --- Poses

void WeaponController::BindPoses() {
    idleTrans.AddEvent([this] { ChangeState(State::Lift); },
                       [this] {
                           if (!IsFire()) // else its end chooses the state
                               ChangeState(State::Idle);
                       });
    liftTrans.AddEvent(
        [this] {
            ChangeState(State::Down);
            SetCrossMode(AimMode::Normal);
        },
        [this] {
            ChangeState(State::Open);
            SetCrossMode(AimMode::Scope);
        });
}

void WeaponController::Ready2Idle() { StartAim(readyTrans, idleTrans); }

void WeaponController::Idle2Move() {
    idleTrans.loopTime = moveTrans.endTime;
    StartAim(idleTrans, moveTrans);
}

void WeaponController::LiftUp() {
    TellAnimators("idle_frame", 1);
    StartAim(idleTrans, liftTrans);
}

void WeaponController::PutDown() {
    TellAnimators("idle_frame", 0);
    StartAim(liftTrans, idleTrans);
}

void WeaponController::SetCross(float zoom) {
    curValue_ = zoom;
    if (kept_.what == State::Fire)
        kept_ = {};
    FollowZoom();
}

/// Nobody who has fallen looks through it again.
void WeaponController::FollowZoom() {
    if (isReload_ || isLS_)
        return;
    const bool mayLook = !gate_.IsShooting() && (!playerCtrl_ || playerCtrl_->IsAlive());
    if (curValue_ > ScopeEdge && (state_ == State::Idle || state_ == State::Down) && mayLook)
        LiftUp();
    else if (curValue_ < ScopeEdge && (state_ == State::Lift || state_ == State::Open))
        PutDown();
}

void WeaponController::SetSight(float zoom) {
    SetCross(zoom);
    if (CameraPlayer* view = playerCtrl_->playerCameraCtrl(); view && mode_ == AimMode::Scope) {
        view->SetFoVWithBar(zoom);
        view->SetMirrorSensitivity(zoom);
    }
}

/// Begins at the share of the way that the weapon has already gone.
void WeaponController::StartAim(const TransInfo& start, const TransInfo& end) {
    const Transform& here = GetPlace().Local();
    const float gone = glm::distance(here.position, start.pos) / glm::distance(end.pos, start.pos);
    aim_ = {.start = start, .end = end, .curProcess = start.GetCurveXbyY(gone)};
    const Transform there = aim_.At(aim_.curProcess);
    aim_.offPos = here.position - there.position;
    aim_.offRot = here.rotation * glm::conjugate(there.rotation);
    aim_.startTime = GetWorld().clock.now;
    aim_.isAim = true;
    if (const auto action = aim_.start.startAct)
        action();
}

Transform WeaponController::Aim::At(float time) const {
    const float share = start.GetCurveValue(time);
    return {Between(start.pos, end.pos, share), Transform::FromAngles(Between(start.rot, end.rot, share))};
}

void WeaponController::UpdateTrans() {
    constexpr float ontoTheWay = 0.15f; ///< seconds, when it did not begin there
    const TransInfo& pose = aim_.start;
    const auto passed = static_cast<float>(GetWorld().clock.now - aim_.startTime);
    const float moved = passed + aim_.curProcess * pose.loopTime - pose.waitTime;
    if (moved < 0)
        return;
    Transform at = aim_.At(pose.loopTime > 0 ? moved / pose.loopTime : 1);
    const bool ends = moved - pose.loopTime > pose.endTime;
    const float off = ends ? 0 : 1 - std::min(1.f, passed / ontoTheWay); // or it would stay beside the pose
    at.position += off * aim_.offPos;
    at.rotation = Between(glm::quat(1, 0, 0, 0), aim_.offRot, off) * at.rotation;
    at.scale = GetPlace().Local().scale;
    GetPlace().SetLocal(at);
    if (!ends)
        return;
    aim_.isAim = false;
    if (const auto action = aim_.end.endAct)
        action();
}

void WeaponController::SetCrossMode(AimMode mode) {
    if (mode == mode_)
        return;
    mode_ = mode;
    CameraPlayer& view = *playerCtrl_->playerCameraCtrl();
    if (mode == AimMode::Scope) {
        view.SetFoVWithBar(curValue_);
        view.SetMirrorSensitivity(curValue_);
        view.StartBreathing();
    } else {
        view.ResetFieldOfView();
        view.SetSensitivity(GameManager::Instance()->SensitivityNormal());
        view.EndBreathing();
    }
    EngineNotifications::RaiseFightingPanelState(mode == AimMode::Scope);
    if (CameraWeapon* weaponView = playerCtrl_->weaponCameraCtrl())
        weaponView->SetWeaponVisable(mode == AimMode::Normal);
    CrossModeChanged(mode);
}
