/*
 * Holds the ways out of a mission that the windows of pause and loss share. RestartPrice decides
 * whether there is a restart and what it costs. RestartMission has that paid through EntryFee:
 * BeginAnew follows the payment, AskForEnergy the lack of it, and a yes there leads back into
 * RestartMission. Whatever would load a scene first checks that none is loading.
 */
#include "screens/fight/results/Restart.h"

#include "app/GameController.h"
#include "app/ModeRules.h"
#include "app/loading/LoadingSceneManager.h"
#include "app/ui/FairyUIManager.h"
#include "core/settings/VariousTimesManager.h"
#include "gameplay/missions/MissionCtrl.h"
#include "rules/economy/EntryFee.h"
#include "rules/progress/Campaign.h"
#include "rules/progress/MissionsManager.h"

namespace {

constexpr int PriceAfterLoss = 1;

/// Beginning costs nothing either.
bool IsFree() {
    const ModeRules& mode = ModeRules::Current();
    const MissionEntity* level = GameController::Instance()->CurMissionEntity();
    return mode.isFree || (level && mode.isCampaign && Campaign::EnergyFor(*level) == 0);
}

void BeginAnew(RestartFrom from) {
    FairyUIManager& windows = *FairyUIManager::Instance();
    // The window that asked goes first, then those the mode fights in, and the camera in any mode.
    windows.HidePanelNew(from == RestartFrom::Loss ? PanelName::FailedWindow : PanelName::PauseWindow);
    for (const PanelName panel : ModeRules::Current().fightsIn)
        windows.HidePanelNew(panel);
    windows.HidePanelNew(PanelName::CameraFightPanel, {}, true);
    // A restart from the pause leaves this as it is.
    if (from == RestartFrom::Loss)
        VariousTimesManager::Instance()->canUseFreeGPS = true;
    LoadingSceneManager::LoadScene();
}

void AskForEnergy(RestartFrom from) {
    FairyUIManager::Instance()->ShowPowerWindow({.yesAction = [from] { RestartMission(from); }});
}

} // namespace

/// A scene that was opened by itself belongs to no mission, so nothing leads into it again.
std::optional<int> RestartPrice(RestartFrom from) {
    if (LoadingSceneManager::Instance()->loadType != LoadType::Scene)
        return {};
    const std::optional<int> price =
        from == RestartFrom::Loss ? PriceAfterLoss : ModeRules::Current().restartPrice;
    // Being free lowers a price to 0 but never creates a restart: a loss that costs 1 becomes 0,
    // an empty price stays empty.
    return price && IsFree() ? 0 : price;
}

bool RestartMission(RestartFrom from) {
    const std::optional<int> price = RestartPrice(from);
    // The price is tested before it is read, and the loading before anything is paid, so a second
    // press costs nothing.
    return price && !LoadingSceneManager::IsLoading() &&
           EntryFee::Pay(
               ItemType::Power, *price, [from] { BeginAnew(from); }, [from] { AskForEnergy(from); },
               CostType::MainLine);
}

bool ReStartRacingLoop() {
    return !LoadingSceneManager::IsLoading() && EntryFee::Pay(ItemType::Ticket, 1, [] {
        // As from a pause, which hides PauseWindow; the race has a pause window of its own that
        // must go separately.
        BeginAnew(RestartFrom::Pause);
        FairyUIManager::Instance()->HidePanelNew(PanelName::RacingPauseWindow, {},
                                                 true); // it stays otherwise
    });
}

bool HasWayOut() {
    const ModeRules& mode = ModeRules::Current();
    // Outside the story the mode alone decides; in the story level 1-3 must be passed as well.
    return mode.canPause && (!mode.isStory || MissionsManager::Instance()->CheckMissionPass(1, 3));
}

void ShowWaysOut() {
    if (const MissionCtrl* mission = MissionCtrl::Current())
        FairyUIManager::Instance()->ShowPanelNew(mission->WaysOut());
}

bool IsPaused() {
    const MissionCtrl* mission = MissionCtrl::Current();
    return mission && mission->CurMissionState() == MissionState::Paused;
}

void GoOnFromPause() {
    // Without this check a press before the fight would set the mission to sniping too early.
    if (IsPaused())
        MissionCtrl::Current()->SetCurMissionState(MissionState::Sniping);
}

bool LeaveMission(PanelName panel, TiaoZhuanType reason, ActionItemBase payload) {
    if (LoadingSceneManager::IsLoading())
        return false;
    LoadingSceneManager::LoadUI(panel, reason, std::move(payload));
    return true;
}
