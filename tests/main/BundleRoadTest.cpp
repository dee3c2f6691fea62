// The game out of bundles: what lies in one is nowhere else in the package.
#include "app/GameController.h"
#include "app/bundles/BundlesManager.h"
#include "app/loading/LoadingSceneManager.h"
#include "app/ui/FairyUIManager.h"
#include "arsenal/WeaponManager.h"
#include "data/tables/ConfigManager.h"
#include "engine/files/Files.h"
#include "engine/ui/Ui.h"
#include "gameplay/missions/story/MainController.h"
#include "gameplay/shooting/weapons/WeaponController.h"
#include "host/AabResControler.h"
#include "main/ScriptedPlayer.h"
#include "progress/MissionsManager.h"
#include "support/TemporaryFolder.h"

namespace {

namespace fs = std::filesystem;
using enum PanelName;

class BundleRoadTest : public testing::Test {
protected:
    BundleRoadTest() {
        const Resources& all = Resources::Packed();
        for (const auto& entry : fs::recursive_directory_iterator(all.Folder())) {
            const fs::path file = entry.path().lexically_relative(all.Folder());
            if (entry.is_directory())
                fs::create_directories(package_ / file);
            else if (!IsBundled(file.string()))
                fs::create_symlink(entry, package_ / file);
        }
        SwitchOn();
        AabResControler::Forget();
        resources_.emplace(package_);
    }

private:
    static bool IsBundled(const std::string& file) {
        return std::ranges::any_of(
            std::to_array<std::string_view>(
                {"templates/Bundles/", "templates/people/", "templates/cutscenes/", "scenes/Chapter"}),
            [&](std::string_view start) { return file.starts_with(start); });
    }
    void SwitchOn() const {
        const fs::path start = package_ / "scenes/Start.json";
        std::string text = ReadFile(start.string()).value();
        const std::string game = R"("type": "GameController")";
        text.replace(text.find(game), game.size(), game + R"(, "applyAB": true)");
        fs::remove(start);
        WriteFile(start, text);
    }

    const TemporaryFolder folder_;
    const fs::path package_ = folder_.path / "package";
    std::optional<Resources> resources_;
    const Preferences preferences_;
};

TEST_F(BundleRoadTest, LeadsFromTheTitleThroughTheFirstLevels) {
    const LogWatch log;
    ScriptedPlayer player;
    player.AwaitWindow(StartPanel);
    EXPECT_FALSE(BundlesManager::Instance()->bundlesPreloaded);
    player.StartGame();
    ASSERT_EQ(MainController::Instance->GetMissionID(), "Main_01_01");
    player.Shoot("Milo Brass");
    player.Tap(SuccessWindow, "btn_next");
    player.AwaitFight();
    ASSERT_EQ(MainController::Instance->GetMissionID(), "Main_01_02");
    player.Shoot("Pim Sorrel");
    player.Tap(SuccessWindow, "btn_next");
    player.AwaitFight();
    ASSERT_EQ(MainController::Instance->GetMissionID(), "Main_01_03");
    EXPECT_TRUE(BundlesManager::Instance()->HasBundles());
    EXPECT_TRUE(log.Errors().empty()) << testing::PrintToString(log.Errors());
}

/// One that must be fetched first.
TEST_F(BundleRoadTest, TheWeaponOfThePlayerComesAlong) {
    ScriptedPlayer player;
    player.AwaitWindow(StartPanel);
    for (const char* level : {"Main_01_01", "Main_01_02", "Main_01_03"})
        MissionsManager::Instance()->RegisterMainPass(level);
    WeaponManager::Instance()->SelectWeapon("102");
    player.StartGame();
    player.game.world.Run(1);
    for (const char* level : {"Main_01_02", "Main_01_01"}) {
        GameController::Instance()->SetCurMissionEntity(ConfigManager::Instance()->GetMissionEntity(level));
        LoadingSceneManager::LoadScene();
        player.Wait(level, [&] {
            return MainController::Instance && MainController::Instance->GetMissionID() == level;
        });
        player.AwaitFight();
        ASSERT_NE(MissionCtrl::Weapon(), nullptr) << level;
        EXPECT_EQ(MissionCtrl::Weapon()->GetWeaponData()->id, "102");
    }
}

} // namespace
