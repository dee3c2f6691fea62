/*
 * Runs waves of opening windows until the time is over. The first frame gathers the places that
 * take part, and a second later the fight begins. Places move from the unused list to the used one
 * when drawn, and back when their window reports that it has closed; the last one to close starts
 * the next wave. OnFrame counts down both the wave and the whole time, and End leads back to the
 * menus.
 */
#include "gameplay/side/theatre/TheatresCtrl.h"

#include "app/GameController.h"
#include "app/audio/AudioManager.h"
#include "app/loading/LoadingSceneManager.h"
#include "app/ui/FairyUIManager.h"
#include "core/DebugUtil.h"
#include "core/FightNews.h"
#include "core/PanelName.h"
#include "engine/world/World.h"
#include "gameplay/actors/FightSigns.h"
#include "gameplay/shooting/weapons/WeaponController.h"
#include "gameplay/side/Pause.h"
#include "host/GameEvents.h"

using enum MissionState;

FIELDS_AFTER(MissionCtrl, TheatresCtrl, totalTime, waveTheatreMin, waveTheatreMax, waveDurationMin,
             waveDurationMax, targetNum)

namespace {
constexpr float UntilFight = 1;
}

void TheatresCtrl::OnCreated() {
    Instance = this;
    MissionCtrl::OnCreated();
}

void TheatresCtrl::OnFirstFrame() {
    MissionCtrl::OnFirstFrame();
    for (TheatreSpawn* place : Object().GetAll<TheatreSpawn>())
        if (place->use)
            unusedSpawnList_.emplace_back(place);
    SetCurMissionState(Briefing);
    DebugUtil::Log("theatre: " + std::to_string(targetNum) + " hits in " + std::to_string(totalTime) + " s");
}

void TheatresCtrl::MissionStateChangedCallback(MissionState old, MissionState current) {
    const auto is = [&](MissionState from, MissionState to) { return old == from && current == to; };
    // The mission itself leaves Briefing after UntilFight; no window has to be closed for it.
    if (is(None, Briefing))
        After(UntilFight, [this] {
            EventsManager::Instance()->ThrowEvent(EventsManager::EventType::LevelStart);
            EngineNotifications::RaiseMissionEntitiesLoaded();
            SetCurMissionState(Sniping);
        });
    else if (is(Briefing, Sniping))
        BeginFight();
    else if (is(Sniping, Paused) || is(Paused, Sniping) || is(Paused, None))
        HoldRound(current == Paused);
}

void TheatresCtrl::BeginFight() {
    CreateWave();
    for (const PanelName window : {PanelName::FightingPanel, PanelName::KillNodePanel})
        FairyUIManager::Instance()->ShowPanelNew(window);
    if (WeaponController* weapon = Weapon())
        weapon->Ready2Idle();
    if (GameController::SendsAnalytics())
        GameEvents::sendGameStart(GameController::Instance()->GetMissionLevel());
    AudioManager::Instance()->PlaySound(UISound::MissionStart);
}

void TheatresCtrl::OnFrame() {
    if (CurMissionState() != Sniping)
        return;
    const float delta = GetWorld().clock.delta;
    totalTime -= delta;
    // The end of the time goes before the end of a wave, so windows are not told to close in the
    // frame that ends the round.
    if (totalTime <= 0)
        End();
    else if (duration_ > 0 && (duration_ -= delta) <= 0)
        CloseWave();
}

void TheatresCtrl::End() {
    // The outcome and the way back to the menus are settled once, however often this is called.
    if (std::exchange(isEnd_, true))
        return;
    const bool won = validNum >= targetNum;
    // The callback above has no case for Pass or Fail, so what follows the outcome is done here.
    // Leaving Sniping also stops the countdown in OnFrame.
    SetCurMissionState(won ? MissionState::Pass : Fail);
    DebugUtil::Log(won ? "theatre: won" : "theatre: lost");
    FightSigns::showControls(false);
    After(won ? settlementIntervalPass : settlementIntervalFail,
          [] { LoadingSceneManager::LoadUI(PanelName::HomePanel); });
}

// --- Waves. Every window is free when one begins.

void TheatresCtrl::CreateWave() {
    Random& random = GetWorld().random;
    ++waveIndex_;
    duration_ = random.Range(waveDurationMin, waveDurationMax);
    // With 1 and 3 as limits, one to three windows are drawn. The loop ends early when no place is
    // unused.
    for (int left = random.Range(waveTheatreMin, waveTheatreMax + 1); left > 0 && !unusedSpawnList_.empty();
         --left) {
        const auto drawn =
            unusedSpawnList_.begin() + random.Range(0, static_cast<int>(unusedSpawnList_.size()));
        usedSpawnList_.push_back(*drawn);
        // Taken out at once, so one wave cannot draw the same place twice.
        unusedSpawnList_.erase(drawn);
    }
    // The callback holds a copy of the place: TheatreClosed erases from this list, which would
    // shift the entry under a reference.
    for (const Ref<TheatreSpawn>& place : usedSpawnList_)
        place->theatre->Play(WhileAlive([this, place](TheatreBase&) { TheatreClosed(place); }));
}

void TheatresCtrl::CloseWave() {
    // At 0 OnFrame does not close the wave again. The places stay in the used list until their
    // windows report that they have closed.
    duration_ = 0;
    for (const Ref<TheatreSpawn>& place : usedSpawnList_)
        place->theatre->Stop();
}

void TheatresCtrl::TheatreClosed(const Ref<TheatreSpawn>& place) {
    std::erase(usedSpawnList_, place);
    // Put back before the next wave is drawn, so the window that closed last can be chosen again.
    // After the end no new wave begins.
    unusedSpawnList_.push_back(place);
    if (usedSpawnList_.empty() && !isEnd_)
        CreateWave();
}
