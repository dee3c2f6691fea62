#include "app/GameController.h"
#include "app/bundles/BundlesManager.h"
#include "app/loading/LoadingSceneManager.h"
#include "data/tables/ConfigManager.h"
#include "gameplay/missions/story/MainController.h"
#include "gameplay/shooting/weapons/WeaponController.h"
#include "host/AabResControler.h"
#include "main/ScriptedPlayer.h"
#include "main/TestPackage.h"
#include "rules/arsenal/WeaponManager.h"
#include "rules/progress/MissionsManager.h"

namespace {

using enum PanelName;

/// The game runs from bundles: what lies in one is nowhere else in the package.
class BundleRoadTest : public testing::Test {
protected:
    BundleRoadTest() {
        const std::string game = R"("type": "GameController")";
        std::string start = package_.Read("scenes/Start.json");
        package_.Replace("scenes/Start.json",
                         start.replace(start.find(game), game.size(), game + R"(, "applyAB": true)"));
        AabResControler::Forget();
    }

    static std::string Level() {
        return MainController::Instance ? MainController::Instance->GetMissionID() : "";
    }

private:
    const TestPackage package_{"templates/Bundles/", "templates/people/", "templates/cutscenes/",
                               "scenes/Chapter"};
    const Preferences preferences_;
};

TEST_F(BundleRoadTest, LeadsFromTheTitleThroughTheFirstLevels) {
    const LogWatch log;
    ScriptedPlayer player;
    player.StartGame();
    ASSERT_EQ(Level(), "Main_01_01");
    player.Shoot("Milo Brass");
    player.Tap(SuccessWindow, "btn_next");
    player.AwaitFight();
    ASSERT_EQ(Level(), "Main_01_02");
    player.Shoot("Pim Sorrel");
    player.Tap(SuccessWindow, "btn_next");
    player.AwaitFight();
    ASSERT_EQ(Level(), "Main_01_03");
    EXPECT_TRUE(log.Errors().empty()) << testing::PrintToString(log.Errors());
}

/// Its bundle has to be fetched, and later ones push it out.
TEST_F(BundleRoadTest, TheWeaponOfThePlayerComesAlong) {
    ScriptedPlayer player;
    player.AwaitWindow(StartPanel);
    for (const char* level : {"Main_01_01", "Main_01_02", "Main_01_03"})
        MissionsManager::Instance()->RegisterMainPass(level);
    WeaponManager::Instance()->SelectWeapon("102");
    player.StartGame();
    for (const char* level : {"Main_01_02", "Main_01_01"}) {
        player.Wait("the end of the switch", [] { return !LoadingSceneManager::IsLoading(); });
        GameController::Instance()->SetCurMissionEntity(ConfigManager::Instance()->GetMissionEntity(level));
        LoadingSceneManager::LoadScene();
        player.Wait(level, [level] { return Level() == level; });
        player.AwaitFight();
        ASSERT_NE(MissionCtrl::Weapon(), nullptr) << level;
        EXPECT_EQ(MissionCtrl::Weapon()->GetWeaponData()->id, "102");
    }
}

} // namespace
