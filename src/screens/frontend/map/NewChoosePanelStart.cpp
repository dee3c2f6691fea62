// From the press on the start button into the mission.
#include "app/GameController.h"
#include "app/bundles/BundlesManager.h"
#include "app/loading/LoadingSceneManager.h"
#include "app/ui/FairyUIManager.h"
#include "core/PanelName.h"
#include "core/settings/TestNeed.h"
#include "core/settings/VariousTimesManager.h"
#include "data/rows/Missions.h"
#include "rules/economy/EntryFee.h"
#include "rules/progress/Campaign.h"
#include "rules/progress/MissionsManager.h"
#include "rules/side/ExMissionMgr.h"
#include "screens/arsenal/offers/WeaponTipPanel.h"
#include "screens/frontend/map/LevelWarnings.h"
#include "screens/frontend/map/NewChoosePanel.h"
#include "screens/frontend/status/ZhuangtaiWindow.h"

void NewChoosePanel::StartPressed() {
    // A second press during the departure or while a scene loads must not begin another start.
    if (isDeparting_ || LoadingSceneManager::IsLoading())
        return;
    // When a warning is up, the start goes on from that window's answer, if the player wants it
    // all the same.
    if (!Warn())
        Fetch();
}

/// Of the first thing that is amiss, and only of that.
bool NewChoosePanel::Warn() {
    FairyUIManager& windows = *FairyUIManager::Instance();
    const MissionEntity* mission = Mission();
    // A race has no mission to measure the weapon or gear against, so it starts without a warning.
    if (!mission || TestNeed::Instance()->checkLevel)
        return false;
    // Leads to Fetch and not back to StartPressed, which would raise the same warning again.
    // WhileAlive ties the answer to the life of this window.
    const PanelAction anyway = WhileAlive([this] { Fetch(); });
    const Readiness ready = Readiness::For(*mission);
    if (!ready.HasRightClass())
        windows.ShowPanelNew(PanelName::WeaponTipPanel, WeaponTipWindowItem{anyway, ready.wanted});
    else if (!ready.IsWeaponEnough()) {
        VariousTimesManager::Instance()->SetGameTipTimes(DemandTip); // it says the same
        const MissionsManager& missions = *MissionsManager::Instance();
        windows.ShowLevelTipPanel({.entity = mission,
                                   .yesAction = anyway,
                                   .gunCheck = missions.ContrastWeaponAndChapterData(*mission),
                                   .maxgunCheck = missions.ContrastWeaponMaxAndChapterData(*mission)});
    } else if (!ready.IsHealthEnough())
        windows.ShowPanelNew(PanelName::LevelEquipTipWindow, LevelEquipTipWindowItem{mission, anyway});
    else
        return false;
    return true;
}

/// In every frame, until all is here or the player chooses something else.
void NewChoosePanel::Fetch() {
    // The call can also come late, from a warning or the energy window, when the map is already
    // hidden or its choice gone.
    if (!choice_ || !mainUI->IsVisible())
        return;
    BundlesManager& bundles = *BundlesManager::Instance();
    const BundledContent content = Mission() ? BundledContent::Mission : BundledContent::Racing;
    const std::string& id = link_ ? link_->missionId : choice_->id;
    // Request is made only for content that is not ready, and if it answers true there is no wait
    // either. Otherwise isFetching_ stays set and OnFrame calls again.
    isFetching_ = !bundles.IsReady(content, id) && !bundles.Request(content, id);
    if (isFetching_)
        return card.ShowDownload(bundles.GetDownloadState(content, id));
    // Puts the card back to its usual state after ShowDownload.
    Redraw();
    Pay();
}

void NewChoosePanel::Pay() {
    // Tested again because Fetch also arrives from frames and from other windows, past the test in
    // StartPressed.
    if (isDeparting_ || LoadingSceneManager::IsLoading())
        return;
    // Once the energy window is agreed to, the start resumes at Fetch, which checks the content
    // again and then asks for the fee anew.
    const auto askForEnergy = [this] {
        FairyUIManager::Instance()->ShowPowerWindow({.yesAction = WhileAlive([this] { Fetch(); })});
    };
    // Extra missions share one fixed price, while the others are priced by mission. The departure
    // hangs on the payment as its callback.
    EntryFee::Pay(
        ItemType::Power, link_ ? ExMissionMgr::Energy : Campaign::EnergyFor(*choice_), [this] { Depart(); },
        askForEnergy, CostType::MainLine);
}

/// The map takes no press from here on. An odd job is drawn anew when the player comes back.
void NewChoosePanel::Depart() {
    // Taken before choice_ may be cleared below. The callback refers to the table's row and not to
    // the member, so it still names the right mission when it runs.
    const MissionEntity& mission = *choice_;
    const SelectType type = FairyUIManager::Instance()->uiType;
    isDeparting_ = true;
    mainUI->SetTouchable(false);
    if (link_)
        return ZhuangtaiWindow::StartMissionOpen([link = link_] { ExMissionMgr::StartGame(*link); });
    if (type == SelectType::Special) {
        // With no choice left, the next opening falls back to the story instead of the job just
        // begun.
        choice_ = nullptr;
        MissionsManager::Instance()->OddJobBegun(chapter_);
    }
    ZhuangtaiWindow::StartMissionOpen([&mission] {
        // The mission is set before the scene loads, so that loading finds it in place.
        GameController::Instance()->SetCurMissionEntity(&mission);
        MissionsManager::SetLevelPlayCountByStartMission(mission.id);
        LoadingSceneManager::LoadScene();
    });
}
