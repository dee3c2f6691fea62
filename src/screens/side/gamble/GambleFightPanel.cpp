/*
 * Runs the window of the gamble fight: it links buttons, keys and notifications to shooting,
 * pausing and the refund tip, and leaves rounds and prizes to two components on the same object.
 * Tiptime holds the seconds that the tip has left; ShowTipFor sets it and OnFrame wears it down.
 */
#include "screens/side/gamble/GambleFightPanel.h"

#include "core/FightNews.h"
#include "core/ModeNews.h"
#include "core/PanelName.h"
#include "engine/input/Input.h"
#include "engine/world/World.h"
#include "gameplay/missions/MissionCtrl.h"
#include "gameplay/shooting/weapons/WeaponController.h"
#include "host/VXRSDK.h"
#include "screens/fight/hud/FightKeys.h"
#include "screens/side/gamble/GambleCounters.h"
#include "screens/side/gamble/GambleRounds.h"
#include "screens/side/gamble/GambleScene.h"

FIELDS(GambleFightPanel, btn_leftshoot, btn_pause, btn_100roundtip, next, text_next, diedType, tipType)

namespace {

constexpr float TipSeconds = 5;

} // namespace

void GambleFightPanel::OnInit() {
    // Both components must be there before the first show, which calls Begin on them.
    rounds_ = &Object().Add<GambleRounds>();
    counters_ = &Object().Add<GambleCounters>();
    auto& keys = Object().Add<FightKeys>();
    keys.Bind("fire", btn_leftshoot);
    keys.Bind("pause", btn_pause);
    keys.Bind("tip", btn_100roundtip);
    Listen(EngineNotifications::GambleAction, &GambleFightPanel::GambleAction);
    Listen(EngineNotifications::GambleReplayAniShow, &GambleFightPanel::ShowRefundTip);
    // The rules keep these functions, so each is bound to the life of the panel.
    GambleRules().DiedAction = WhileAlive([this] { diedType->Turn(1); });
    GambleRules().ctrlAction = WhileAlive([this] { diedType->Turn(0); });
    GambleRules().GunChangeAction = WhileAlive([this] { ShowTip(TranslateText("codetext_gambletip_gun")); });
}

void GambleFightPanel::OnAddEvent() {
    btn_leftshoot->clicked.Set({this, &GambleFightPanel::Shoot});
    OnClick(btn_pause, &GambleFightPanel::Pause);
    // A click on an open tip closes it; otherwise it opens for five seconds.
    OnClick(btn_100roundtip, [this] { ShowTipFor(Tiptime > 0 ? 0 : TipSeconds); });
}

void GambleFightPanel::DoShowAnimation() {
    FairyUIBase::DoShowAnimation();
    diedType->Turn(0);
    ShowTipFor(0);
    counters_->Begin();
    rounds_->Begin();
    ShowNextSuper();
    btn_100roundtip->SetVisible(!GambleRules().Run().FirstWin);
}

void GambleFightPanel::GambleAction(bool) { ShowNextSuper(); }

void GambleFightPanel::ShowNextSuper() {
    const int round = GambleRules().GetNowSuperLevel();
    // A round of 0 means that there is none to announce.
    next->SetVisible(round > 0);
    text_next->SetText(round);
}

void GambleFightPanel::Shoot() {
    if (MissionCtrl::IsSniping() && MissionCtrl::Weapon())
        MissionCtrl::Weapon()->DoShoot();
}

/// Not between a bomb and its answer, or a quick hand would save the prizes.
void GambleFightPanel::Pause() {
    // Pausing ends the sniping state, so further calls stop here. OnFrame relies on that, as it
    // asks again in each frame without focus.
    if (!MissionCtrl::IsSniping() || GambleRules().Run().NeedReplay)
        return;
    MissionCtrl::Current()->SetCurMissionState(MissionState::Paused);
    ShowPanel(PanelName::GambleQuitWindow);
}

void GambleFightPanel::OnPaused(bool paused) {
    // A running video is no reason to pause, even if it takes the focus.
    if (paused && !VXRSDK::isVideoRunning())
        Pause();
}

// --- The tip about round 100

void GambleFightPanel::ShowRefundTip() { ShowTipFor(TipSeconds); }

void GambleFightPanel::ShowTipFor(float seconds) {
    Tiptime = seconds;
    tipType->Turn(seconds > 0);
}

void GambleFightPanel::OnFrame() {
    if (!input::Input::Current().HasFocus())
        OnPaused(true);
    // Stops at exactly 0: with 0.01 left and a frame of 0.016 the result is 0, which turns the tip
    // off.
    if (Tiptime > 0)
        ShowTipFor(std::max(0.f, Tiptime - static_cast<float>(GetWorld().clock.delta)));
}
