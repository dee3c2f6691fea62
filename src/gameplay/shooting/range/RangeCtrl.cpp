/*
 * Runs a small fight from the keyboard and starts it again when its targets are dead. The first
 * frame sets Briefing, and two frames later Sniping, which holds the mouse and readies the weapon.
 * From then on OnFrame turns keys into shots, reloads and zoom steps. Deaths arrive in
 * BehaviorAbleDieCallback, which moves the state on to the kill camera or straight to Pass, and
 * Pass loads the scene anew.
 */
#include "gameplay/shooting/range/RangeCtrl.h"

#include "app/audio/AudioManager.h"
#include "core/CoroutineHelper.h"
#include "core/FightNews.h"
#include "engine/input/Input.h"
#include "engine/picture/Camera.h"
#include "engine/picture/overlays/Scope.h"
#include "engine/world/World.h"
#include "gameplay/actors/NpcController.h"
#include "gameplay/shooting/cameras/CameraKill.h"
#include "gameplay/shooting/cameras/CameraPlayer.h"
#include "gameplay/shooting/player/PlayerController.h"
#include "gameplay/shooting/weapons/WeaponController.h"

FIELDS_AFTER(MissionCtrl, RangeCtrl, targets)

namespace {
constexpr float ZoomStep = 0.1f;
}

/// What the start scene has, when the game begins here.
void RangeCtrl::BringManagers() {
    // Only when no scene before this one brought it, so there are not two.
    if (!AudioManager::HasInstance())
        GetWorld().Clone(GetWorld().templates.Get("Prefabs/AudioManager"));
}

void RangeCtrl::OnCreated() {
    BringManagers();
    MissionCtrl::OnCreated();
    Listen(EngineNotifications::FightingPanelState, &RangeCtrl::FightingPanelStateCallback);
}

void RangeCtrl::OnFirstFrame() {
    MissionCtrl::OnFirstFrame();
    SetCurMissionState(MissionState::Briefing);
    AfterFrames(2, [this] { SetCurMissionState(MissionState::Sniping); });
}

void RangeCtrl::MissionStateChangedCallback(MissionState, MissionState current) {
    if (current == MissionState::Sniping) {
        input::Input::Current().HoldMouse(true);
        if (WeaponController* weapon = Weapon())
            weapon->Ready2Idle();
        EventsManager::Instance()->ThrowEvent(EventsManager::EventType::LevelStart);
    } else if (current == MissionState::Pass) {
        EngineNotifications::RaiseKill();
        // The mission id serves as the name of the scene, so the range loads itself.
        After(settlementIntervalPass, [this] { GetWorld().scenes.Load(GetMissionID()); });
    }
}

void RangeCtrl::OnFrame() {
    WeaponController* weapon = Weapon();
    if (!weapon || !IsSniping())
        return;
    const input::Input& input = input::Input::Current();
    if (input.IsPressed("fire"))
        weapon->DoShoot();
    if (input.IsPressed("reload"))
        weapon->DoReload();
    // Closes an open scope, or opens it where it last stood: zoomed to 0.5, one press gives 0 and
    // the next 0.5 again.
    if (input.IsPressed("scope"))
        SetZoom(zoom_ > 0 ? 0 : lastZoom_);
    if (input.IsPressed("zoomIn"))
        SetZoom(zoom_ + ZoomStep);
    if (input.IsPressed("zoomOut"))
        SetZoom(zoom_ - ZoomStep);
}

void RangeCtrl::SetZoom(float zoom) {
    zoom_ = std::clamp(zoom, 0.f, 1.f);
    // Zero is not remembered, or the scope key could not open the scope again.
    if (zoom_ > 0)
        lastZoom_ = zoom_;
    WeaponController* weapon = Weapon();
    // The zoom is already stored by now, so it is kept even with empty hands.
    if (!weapon)
        return;
    weapon->SetCross(zoom_);
    CameraPlayer* view = Player()->playerCameraCtrl();
    // Other ways of aiming move the cross only; view and mouse speed stay as they are.
    if (view && weapon->Mode() == AimMode::Scope) {
        view->SetFoVWithBar(zoom_);
        view->SetMirrorSensitivity(zoom_);
    }
}

void RangeCtrl::FightingPanelStateCallback(int isScope) {
    const PlayerController* player = Player();
    if (!player || !player->playerCamera)
        return;
    SceneObject& eye = player->playerCamera->Object();
    // The overlay is added to the camera at the first call and only switched after that. Any value
    // but 1 turns it off.
    auto* scope = eye.Get<picture::Scope>();
    (scope ? *scope : eye.Add<picture::Scope>()).SetEnabled(isScope == 1);
}

bool RangeCtrl::CheckKillTarget(const NpcController& npc) const {
    return std::ranges::find(targets, Ref<SceneObject>(&npc.Object())) != targets.end();
}

bool RangeCtrl::AreTargetsDead() const {
    // An empty list is not a victory, or the first death on a range without targets would end it.
    // A target that was destroyed or has no NpcController counts as dead.
    return !targets.empty() && std::ranges::all_of(targets, [](const Ref<SceneObject>& each) {
        const auto* npc = each ? each->Get<NpcController>() : nullptr;
        return !npc || !npc->IsAlive();
    });
}

void RangeCtrl::BehaviorAbleDieCallback(IBehaviorAble*, HitType type) {
    // The kill camera needs a bullet as the cause and cameraKill to be set; a blast leads straight
    // to Pass.
    if (AreTargetsDead())
        return SetCurMissionState(type == HitType::Bullet && cameraKill ? MissionState::KillCam
                                                                        : MissionState::Pass);
    // The kill is told one frame later. For the last target, Pass tells it instead.
    CoroutineHelper::StartYieldWaitFramesCallback(1, [] { EngineNotifications::RaiseKill(); });
}
