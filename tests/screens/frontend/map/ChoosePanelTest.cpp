/*
 * Plays through the choice of side jobs: photo jobs, the candy yard and the way back to the tab
 * that a fight was started from. The tab to open on is handed over in the window manager's
 * PassIndex, which the window reads on opening. Offers on the way depend on flags in the managers
 * that a test raises just before showing the window, and the tests check when such an offer comes
 * and whether it comes again.
 */
#include "app/GameController.h"
#include "app/ui/FairyUIManager.h"
#include "core/PanelName.h"
#include "core/settings/TestNeed.h"
#include "core/settings/VariousTimesManager.h"
#include "data/rows/Modes.h"
#include "data/tables/ConfigManager.h"
#include "gameplay/missions/MissionCtrl.h"
#include "rules/progress/MissionsManager.h"
#include "rules/services/QVSDKManager.h"
#include "rules/side/PhotoMgr.h"
#include "rules/side/TowerDefenseMgr.h"
#include "support/GameTest.h"

namespace choose_panel_test {

constexpr PanelName Choice = PanelName::ChoosePanel, Map = PanelName::NewChoosePanel;

class ChoosePanelTest : public GameTest {
protected:
    ChoosePanelTest() {
        TestNeed::Instance()->noGuid = true;
        QVSDKManager::Instance()->commentcontrol = false;
    }
    // The index must be set before Show, because the window takes it up while opening and puts it
    // back to 0, as the first test checks.
    void OpenAt(int tab) {
        Windows().PassIndex = tab;
        Show(Choice);
    }
};

TEST_F(ChoosePanelTest, APhotoJobIsPlayedAndMarked) {
    constexpr int weekOfMasks = 4;
    Give("passed up to 1-9");
    OpenAt(weekOfMasks);
    EXPECT_EQ(Windows().PassIndex, 0);
    Tap(Choice, "list_jobs[1]");
    AwaitFight();
    // Entry 1 of the data belongs to row 1 of the list that was tapped, so both numbers have to
    // change together.
    const std::string job = PhotoMgr::Instance()->GetPhotoDataList().at(1).missionId;
    EXPECT_EQ(MissionCtrl::Current()->GetMissionID(), job);
    Win();
    AwaitWindow(PanelName::SuccessWindow);
    Tap(PanelName::GetRewardWindow, "btn_close"); // the first one brings a box
    Tap(PanelName::SuccessWindow, "btn_next");
    AwaitWindow(Choice);
    EXPECT_TRUE(PhotoMgr::Instance()->CheckPass(job));
    EXPECT_TRUE(IsOnPage(Choice, "tab", "photos")) << "from where one came";
    Tap(Choice, "btn_missions");
    Tap(Choice, "list_jobs[0]");
    EXPECT_TRUE(Sees(Map));
}

TEST_F(ChoosePanelTest, TheWayBackFromABriefingLeadsToTheTabThatOneCameFrom) {
    Give("passed up to 2-1");
    VariousTimesManager::Instance()->SetMissionSuccessTimes("Main_01_01"); // or no briefing waits for him
    for (const char* page : {"photos", "candy"}) {
        Show(Choice);
        Tap(Choice, std::string("btn_") + page);
        Tap(Choice, "list_jobs[0]");
        AwaitWindow(PanelName::MissionBiefingPanel);
        // This window may or may not come. It gets one second to do so and is then closed, as it
        // would lie over the pause button.
        if (GetWorld().RunUntil([] { return Sees(PanelName::ActivityWeaponWindow); }, 1))
            Tap(PanelName::ActivityWeaponWindow, "btn_quit");
        Tap(PanelName::MissionBiefingPanel, "btn_pause");
        Tap(PanelName::PauseWindow, "btn_quit");
        AwaitWindow(Choice);
        EXPECT_TRUE(IsOnPage(Choice, "tab", page)) << page;
    }
}

TEST_F(ChoosePanelTest, AWonLevelBringsAPartForLessOnce) {
    Give("passed up to 1-9, owns weapon 101, holds weapon 101");
    // The offer needs a level just fought, a weapon in hand and the raised flag. The second
    // showing finds the offer used up.
    GameController::Instance()->SetCurMissionEntity(ConfigManager::Instance()->GetMissionEntity(1, 9));
    VariousTimesManager::Instance()->canCheckUpDiacount = true;
    Show(Choice);
    AwaitWindow(PanelName::UpDiscountWindow);
    Tap(PanelName::UpDiscountWindow, "btn_close");
    Show(Choice);
    EXPECT_FALSE(Sees(PanelName::UpDiscountWindow));
}

TEST_F(ChoosePanelTest, TheYardStartsAndItsFilmIsOfferedToWhoHasWonAllOfToday) {
    constexpr int winterFair = 5;
    Give("passed up to 1-9");
    RestartAt("2021-12-24");
    // The date has to be the day of the restart, or these sums would not be those of today.
    const TowerData full{.prevPlayDate = "2021-12-24", .todayCandyNum = 300, .todayMoneyNum = 600};
    for (const bool isFull : {false, true}) {
        if (isFull)
            TowerDefenseMgr::Instance()->Load(&full);
        // Raised anew in each round. An offer that is shown lowers it, while one that does not
        // come leaves it for later, hence the !isFull below.
        MissionsManager::Instance()->sugarPushReady = true;
        OpenAt(winterFair);
        Tap(Choice, "btn_candy");
        EXPECT_EQ(Sees(PanelName::AdsSugarWindow), isFull);
        EXPECT_EQ(MissionsManager::Instance()->sugarPushReady, !isFull);
    }
    Tap(PanelName::AdsSugarWindow, "btn_close");
    Tap(Choice, "list_jobs[0]");
    AwaitFight();
    EXPECT_EQ(MissionCtrl::Current()->GetMissionID(), GameController::Instance()->CurTowerEntity()->id);
    Run(1); // the fight has taken the keys
    Press("Escape");
    Tap(PanelName::PauseWindow, "btn_quit");
    AwaitWindow(Choice);
    // Leaves the offer a second in which it could come, since its absence is what counts.
    Run(1);
    EXPECT_FALSE(Sees(PanelName::AdsSugarWindow)) << "he has run away";
    EXPECT_TRUE(IsOnPage(Choice, "tab", "candy"));
    Tap(Choice, "list_jobs[0]");
    AwaitFight();
    // The yard is won by holding out until the time is up, so almost none is left. Unlike the
    // flight before, this win brings the offer.
    MissionCtrl::Current()->missionTime = 0.1f;
    Tap(PanelName::SuccessWindow, "btn_next");
    AwaitWindow(PanelName::AdsSugarWindow);
}

} // namespace choose_panel_test
