#include "gameplay/missions/settlement/MissionExit.h"

#include "app/GameController.h"
#include "app/ModeRules.h"
#include "app/loading/LoadingSceneManager.h"
#include "app/ui/FairyUIManager.h"
#include "app/ui/payloads/Films.h"
#include "core/FightNews.h"
#include "core/GameUtil.h"
#include "core/MissionId.h"
#include "core/settings/ConstsHelper.h"
#include "core/settings/VariousTimesManager.h"
#include "data/rows/Missions.h"
#include "data/tables/ConfigManager.h"
#include "gameplay/missions/cutscenes/CGMgr.h"
#include "rules/arsenal/dealing/WeaponTrials.h"
#include "rules/liveops/pass/PermitManager.h"
#include "rules/progress/Campaign.h"
#include "rules/progress/MissionsManager.h"
#include "rules/progress/offers/Interruptions.h"
#include "rules/services/QVSDKManager.h"

namespace {

using Step = void (*)(const MissionEntity&);

FairyUIManager& Windows() { return *FairyUIManager::Instance(); }

/// Black, the cutscene, black again, and behind that the next step.
void PlayCutscene(const std::string& id, const MissionEntity& mission, Step next) {
    const auto end = [&mission, next] {
        Windows().HidePanelNew(PanelName::CGMaskPanel);
        CGMgr::Instance()->Clear();
        next(mission);
    };
    const auto clear = [] {
        EngineNotifications::RaiseBlackScreenEnd();
        GameController::Instance()->ClearMission();
    };
    const auto played = [end] { CGMgr::ShowCGPanel("", true, {}, end); };
    const auto missing = [clear, &mission, next] {
        clear();
        next(mission);
    };
    CGMgr::ShowCGPanel("", false, [=, number = GameUtil::ToInt(id)] {
        CGMgr::Instance()->PlayCG(number, false, clear, played, missing);
    });
}

int WinsOf(const MissionEntity& mission) {
    return VariousTimesManager::Instance()->GetMissionSuccessTimes(mission.id);
}

void LoadLevel(int chapter, int level) {
    GameController::Instance()->SetCurMissionEntity(
        ConfigManager::Instance()->GetMissionEntity(chapter, level));
    LoadingSceneManager::LoadScene();
}

/// Once the player knows it, from the map or from a visit, and unless a wheel waits on the map. Who has left
/// a task there is not led to it again.
bool LeadsToPass() {
    PermitManager& pass = *PermitManager::Instance();
    const bool leads = ModeRules::Current().isCampaign && Campaign::HasTaskToCollect() && pass.HasNewTask() &&
                       !Campaign::WheelDue() &&
                       VariousTimesManager::Instance()->GetGameTipTimes(Campaign::PassTip) != 0 &&
                       Interruptions::Instance()->TakeTurn();
    if (leads)
        pass.LedToTasks();
    return leads;
}

/// The lent one stays behind. Who has bought his already goes on.
void LeaveForFirstRifle() {
    WeaponTrials::Recover();
    LoadingSceneManager::LoadUI(WeaponManager::Instance()->CheckWeaponUnlock(Campaign::FirstRifle)
                                    ? PanelName::NewChoosePanel
                                    : PanelName::WuqikuPanel);
}

/// The first three levels follow each other at once, as long as the next one is new; after that the first two
/// lead to the map, whatever task waits. So does the last one of a chapter, to the chapter that it opened.
void Leave(const MissionEntity& mission) {
    const MissionId id(mission.id);
    const auto isPassed = [](int level) { return MissionsManager::Instance()->CheckMissionPass(1, level); };
    const bool isFirst = id.IsStory() && id.chapter == 1;
    const bool leadsOn = isFirst && id.level <= 2 && isPassed(id.level);
    const bool endsChapter = id.IsStory() && id.level == MissionsManager::LevelsOfChapter;
    if (leadsOn && !isPassed(id.level + 1))
        LoadLevel(1, id.level + 1);
    else if (isFirst && id.level == 3 && WinsOf(mission) == 1)
        LeaveForFirstRifle();
    else
        LoadingSceneManager::LoadUI(!leadsOn && !endsChapter && LeadsToPass() ? PanelName::GamePassPanel
                                                                              : ModeRules::Current().quitsTo);
}

/// The card of the next chapter bears the target of its last level.
void ShowChapterStart(const MissionEntity& mission) {
    VariousTimesManager::Instance()->SetGameTipTimes(mission.id);
    const int chapter = MissionId(mission.id).chapter;
    ChapterStartPanelItem item;
    item.closeAction = [&mission] { Leave(mission); };
    item.missionEntity =
        ConfigManager::Instance()->GetMissionEntity(chapter + 1, ConstsHelper::MaxLevelCount);
    item.levelEntity =
        item.missionEntity ? ConfigManager::Instance()->GetLevelEntity(item.missionEntity->level) : nullptr;
    item.isMax = chapter == ConstsHelper::MaxChapterCount;
    if (!item.levelEntity)
        return Leave(mission);
    Windows().ShowPanelNew(PanelName::ChapterStartPanel, item);
}

/// Once. Whoever closes the game before the last card has another victory for it.
void ShowChapterEnd(const MissionEntity& mission) {
    if (mission.wantedManId.empty() || VariousTimesManager::Instance()->GetGameTipTimes(mission.id) > 0)
        return Leave(mission);
    Windows().RemoveFightPackage();
    ChapterOverPanelItem item;
    item.closeAction = [&mission, cutscene = std::string(mission.cg)] {
        if (cutscene.empty())
            ShowChapterStart(mission);
        else
            PlayCutscene(cutscene, mission, ShowChapterStart);
    };
    item.manEntity = ConfigManager::Instance()->GetWantedManEntity(mission.wantedManId);
    if (!item.manEntity)
        return item.closeAction();
    Windows().ShowPanelNew(PanelName::ChapterOverPanel, item);
}

} // namespace

void LeaveWonMission() {
    const MissionEntity* mission = GameController::Instance()->CurMissionEntity();
    if (!mission || !ModeRules::Current().hasLevel) // the row of an earlier level stays there
        return LoadingSceneManager::LoadUI(ModeRules::Current().quitsTo);
    if (const std::string cutscene = GameController::Instance()->GetCgID(CGType::LevelEndCG);
        !cutscene.empty())
        return PlayCutscene(cutscene, *mission, ShowChapterEnd);
    ShowChapterEnd(*mission);
    QVSDKManager::Instance()->ShowAdLevel(mission);
}
