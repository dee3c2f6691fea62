/*
 * Leads a match from loading to settlement through the mission states. The first frame sets up the
 * players, Begin opens the briefing, closing it starts the fight, and End fixes the result, which
 * Settle shows and uploads after a pause. Leaving the app cuts this short in OnPaused. The flags
 * isLeft_, isEnd_ and isSettled_ are shared by these paths and keep a match from being counted or
 * settled twice.
 */
#include "gameplay/pvp/PvpMatchCtrl.h"

#include "app/GameController.h"
#include "app/ui/FairyUIManager.h"
#include "core/DebugUtil.h"
#include "core/FightNews.h"
#include "core/GameUtil.h"
#include "core/PanelName.h"
#include "core/scene/GameObjectUtil.h"
#include "data/tables/ConfigManager.h"
#include "gameplay/pvp/PvpPlayerCtrl.h"
#include "gameplay/pvp/PvpSigns.h"
#include "gameplay/shooting/weapons/WeaponController.h"
#include "host/GameEvents.h"
#include "rules/arsenal/WeaponManager.h"
#include "rules/pvp/PvpMgr.h"
#include "rules/services/QVSDKManager.h"

using enum MissionState;

namespace {

constexpr float LoadingSeconds = 0.5f, SecondsUntilResult = 3;

FairyUIManager& Windows() { return *FairyUIManager::Instance(); }

// Each result ends the other streak: after two wins a loss leaves 0 wins and 1 loss in a row. The
// wins of the period only grow here.
void CountResult(PvpMode mode, bool won) {
    PvpMgr::SetPvpRepeatWinCount(won ? PvpMgr::PvpRepeatWinCount() + 1 : 0);
    PvpMgr::SetPvpRepeatFailCount(won ? 0 : PvpMgr::PvpRepeatFailCount() + 1);
    if (won)
        PvpMgr::SetPvpWinCountPeriod(mode, PvpMgr::GetPvpWinCountPeriod(mode) + 1);
}

} // namespace

// Null when the mission under way is not a match of this kind.
PvpMatchCtrl* PvpMatchCtrl::Current() { return dynamic_cast<PvpMatchCtrl*>(MissionCtrl::Current()); }

bool PvpMatchCtrl::CheckNightScene() const {
    const PvpEntity* arena = GameController::Instance()->CurPvpEntity();
    // Goes by the scene's name, in which "Night" has to be written with a capital.
    return arena && arena->scene.find("Night") != std::string::npos;
}

// --- Into the fight

void PvpMatchCtrl::OnFirstFrame() {
    MissionCtrl::OnFirstFrame();
    PvpMgr::Instance()->EnsureOthers(Mode());
    // Both containers exist before the players are set up, since MakeSelf reaches into
    // selfContainer_ without a check.
    selfContainer_ = &GetWorld().Create("Self Container", &Object());
    othersContainer_ = &GetWorld().Create("Others Container", &Object());
    InitPlayers();
    After(LoadingSeconds, &PvpMatchCtrl::Begin);
}

void PvpMatchCtrl::Begin() {
    // Raised even if the player left during the loading time; only the start of the match is
    // dropped then.
    EngineNotifications::RaiseMissionEntitiesLoaded();
    if (isLeft_)
        return;
    EventsManager::Instance()->ThrowEvent(EventsManager::EventType::LevelStart);
    if (GameController::SendsAnalytics())
        GameEvents::sendGameStart(GameController::Instance()->GetMissionLevel());
    SetCurMissionState(Briefing);
}

void PvpMatchCtrl::MakeSelf(const SceneObject& point) {
    // The former self leaves before the container moves, and the new one is cloned into its new
    // place. playerCtrl has to be set along with selfCtrl, or the two would point to different
    // players.
    if (selfCtrl)
        selfCtrl->Leave();
    selfContainer_->place.SetPosition(point.place.Position());
    const SceneObject& original = GetWorld().templates.Get("Prefabs/PvpPlayer");
    selfCtrl = GameObjectUtil::Clone(original, selfContainer_.Get(), {0, 1, 0}).GetBelow<PvpPlayerCtrl>();
    playerCtrl = selfCtrl.Get();
    selfCtrl->Init(Mode(), *selfContainer_, point.place.Angles());
}

void PvpMatchCtrl::MissionStateChangedCallback(MissionState old, MissionState current) {
    // Only these two steps open windows; other changes, such as that to Paused, pass without
    // effect here.
    if (old == None && current == Briefing) {
        Windows().HidePanelNew(PanelName::PvpScoreInfoPanel);
        ShowBriefing();
    } else if (old == Briefing && current == Sniping) {
        if (WeaponController* weapon = Weapon())
            weapon->Ready2Idle();
        for (const PanelName window :
             {PanelName::FightingPanel, PanelName::KillNodePanel, PanelName::PvpScoreInfoPanel})
            Windows().ShowPanelNew(window);
        BeginFight();
    }
}

