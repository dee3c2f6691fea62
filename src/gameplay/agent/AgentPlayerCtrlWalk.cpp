// How the player of a run gets from a cleared station to the next one.
#include "app/ui/FairyUIManager.h"
#include "core/FightNews.h"
#include "core/GameUtil.h"
#include "core/PanelName.h"
#include "core/scene/GameObjectUtil.h"
#include "engine/picture/Camera.h"
#include "engine/world/World.h"
#include "gameplay/actors/held/CarriedSound.h"
#include "gameplay/agent/AgentPlayerCtrl.h"
#include "gameplay/agent/AgentSpawn.h"
#include "gameplay/pvp/PvpRealPlayerEquipCtrl.h"
#include "gameplay/shooting/cameras/CameraMove.h"
#include "gameplay/shooting/cameras/CameraPlayer.h"
#include "gameplay/shooting/cameras/CameraWeapon.h"
#include "gameplay/shooting/weapons/WeaponController.h"

namespace {

constexpr glm::quat Straight{1, 0, 0, 0};
constexpr float ArrivalSeconds = 0.4f;

void Throw(EventsManager::EventType type) { EventsManager::Instance()->ThrowEvent(type); }

} // namespace

void AgentPlayerCtrl::TryMove() {
    // With no AgentSpawn, or behind the last station, there is nowhere to walk to, and the station
    // is reported as passed right away.
    if (const AgentSpawn* run = AgentSpawn::Instance(); !run || run->CheckEndLevel())
        return Throw(EventsManager::EventType::LevelPassed);
    FairyUIManager::Instance()->HidePanelNew(PanelName::FightingPanel, {}, true);
    LowerWeapon();
}

/// Whatever the weapon is doing, it ends that first, and a scope that is up comes down.
void AgentPlayerCtrl::LowerWeapon() {
    WeaponController* weapon = WeaponCtrl();
    if (weapon)
        weapon->SetCross(0);
    if (!weapon || (weapon->CurState() == WeaponController::State::Idle && !weapon->IsReloading()))
        return Ready2Move();
    // Ready2Move waits for the weapon to come to rest and then one frame more. The Ref guards
    // against a player who is gone by then.
    weapon->idleCallback = [self = Ref(this)] {
        if (self)
            self->AfterFrames(1, &AgentPlayerCtrl::Ready2Move);
    };
}

void AgentPlayerCtrl::Ready2Move() {
    // A second call ends here, so GoToNextLevel is thrown once per player.
    if (std::exchange(walksOn_, true))
        return;
    CameraPlayer& eye = *playerCameraCtrl();
    // The direction of view moves from the eye to the body before the eye is straightened. The
    // other way round, the body would take over zero angles and the direction would be lost.
    GetPlace().SetLocalAngles(eye.GetPlace().Local().Angles());
    eye.updateRot = false;
    eye.GetPlace().SetLocalRotation(Straight);
    eye.SetShowing(false);
    moveCameraCtrl()->Apply(true, curView);
    weaponCameraCtrl()->SetWeaponVisable(curView == PlayerView::First);
    if (WeaponCtrl())
        WeaponCtrl()->Idle2Move();
    // Needs walksOn_ set above: only on the way does the third-person view show the body.
    ShowBody();
    Throw(EventsManager::EventType::GoToNextLevel);
}

void AgentPlayerCtrl::ChangeView(PlayerView view) {
    if (std::exchange(curView, view) == view)
        return;
    ShowBody();
    EngineNotifications::RaisePlayerViewChanged(view);
}

// --- What the scripts of the station ask

void AgentPlayerCtrl::ChangeAnim(std::string_view animId) {
    if (animId.empty() || animId == curAnimId_)
        return;
    curAnimId_ = animId;
    // The hundreds of the id name the state: "201" gives 2, "801" gives 8.
    UpdateSpeed(static_cast<StateID>(GameUtil::ToInt(animId) / 100));
}

