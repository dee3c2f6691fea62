#include "app/bundles/BundlesManager.h"
#include "app/ui/ShellFixture.h"
#include "screens/frontend/title/Register.h"
#include "screens/frontend/title/StartPanel.h"

class TitleTest : public ShellTest {
protected:
    TitleTest() { RegisterTitle(); }
    StartPanel& Open() {
        windows().ShowPanelNew(PanelName::StartPanel);
        Run(0.6);
        return Get<StartPanel>(PanelName::StartPanel);
    }
};

TEST_F(TitleTest, SaysHowToStartInEveryLanguage) {
    StartPanel& title = Open();
    EXPECT_EQ(title.btn_start->GetText(), "Click to start");
    GameManager::Instance()->SetLanguage("German");
    EngineNotifications::RaiseOnLanageChange();
    EXPECT_EQ(title.btn_start->GetText(), "Klicken zum Starten");
}

TEST_F(TitleTest, TheStartIsLockedUntilItsBundlesAreLoaded) {
    GameController::Instance()->applyAB = true;
    BundlesManager& bundles = *BundlesManager::Instance();
    Run(0.1);
    bundles.preloadProgress = 40;
    const StartPanel& title = Open();
    EXPECT_EQ(title.bar_load->Value(), 40);
    EXPECT_EQ(title.btn_start->GetText(), "");
    EXPECT_FALSE(title.btn_start->IsOnScreen());
    bundles.preloadProgress = 100;
    Run(0.4);
    EXPECT_FALSE(bundles.bundlesPreloaded);
    Run(0.3);
    EXPECT_TRUE(bundles.bundlesPreloaded);
    EXPECT_EQ(title.btn_start->GetText(), "Click to start");
    EXPECT_TRUE(title.btn_start->IsOnScreen());
}

TEST_F(TitleTest, AManifestThatCannotBeReadLocksNothing) {
    GameController::Instance()->applyAB = true;
    const StartPanel& title = Open();
    Run(1);
    EXPECT_TRUE(title.btn_start->IsOnScreen());
    EXPECT_FALSE(title.bar_load->IsOnScreen());
}
