/*
 * Plays a timed round in which boards of one drawn colour have to be hit. BeginRound starts the
 * first wave, OnFrame runs down the clock and the wave, and the boards report hits to TargetHited
 * and their end to TargetEnded, which starts the next wave once all places are free. Either the
 * clock or the last needed hit leads to EndRound, which decides between Pass and Fail. The change
 * of state then settles a win and shows the result. The flags isEnd_ and settlemented keep the two
 * ways from doing this twice.
 */
#include "gameplay/side/range/TargetCtrl.h"

#include "app/GameController.h"
#include "app/audio/AudioManager.h"
#include "app/ui/FairyUIManager.h"
#include "app/ui/payloads/Modes.h"
#include "core/FightNews.h"
#include "core/GameUtil.h"
#include "core/PanelName.h"
#include "data/rows/Missions.h"
#include "engine/world/World.h"
#include "gameplay/actors/FightSigns.h"
#include "gameplay/shooting/player/PlayerController.h"
#include "gameplay/shooting/weapons/WeaponController.h"
#include "gameplay/side/Pause.h"
#include "host/GameEvents.h"
#include "rules/arsenal/WeaponManager.h"
#include "rules/services/QVSDKManager.h"
#include "rules/side/TargetManager.h"

using enum MissionState;

FIELDS_AFTER(MissionCtrl, TargetCtrl, allSpawnList, totalTime, hitErrorTime, targetNum, waveTargetMin,
             waveTargetMax, waveDurationMin, waveDurationMax)

namespace {

constexpr int CardsInTurn = 3; ///< how the hand before the round shows itself
constexpr float ScoreSoundDelay = 0.3f, LastHitSeconds = 0.5f, ResultDelay = 1.5f;

FairyUIManager& Windows() { return *FairyUIManager::Instance(); }

} // namespace

void TargetCtrl::OnCreated() {
    Instance = this;
    MissionCtrl::OnCreated();
}

void TargetCtrl::OnFirstFrame() {
    MissionCtrl::OnFirstFrame();
    // Drawn before Briefing begins, so the colour is settled by the time the first window opens.
    targetType = AnyColour();
    SetCurMissionState(Briefing);
}

void TargetCtrl::OnDestroyed() {
    // Ends the sound that BeginRound started. The audio manager may be gone by now, hence the
    // check.
    if (AudioManager* audio = AudioManager::Instance())
        audio->StopSound(GameSound::CountDown);
}

MissionCtrl::Info TargetCtrl::GetInfo() const {
    // Without a current row the info is empty.
    const TargetEntity* row = GameController::Instance()->CurTargetEntity();
    return row ? Info{row->title, row->desc, "model://photo/modes/range"} : Info();
}

TargetColour TargetCtrl::AnyColour() const {
    // The number of names is the number of colours. Range leaves out its upper end, so three names
    // give 0, 1 or 2.
    return static_cast<TargetColour>(
        GetWorld().random.Range(0, static_cast<int>(NamesOf(targetType).size())));
}

// --- The way through the round

void TargetCtrl::MissionStateChangedCallback(MissionState old, MissionState current) {
    if (old == None && current == Briefing) {
        Windows().ShowPanelNew(PanelName::RandomAttWindow, RandomAttWindowItem{CardsInTurn});
        EngineNotifications::RaiseMissionEntitiesLoaded();
    } else if (old == Briefing && current == Sniping) {
        BeginRound();
    } else if (old == Sniping && current == Paused) {
        HoldRound(true);
    } else if (old == Paused && (current == Sniping || current == None)) {
        HoldRound(false);
    } else if (old == Sniping && current == Fail) {
        ShowResult(false);
    } else if (old == Sniping && current == MissionState::Pass) {
        SettleWin();
        ShowResult(true);
    }
}

void TargetCtrl::BeginRound() {
    EventsManager::Instance()->ThrowEvent(EventsManager::EventType::LevelStart);
    CreateWave();
    for (const PanelName window :
         {PanelName::FightingPanel, PanelName::KillNodePanel, PanelName::HuodongTipInfoPanel})
        Windows().ShowPanelNew(window);
    if (WeaponController* weapon = Weapon())
        weapon->Ready2Idle();
    if (GameController::SendsAnalytics())
        GameEvents::sendGameStart(GameController::Instance()->GetMissionLevel());
    AudioManager::Instance()->PlaySound(GameSound::CountDown, true);
}

/// With the last hit, whatever happens before the result shows.
void TargetCtrl::SettleWin() {
    // Called at the last needed hit and again on Pass; the exchange lets the first call through
    // and turns the second into nothing.
    if (!std::exchange(settlemented, true))
        TargetManager::Instance()->SettleWin();
}

