/*
 * Drives the title panel through simulated time and checks when the start button gives way to a
 * loading bar. Open shows the panel and runs 0.6 s, so a test looks at the state after that time.
 * The bundle tests set applyAB and preloadProgress by hand, then let time run so that the panel
 * can take the new values up.
 */
#include "app/GameController.h"
#include "app/bundles/BundlesManager.h"
#include "core/PanelName.h"
#include "main/TestPackage.h"
#include "screens/frontend/title/StartPanel.h"
#include "support/StageTest.h"

class TitleTest : public StageTest {
protected:
    StartPanel& Open() {
        Windows().ShowPanelNew(PanelName::StartPanel);
        Run(0.6);
        return WindowOf<StartPanel>(PanelName::StartPanel);
    }
};

TEST_F(TitleTest, SaysHowToStartInEveryLanguage) {
    StartPanel& title = Open();
    EXPECT_EQ(title.btn_start->GetText(), "Click to start");
    Give("speaks de");
    EXPECT_EQ(title.btn_start->GetText(), "Klicken zum Starten");
}

TEST_F(TitleTest, TheStartIsLockedUntilItsBundlesAreLoaded) {
    GameController::Instance()->applyAB = true;
    BundlesManager& bundles = *BundlesManager::Instance();
    Run(0.1);
    bundles.preloadProgress = 40;
    const StartPanel& title = Open();
    EXPECT_EQ(title.bar_load->Value(), 40);
    EXPECT_FALSE(title.btn_start->IsOnScreen());
    bundles.preloadProgress = 100;
    // A full bar is not yet the end: bundlesPreloaded is still unset after 0.4 s and set after 0.7
    // s, and the start button returns with it.
    Run(0.4);
    EXPECT_FALSE(bundles.bundlesPreloaded);
    Run(0.3);
    EXPECT_TRUE(bundles.bundlesPreloaded);
    EXPECT_EQ(title.btn_start->GetText(), "Click to start");
    EXPECT_TRUE(title.btn_start->IsOnScreen());
}

// Bases are built in the order they are listed, so TestPackage stands before the stage of
// TitleTest begins and outlives it.
class TitleWithoutManifestTest : private TestPackage, public TitleTest {
protected:
    TitleWithoutManifestTest() : TestPackage{"Bundles/Manifest"} {}
};

TEST_F(TitleWithoutManifestTest, LocksNothing) {
    BundlesManager::Instance()->DestroyNow(); // has begun without bundles
    const LogWatch log;
    GameController::Instance()->applyAB = true;
    const StartPanel& title = Open();
    Run(1);
    EXPECT_TRUE(title.btn_start->IsOnScreen());
    EXPECT_FALSE(title.bar_load->IsOnScreen());
    EXPECT_TRUE(log.Has("manifest of the bundles"));
}
