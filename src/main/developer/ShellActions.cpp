/*
 * Gives the terminal its orders for the shell around the game: switches, stored keys, clock,
 * sound, bundles and tips. InitEditor, the largest, writes fixed values into the managers that the
 * world holds. The others are short lambdas that read their settings from TestNeed or TimeMgr when
 * they run.
 */
#include "app/GameController.h"
#include "app/bundles/BundlesManager.h"
#include "app/outlines/HighlightingMgr.h"
#include "app/ui/FairyUIManager.h"
#include "app/ui/FloatingTip.h"
#include "core/DateTimeUtil.h"
#include "core/PanelName.h"
#include "core/TimeMgr.h"
#include "core/scene/FPSPrinter.h"
#include "core/settings/TestNeed.h"
#include "engine/sound/Listener.h"
#include "host/UPlayerUtils.h"
#include "main/developer/DeveloperAction.h"
#include "rules/agent/AgentMgr.h"
#include "rules/arsenal/WeaponManager.h"
#include "rules/liveops/tasks/TaskMgr.h"
#include "rules/liveops/tasks/WeekTaskMgr.h"
#include "rules/pvp/PvpMgr.h"
#include "rules/services/QVSDKManager.h"

namespace {

// Finds managers by searching the world instead of asking for an instance. A manager that is not
// there gives an empty list, so its loop in InitEditor is simply passed over.
template <class Manager> std::vector<Manager*> Placed() { return World::Current().FindAll<Manager>(); }

/// Only what is authored: what the managers have loaded or counted since the start is none of its business.
void InitEditor() {
    for (TestNeed* need : Placed<TestNeed>()) {
        // The switches are grouped by value, one chained assignment for those that are off and one
        // for those that are on. A new switch has to join the right chain, or InitEditor leaves it
        // as it is.
        need->testLevel = need->checkLevel = need->noGuid = need->showPhotoSliderValue = false;
        need->loadByResource = need->openGuidEquip = need->CloseGamePassWindow = need->loadModel = true;
        // Clears every chosen mission, so that no id from an earlier trial lingers.
        // StartRacingMission, for one, then does nothing until racingMissionID is typed again.
        need->specialMissionID = need->agentMissionID = need->photoMissionID = need->towerMissionID =
            need->racingMissionID = "";
    }
    for (GameController* game : Placed<GameController>()) {
        game->curVersion = VersionType::GP;
        game->useFirebaseLog = true;
        game->applyAB = game->localAB = false;
    }
    for (QVSDKManager* host : Placed<QVSDKManager>()) {
        host->gradingControl = host->commentcontrol = host->jackpotCostAd = host->spinCostAd = true;
        host->logDebug = false;
    }
    for (TaskMgr* day : Placed<TaskMgr>())
        day->dailyTaskNum = 6;
    for (WeekTaskMgr* week : Placed<WeekTaskMgr>())
        week->weekTaskNum = 6;
    for (WeaponManager* weapons : Placed<WeaponManager>()) {
        weapons->cameraKillBulletOld = true;
        weapons->applyRPGLock = false;
    }
    for (AgentMgr* agent : Placed<AgentMgr>()) {
        agent->useTestPath = false;
        agent->roundMax_Loop = 100;
    }
    for (PvpMgr* matches : Placed<PvpMgr>()) {
        matches->offLine = false;
        // Replaces the whole record with a default one, so nothing of the earlier player is left
        // in it.
        matches->self = {};
    }
    for (FPSPrinter* printer : Placed<FPSPrinter>())
        printer->m_showFPS = false;
    for (TimeMgr* clock : Placed<TimeMgr>())
        clock->useLocalTime = false;
    for (HighlightingMgr* outlines : Placed<HighlightingMgr>())
        outlines->apply = true;
}

} // namespace

DeveloperActions ShellActions() {
    // An entry with an empty body still has a use: its name is known, and a line that contains it
    // is not refused as a whole.
    return {
        {"InitEditor", "gives all switches the values with which the game is played", InitEditor},
        {"ClearSaveable", "forgets what is stored in code under saveableKey",
         [] { UPlayerUtils::DeleteKey(TestNeed::Instance()->saveableKey); }},
        {"TimeExchangeEditor", "tells timeLongEditor, seconds since 1970, as a local date",
         [] {
             TimeMgr& clock = *TimeMgr::Instance();
             // The date is kept in timeStrEditor as well as logged, so it remains there after the
             // answer is printed.
             clock.timeStrEditor = WriteDate(DateTimeUtil::TimeStampToDateTime(clock.timeLongEditor));
             Log::Information(clock.timeStrEditor);
         }},
        {"CheckAudiolistener", "names the objects that hear sound",
         [] {
             // One line for each listener found, so two lines mean that two objects hear at once.
             for (const sound::Listener* ears : Placed<sound::Listener>())
                 Log::ErrorByDesign("Audiolistener______" + ears->Object().name);
         }},
        {"ClearBundle", "closes the oldest bundle that was loaded on demand",
         [] { BundlesManager::Instance()->ClearBundle(); }},
        {"TestShowTip", "lets the word Test float up over the hub",
         [] {
             // The tip needs the hub as its parent. Without the hub panel there is nothing to
             // float over, and the order ends silently.
             if (ui::Group* hub = FairyUIManager::Instance()->GetPanelObj(PanelName::HomePanel))
                 ShowFloatingTip(*hub, "Test", {});
         }},
        {"CopyCuverDatas", "does nothing", [] {}},
    };
}