void TargetCtrl::ShowResult(bool won) {
    After(ResultDelay,
          [won] { Windows().ShowPanelNew(won ? PanelName::DBSuccessWindow : PanelName::DBFailedWindow); });
}

void TargetCtrl::OnFrame() {
    // Comes before the state is read, so that a change made in it already counts for this frame.
    ActOnOutcome();
    if (CurMissionState() != Sniping)
        return;
    const float delta = GetWorld().clock.delta;
    totalTime -= delta;
    FightSigns::showClock(totalTime);
    // The clock is looked at first: in a frame where both run out, the round ends and the wave is
    // not told to hide.
    if (totalTime <= 0) {
        AudioManager::Instance()->PlaySound(GameSound::TimeOver1);
        EndRound();
        Windows().HidePanelNew(PanelName::HuodongTipInfoPanel);
    } else if (waveDuration_ > 0 && (waveDuration_ -= delta) <= 0) {
        HideWave();
    }
}

void TargetCtrl::EndRound() {
    // The clock can run out during the short wait after the last hit, and then both call this; the
    // second returns here.
    if (std::exchange(isEnd_, true))
        return;
    // Hits decide, not the time that is left. If the tenth of ten falls with 0.2 seconds to go,
    // the clock ends the round first and it is still won.
    const bool won = validHitNum >= targetNum;
    const int level = GameController::Instance()->GetMissionLevel();
    if (GameController::SendsAnalytics())
        GameEvents::sendGameResult(level, won);
    Decide([this, won] { SetCurMissionState(won ? MissionState::Pass : Fail); });
    QVSDKManager::Instance()->LevelLog(level, won, WeaponManager::Instance()->GetCurWeaponID());
}

// --- Waves. A new one begins when the last board of the one before has gone, so every place is free then.

void TargetCtrl::CreateWave() {
    Random& random = GetWorld().random;
    // Shuffling and then cutting the list gives different places without drawing one twice. With 3
    // and 6 as limits the draw is 3 to 6, and with five places a 6 is cut to 5.
    wave_ = GameUtil::RandomSortList(allSpawnList);
    wave_.resize(
        std::min(wave_.size(), static_cast<std::size_t>(random.Range(waveTargetMin, waveTargetMax + 1))));
    waveDuration_ = random.Range(waveDurationMin, waveDurationMax);
    // The first place gets the wanted colour, so a wave that is not empty has at least one board
    // to hit; the others may have it as well. The end callback keeps its own copy of the place,
    // because wave_ is filled anew while such a callback runs.
    for (const Ref<TargetSpawn>& spawn : wave_)
        spawn->CreateTarget(
            spawn == wave_.front() ? targetType : AnyColour(),
            [this](TargetBase& target) { TargetHited(target); },
            [this, place = spawn](TargetBase&) { TargetEnded(*place); });
}

void TargetCtrl::HideWave() {
    // At 0 the countdown in OnFrame stops, so it does not hide the same wave again.
    waveDuration_ = 0;
    for (const Ref<TargetSpawn>& spawn : wave_)
        spawn->HideTarget();
}

void TargetCtrl::TargetHited(const TargetBase& target) {
    const bool isRight = target.colour == targetType;
    if (isRight) {
        FightSigns::showCount(++validHitNum, targetNum);
    } else {
        // This may take the clock below 0, and the next OnFrame then ends the round.
        totalTime -= hitErrorTime;
        FightSigns::flashClock();
    }
    FightSigns::showWorth(isRight ? "hitTrue_key" : "hitError_key", isRight);
    After(ScoreSoundDelay, [sound = isRight ? GameSound::TargetScore : GameSound::Minus] {
        AudioManager::Instance()->PlaySound(sound);
    });
    // Hits after the winning one get past this too, right or wrong; SettleWin and EndRound each
    // ignore a repeat.
    if (validHitNum < targetNum)
        return;
    SettleWin();
    After(LastHitSeconds, &TargetCtrl::EndRound);
}

/// The board is gone when this returns. Wrong ones alone have nothing left to wait for.
void TargetCtrl::TargetEnded(TargetSpawn& spawn) {
    // Has to come first: the checks below count on the reference of this place being empty once
    // its board is destroyed.
    spawn.ClearChild();
    const auto holds = [](const Ref<TargetSpawn>& place) { return bool(place->Target()); };
    // Say red is wanted and a wave has one red, one gray and one green board. When the red one has
    // gone, the other two are told to go down early, and when the last of them has gone the next
    // wave begins, unless the round is over.
    if (std::ranges::none_of(wave_, holds)) {
        if (!isEnd_)
            CreateWave();
    } else if (std::ranges::none_of(wave_, [&](const Ref<TargetSpawn>& place) {
                   return holds(place) && place->Target()->colour == targetType;
               })) {
        HideWave();
    }
}