void PvpMatchCtrl::ShowBriefing() {
    PvpMissionBiefingItem match;
    for (const PlayerRecord& record : GetRecords(PvpCamp::Allied))
        match.left.push_back(record.player);
    for (const PlayerRecord& record : GetRecords(PvpCamp::Enemy))
        match.right.push_back(record.player);
    match.hideAction = WhileAlive([this] {
        // The briefing can also be closed by OnPaused, when the state is already Paused; then the
        // fight must not begin.
        if (CurMissionState() == Briefing)
            SetCurMissionState(Sniping);
    });
    Windows().ShowPanelNew(PanelName::PvpMissionBiefingPanel, match);
}

// --- The result

void PvpMatchCtrl::End(bool won) {
    // A match that was left can no longer be won or lost, and of several calls only the first
    // counts.
    if (isLeft_ || std::exchange(isEnd_, true))
        return;
    CountResult(Mode(), won);
    if (GameController::SendsAnalytics())
        GameEvents::sendGameResult(GameController::Instance()->GetMissionLevel(), won);
    SetCurMissionState(won ? MissionState::Pass : Fail);
    DebugUtil::LogTrace("isWin:" + std::to_string(won) + " rank:" + std::to_string(GetSelfRank()) +
                        "  score:" + std::to_string(GetSelfScore()));
    After(SecondsUntilResult, &PvpMatchCtrl::Settle);
}

/// The window settles by the rank before the match, so the new score goes out after it.
void PvpMatchCtrl::Settle() {
    // Both the timer set in End and OnPaused can lead here; whichever comes first settles.
    if (std::exchange(isSettled_, true))
        return;
    for (const PanelName window : {PanelName::PvpScoreInfoPanel, PanelName::PvpTabWindow,
                                   PanelName::FightingPanel, PanelName::KillNodePanel})
        Windows().HidePanelNew(window);
    Windows().ShowPanelNew(PanelName::PvpAccomplishWindow);
    // Read before the upload, so the log gets the score as it stood before this match's points
    // were sent.
    const int grade = PvpMgr::GetScore(Mode());
    PvpMgr::UploadScore(GetSelfScore(), Mode(), {});
    const PlayerRecord self = SelfRecord();
    const bool won = IsWin(PvpCamp::Allied), isDuel = Mode() == PvpMode::Solo;
    // A duel has only two places: 2 - won gives 1 for a win and 2 for a loss. Without a weapon in
    // the match the id of the current one is logged.
    QVSDKManager::Instance()->LevelLog(GameController::Instance()->GetMissionLevel(), won, grade,
                                       isDuel ? 2 - won : GetSelfRank(),
                                       weapon ? weapon->id : WeaponManager::Instance()->GetCurWeaponID(),
                                       self.killNum, self.dieNum, selfReliveNum);
}

// From "10|20|30" index 1 gives 20; an index below 0 or past the end gives 0.
int PvpMatchCtrl::Entry(std::string_view list, int index) {
    const std::vector<std::string> entries = GameUtil::ToListString(list, '|');
    return index >= 0 && index < std::ssize(entries)
               ? GameUtil::ToInt(entries[static_cast<std::size_t>(index)])
               : 0;
}

// From "1|2,3|4" list 1 and index 0 give 3. A list past the end gives 0; its number must not be
// negative.
int PvpMatchCtrl::Entry(std::string_view lists, int list, int index) {
    const std::vector<std::string> all = GameUtil::ToListString(lists, ',');
    return list < std::ssize(all) ? Entry(all[static_cast<std::size_t>(list)], index) : 0;
}

PvpAIEntity PvpMatchCtrl::GetMind(PvpMode mode, PvpCamp side, int level) {
    const ConfigManager& tables = *ConfigManager::Instance();
    const PvpAIEntity* row = tables.GetPvpAIEntity(mode, side, level);
    // A level without a row falls back to level 1, so the table needs that row for every mode and
    // camp in use.
    return row ? *row : *tables.GetPvpAIEntity(mode, side, 1);
}

// --- Leaving

/// Nobody waits for a player who does something else: the match is lost, and over. What is decided counts.
void PvpMatchCtrl::OnPaused(bool paused) {
    if (!paused)
        return;
    // Comes before isEnd_ is read, so a hit still open can take part in the result.
    CountLastHit();
    // The result stands, so it is settled at once instead of after the rest of the wait.
    if (isEnd_)
        return Settle();
    if (std::exchange(isLeft_, true))
        return;
    // Set before the windows are hidden: the briefing's hideAction checks the state and would
    // otherwise start the fight.
    SetCurMissionState(Paused);
    for (const PanelName window :
         {PanelName::PvpMissionBiefingPanel, PanelName::FightingPanel, PanelName::KillNodePanel,
          PanelName::PvpScoreInfoPanel, PanelName::PvpTabWindow, PanelName::PvpSoloGetScoreWindow})
        Windows().HidePanelNew(window);
    const PvpRankEntity* rank =
        ConfigManager::Instance()->GetPvpRankEntityByScore(PvpMgr::Instance()->self.score);
    const bool isDuel = Mode() == PvpMode::Solo;
    // Without a rank for the score nothing is taken off. The streaks stay as they are, since
    // CountResult runs only in End.
    PvpMgr::UploadScore(rank ? GetPenalty(*rank) : 0, Mode(), [isDuel] {
        DebugUtil::LogTrace(isDuel ? "单人切后台上传分数" : "多人切后台上传分数");
    });
    Windows().ShowPanelNew(PanelName::PvpDisconnectedWindow);
}
