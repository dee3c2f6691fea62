/*
 * Runs a gamble by reacting to changes of mission state: the first frame enters Briefing, and
 * MissionStateChangedCallback answers each change it knows with windows, time scale and boards.
 * During Sniping a board that was shot reports back in steps. HitCalllback makes the draw,
 * DoHitEndCallback turns its outcome into Fail or a pause, and EndCallback has the boards show
 * themselves. The rules and the data of the run are kept in GambleManager, which these steps
 * share.
 */
#include "gameplay/side/gamble/GambleCtrl.h"

#include "app/GameController.h"
#include "app/audio/AudioManager.h"
#include "app/ui/FairyUIManager.h"
#include "app/ui/payloads/Modes.h"
#include "core/FightNews.h"
#include "core/ModeNews.h"
#include "core/PanelName.h"
#include "core/TimeMgr.h"
#include "data/rows/Modes.h"
#include "engine/files/Preferences.h"
#include "gameplay/shooting/weapons/WeaponController.h"
#include "gameplay/side/gamble/GambleBase.h"
#include "gameplay/side/gamble/GambleSpawn.h"
#include "rules/side/GambleManager.h"

FIELDS_AFTER(MissionCtrl, GambleCtrl, GambleMarkTransformList)

namespace {

constexpr float UntilResult = 1.5f;

GambleManager& Rules() { return *GambleManager::Instance(); }
void Open(PanelName window, ActionItemBase payload = {}) {
    FairyUIManager::Instance()->ShowPanelNew(window, std::move(payload));
}
void OpenResult(bool win) { Open(PanelName::GambleLoseWindow, GambleLoseWindowItem{win}); }

} // namespace

void GambleCtrl::OnCreated() {
    // Set before the base class runs, so that anything it reaches can already find this mission.
    Instance = this;
    MissionCtrl::OnCreated();
}

void GambleCtrl::OnFirstFrame() {
    MissionCtrl::OnFirstFrame();
    SetCurMissionState(MissionState::Briefing);
}

MissionCtrl::Info GambleCtrl::GetInfo() const {
    const GambleEntity* row = GameController::Instance()->CurGambleEntity();
    // Without a current row the title and description stay empty.
    return row ? Info{.title = std::string(row->title), .desc = std::string(row->desc)} : Info{};
}

void GambleCtrl::MissionStateChangedCallback(MissionState old, MissionState current) {
    using enum MissionState;
    // Both ends of a change have to match; a pair that is not listed below does nothing.
    const auto is = [&](MissionState from, MissionState to) { return old == from && current == to; };
    if (is(None, Briefing)) {
        Open(PanelName::GambleInStartWindow);
        EngineNotifications::RaiseMissionEntitiesLoaded();
    } else if (is(Briefing, Sniping)) {
        if (WeaponController* weapon = Weapon())
            weapon->Ready2Idle();
        // The run starts before the boards are made, because GambleSpawn::Init asks the same
        // manager for the chapter to choose a template.
        Rules().StartGameData();
        CreateBazi();
        Open(PanelName::GambleFightPanel);
    } else if (is(Sniping, Paused)) {
        TimeMgr::SetTimeScale(0);
    } else if (is(Paused, Sniping)) {
        TimeMgr::SetTimeScale(1);
    } else if (is(Sniping, Fail)) {
        TimeMgr::SetTimeScale(0);
        // Counted in real seconds, since the time scale has just become 0. The win below leaves
        // time running and can use After.
        AfterRealSeconds(UntilResult, [] { OpenResult(false); });
    } else if (is(Fail, Sniping)) {
        // Going on after a loss: time runs again and the places get new boards, but StartGameData
        // is not called, so the run is not started anew.
        TimeMgr::SetTimeScale(1);
        CreateBazi();
    } else if (is(Sniping, Pass)) {
        After(UntilResult, [] { OpenResult(true); });
    }
}

void GambleCtrl::CreateBazi() {
    for (const Ref<GambleSpawn>& place : GambleMarkTransformList)
        place->Init();
}

/// Draw and prize last together: ending the program undoes neither.
void GambleCtrl::HitCalllback(const GambleBase& board) {
    // It has to be a named local: it lives until either return, so what both branches store falls
    // under it.
    const Preferences::OneFlush together;
    GambleManager& rules = Rules();
    RoundOver = true;
    rules.ShootNum = board.spawn->TarGetNum;
    if (rules.CalculateLevelProbability()) {
        AudioManager::Instance()->PlaySound(GameSound::GambleHitTarget);
        rules.WinRewardCodeStoreData();
        return;
    }
    AudioManager::Instance()->PlaySound(GameSound::GambleHitDead);
    if (rules.DiedAction)
        rules.DiedAction();
    rules.SaveGambleLevelFail();
}

void GambleCtrl::DoHitEndCallback() {
    // A loss comes first, so the gun window below can open only when no replay is needed.
    if (Rules().Run().NeedReplay)
        return SetCurMissionState(MissionState::Fail);
    if (GambleManager::GetSprite(Rules().curEntity) != "gunicon")
        return;
    SetCurMissionState(MissionState::Paused);
    Open(PanelName::Com_GambleGetGun, Com_GambleGetGunItem{Rules().curEntity});
}

void GambleCtrl::EndCallback() {
    // The board that was shot is in this list too and gets HitAction like the others.
    for (const Ref<GambleSpawn>& place : GambleMarkTransformList)
        if (place->curbase)
            place->curbase->HitAction();
    if (!Rules().Run().NeedReplay)
        EngineNotifications::RaiseGambleListAction(true);
}