void AgentPlayerCtrl::UpdateSpeed(StateID state) {
    switch (state) {
    case StateID::Walk: curMoveSpeed_ = walkSpeed; break;
    case StateID::Climb:
    case StateID::Jump: curMoveSpeed_ = climbSpeed; break;
    case StateID::Run:
    case StateID::Drop: curMoveSpeed_ = runSpeed; break;
    default: curMoveSpeed_ = 0;
    }
    // Legs and footsteps follow the speed, so a state without one silences both.
    if (equipCtrl_)
        equipCtrl_->SetWalking(curMoveSpeed_ > 0);
    if (auto* steps = Object().Get<CarriedSound>())
        steps->SetEnabled(curMoveSpeed_ > 0);
}

std::string AgentPlayerCtrl::DefaultAnim(StateID state) const {
    return state == StateID::Idle   ? "101"
           : state == StateID::Walk ? "201"
           : state == StateID::Run  ? "801"
                                    : "";
}

// The flag picks one of two partial tests: true leaves the height out, false leaves out X and Z.
bool AgentPlayerCtrl::ReachTarget(bool ignoreY, glm::vec3 target) {
    return ignoreY ? GameObjectUtil::ReachTargetIgnoreY(GetPlace().Position(), target, keepDistance)
                   : GameObjectUtil::ReachTargetIgnoreXZ(GetPlace().Position(), target, keepDistance);
}

void AgentPlayerCtrl::LookAtTarget(bool smoothly, glm::vec3 target) {
    // A share of the turn still left, so he turns fast at first and then ever slower: 8 a second
    // at a delta of 0.02 is 16 percent in that frame. Without smoothing he faces the target at
    // once.
    const float share = smoothly ? rotateSpeed * GetWorld().clock.delta : 1;
    if (const auto goal = Transform::Looking(GameObjectUtil::IgnoreY(target - GetPlace().Position())))
        GetPlace().SetRotation(Between(GetPlace().Rotation(), *goal, share));
}

// --- From one player to the next, without a jump in the picture

void AgentPlayerCtrl::TakeOver(AgentPlayerCtrl& last) {
    CameraPlayer& eye = *playerCameraCtrl();
    // Whichever camera the old player was last seen through gives the starting picture.
    const Place& view = last.moveCameraCtrl() && last.moveCameraCtrl()->IsShowing()
                            ? last.moveCameraCtrl()->GetPlace()
                            : last.playerCamera->GetPlace();
    // Moving the body by this offset puts the new eye exactly where the old camera was;
    // StepArrival then takes the offset back.
    arrival_ = {GetPlace().Position(), view.Position() - eye.GetPlace().Position(), 1};
    const glm::vec2 from = view.Angles();
    // The remainder picks the equal angle nearest the target. From 350 to 10 it starts at -10 and
    // turns 20 degrees, not 340.
    eye.CurrentAngles = {eye.targetAngles.x + std::remainder(from.x - eye.targetAngles.x, 360.f),
                         eye.targetAngles.y + std::remainder(from.y - eye.targetAngles.y, 360.f)};
    eye.GetPlace().SetLocalAngles({eye.CurrentAngles, 0});
    eye.SetShowing(true);
    for (const auto& camera : {last.playerCamera, last.moveCamera, last.weaponCamera})
        if (camera)
            camera->SetEnabled(false);
    AfterFrames(2, [this, before = Ref(&last)] { // by then the sky has found its way to look
        SwitchSky(true);
        if (before)
            before->SwitchSky(false);
    });
    // Set directly, not through ChangeView: the view is carried on, not changed, and no listener
    // is told.
    curView = last.curView;
}

void AgentPlayerCtrl::StepArrival() {
    if (arrival_.left <= 0)
        return;
    arrival_.left = std::max(0.f, arrival_.left - GetWorld().clock.delta / ArrivalSeconds);
    // Squaring the rest makes the arrival slow down gently: after 0.2 of the 0.4 seconds a quarter
    // of the offset is left.
    GetPlace().SetPosition(arrival_.home + arrival_.off * arrival_.left * arrival_.left);
}

void AgentPlayerCtrl::SwitchSky(bool on) {
    if (skyCamera)
        skyCamera->SetEnabled(on);
}
