/*
 * Plays the game with its content coming from bundles, and checks that levels, weapons, gear and
 * races arrive when they are needed and are let go afterwards. Most tests set up a save with Give,
 * start a level or open a window, and wait until the content is there. Waiting matters, because a
 * bundle may arrive many frames after it was asked for. Some tests restart the game to see what is
 * found on the disk or left out of the package.
 */
#include "app/bundles/BundlesManager.h"
#include "core/PanelName.h"
#include "core/settings/TestNeed.h"
#include "data/rows/Missions.h"
#include "data/tables/ConfigManager.h"
#include "engine/ui/contents/Holder.h"
#include "gameplay/missions/story/MainController.h"
#include "gameplay/racing/RacingCtrl.h"
#include "gameplay/shooting/weapons/WeaponController.h"
#include "host/HostService.h"
#include "main/RunsFromBundles.h"
#include "rules/arsenal/WeaponManager.h"
#include "rules/progress/offers/CardMgr.h"
#include "screens/arsenal/library/WuqikuPanel.h"
#include "support/GameTest.h"

#include <nlohmann/json.hpp>

namespace {

using enum PanelName;

// RunsFromBundles comes first among the bases, so it is constructed before GameTest and destroyed
// after it; the game then finds the bundles from its start to its end.
class BundleRoadTest : private RunsFromBundles, public GameTest {
protected:
    /// From the next start on it has to be fetched.
    void LeaveOut(const char* name) {
        // Marks the bundle as not included and writes the manifest back. The restart is needed
        // because the running game has already read the old one. A name that matches no bundle
        // changes nothing.
        auto manifest = nlohmann::json::parse(Read("Bundles/Manifest"));
        for (auto& bundle : manifest["Bundles"])
            if (bundle["Name"] == name)
                bundle["Included"] = false;
        Replace("Bundles/Manifest", manifest.dump());
        Restart();
    }
    // Gives an empty text outside the story levels, so a comparison fails with a message instead
    // of reading through a null pointer.
    static std::string Level() {
        return MainController::Instance ? MainController::Instance->GetMissionID() : "";
    }
};

TEST_F(BundleRoadTest, LeadsFromTheTitleThroughTheFirstLevels) {
    // Made before the game starts, so that errors from the first loading are caught too.
    const LogWatch log;
    StartGame();
    ASSERT_EQ(Level(), "Main_01_01");
    Shoot("Milo Brass");
    Tap(SuccessWindow, "btn_next");
    AwaitFight();
    ASSERT_EQ(Level(), "Main_01_02");
    Shoot("Pim Sorrel");
    Tap(SuccessWindow, "btn_next");
    AwaitFight();
    ASSERT_EQ(Level(), "Main_01_03");
    EXPECT_TRUE(log.Errors().empty()) << testing::PrintToString(log.Errors());
}

TEST_F(BundleRoadTest, LeadsOutOfAChapterPastItsOffersAndPosters) {
    Give("passed up to 1-29, holds weapon 102"); // the first rifle is perfect after this level
    StartMission("Main_01_30");
    Win();
    Tap(SuccessWindow, "list_partAds[0]");
    Tap(PartAdsWindow, "btn_close");
    // From here on a film ends in failure, so the second tap on the offer must bring no part and
    // open no window.
    HostService::Current()->films.outcome = desk::Films::Outcome::Failed;
    Tap(SuccessWindow, "list_partAds[0]", 2);
    Wait("the film to fail", [] { return !HostService::Current()->films.IsRunning(); });
    // Leaves a second in which a wrongly opened window would appear.
    Run(1);
    EXPECT_TRUE(Sees(SuccessWindow, "list_partAds[2]") && !Sees(PartAdsWindow));

    Tap(SuccessWindow, "btn_next", 2);
    AwaitWindow(ChapterOverPanel);
    EXPECT_EQ(TextOf(ChapterOverPanel, "com_info.text_price"), "8250");
    Tap(ChapterOverPanel, "btn_next", 3);
    AwaitWindow(ChapterStartPanel);
    EXPECT_EQ(TextOf(ChapterStartPanel, "com_info1.text_age"), "Age: 58");
    EXPECT_EQ(TextOf(ChapterStartPanel, "com_info3.text_price"), "12300");
    AwaitGone(ChapterStartPanel);
    // Either menu may follow the chapter, so the first one seen is enough.
    Wait("the menus", [] { return Sees(NewChoosePanel) || Sees(GamePassPanel); });
}

/// Its bundle has to be fetched, and later ones push it out.
TEST_F(BundleRoadTest, TheWeaponOfThePlayerComesAlong) {
    Give("passed up to 1-3, holds weapon 102");
    Tap(StartPanel, "btn_start");
    // Goes to the second level and back to the first, so the weapon has to be there after a change
    // of level as well.
    for (const char* level : {"Main_01_02", "Main_01_01"}) {
        StartMission(level);
        ASSERT_EQ(Level(), level);
        // Stops the test here, as the next line reads through the pointer.
        ASSERT_NE(MissionCtrl::Weapon(), nullptr) << level;
        EXPECT_EQ(MissionCtrl::Weapon()->GetWeaponData()->id, "102");
    }
}

TEST_F(BundleRoadTest, AnExtraMissionComesWithTheChapterWhoseLevelItPlays) {
    Give("passed up to 2-10, holds weapon 102");
    // Request is asked again on each try and turns true once everything has arrived; only then is
    // the level started.
    Wait("its bundles",
         [] { return BundlesManager::Instance()->Request(BundledContent::Mission, "Main_11_01"); });
    StartMission("Main_11_01");
    EXPECT_EQ(Level(), "Main_11_01");
}

TEST_F(BundleRoadTest, ALentRifleArrivesFromAfarAndFromTheDisk) {
    Give("passed up to 1-1");
    const auto lend = [&] {
        // Writes the trial weapon into the loaded table itself. A restart reads the tables anew,
        // so lend has to be called again after it.
        const_cast<LevelEntity*>(ConfigManager::Instance()->GetLevelEntity("Main_01_02"))->trialWeapon =
            "102";
        LoadMission("Main_01_02");
        AwaitWindow(ActivityWeaponWindow);
    };
    lend();
    Wait(
        "the offer",
        [&] {
            // A tip may lie over the offer while the rifle is fetched. It is closed on each try
            // until the button can be reached.
            if (Sees(GameTipWindow))
                Press("Return");
            return CanTap(ActivityWeaponWindow, "btn_ads");
        },
        10);
    Tap(ActivityWeaponWindow, "btn_ads");
    Wait(
        "the rifle", [] { return MissionCtrl::Weapon()->GetWeaponData()->id == "102"; }, 20);
    CardMgr::Instance()->Use(std::make_shared<WeaponTrial>(106, 5));
    // Checked in the same frame as the use of the card: the old rifle stays in hand until the new
    // one has arrived.
    EXPECT_EQ(MissionCtrl::Weapon()->GetWeaponData()->id, "102") << "this one is still on its way";
    Wait(
        "the late rifle", [] { return MissionCtrl::Weapon()->GetWeaponData()->id == "106"; }, 20);
    // The rifle was fetched before the restart, so this time its model comes from the disk.
    Restart();
    lend();
    Wait(
        "its model",
        [] { return Child<ui::Holder>(ActivityWeaponWindow, "graph_weapon.graph").Held() != nullptr; }, 20);
}

TEST_F(BundleRoadTest, TheWeaponDoesNotPushOutTheSceneAndWhatWasLeftIsFreed) {
    Give("passed up to 1-3, holds weapon 102");
    BundlesManager& bundles = *BundlesManager::Instance();
    // The weapon is loaded first, which makes it older than the three scenes that follow.
    Wait("the weapon", [&] { return bundles.Request(BundledContent::Weapon, "102"); });
    Run(2);
    for (const char* scene : {"Chapter1_Harbour", "Chapter1_Square", "Chapter1_Terrace_Night"}) {
        bundles.LoadBundleScene(scene, [](BundleState*) {});
        Run(0.2);
    }
    StartMission("Main_01_02");
    const Templates& templates = GetWorld().templates;
    // Clears as many times as bundles may be loaded, so each one that can go has had its turn. The
    // scene being played must be passed over.
    for (int i = 0; i < bundles.maxLoadedBundles; ++i)
        bundles.ClearBundle();
    EXPECT_TRUE(templates.Holds("scenes/Chapter1_Harbour")) << "it stands";
    StartMission("Main_01_03");
    // The next level plays elsewhere, so the harbour is no longer held back and has to be gone.
    EXPECT_FALSE(templates.Holds("scenes/Chapter1_Harbour"));
    // Going back shows that a freed scene can be loaded again.
    StartMission("Main_01_02");
}

TEST_F(BundleRoadTest, ARaceBringsItsRoadItsVanAndItsFigures) {
    const LogWatch log;
    StartMission("Racing_01_01");
    // The road is laid bit by bit, so the test waits until it reaches beyond 40 before it looks
    // for the figures.
    Wait("some road", [] { return RacingCtrl::Instance->maxDis > 40; });
    EXPECT_FALSE(MissionCtrl::Current()->AllNpcList.empty());
    EXPECT_TRUE(log.Errors().empty()) << testing::PrintToString(log.Errors());
}

TEST_F(BundleRoadTest, TheLibraryFetchesTheWeaponThatIsLookedAt) {
    Give("passed up to 1-3, holds weapon 101");
    Show(PanelName::WuqikuPanel);
    Tap(PanelName::WuqikuPanel, "list_weapon[6]");
    // The using enum above also brings in an enumerator called WuqikuPanel, so the class needs its
    // leading colons.
    const auto& library = WindowOf<::WuqikuPanel>(PanelName::WuqikuPanel);
    Wait("the model", [&] { return library.Weapon() != nullptr; });
    EXPECT_EQ(library.Weapon()->name, "Mallet_Shop");
    EXPECT_FALSE(Sees(PanelName::WuqikuPanel, "graph_weapon.com_download"));
}

TEST_F(BundleRoadTest, TheWardrobeWaitsForItsBundles) {
    // Must come before Give, because it restarts the game with the changed manifest.
    LeaveOut("gear_12");
    Give("owns gear 12");
    TestNeed::Instance()->noGuid = true;
    Show(EquipmentPanel);
    EXPECT_TRUE(Sees(EquipmentPanel, "Com_Download"));
    Tap(EquipmentPanel, "list_item[0]");
    Tap(EquipmentUpgradeWinow, "btn_equip");
    // The gear is now worn, so the new start has to dress the player in something that came from a
    // fetched bundle.
    Restart();
    StartGame();
}

TEST_F(BundleRoadTest, TheRangeOpensWhenItsBundlesHaveArrived) {
    Give("passed up to 1-3");
    Show(ActivityPanel);
    EXPECT_TRUE(Sees(ActivityPanel, "list_mode[0].Com_Download"));
    // Confirming the tip starts the wait for the bundles; the download sign must be gone before
    // the mode can be chosen.
    Tap(GameTipWindow, "card.btn_ok");
    EXPECT_FALSE(Sees(ActivityPanel, "list_mode[0].Com_Download"));
    Tap(ActivityPanel, "list_mode[0]");
    Tap(ActivityPanel, "btn_play");
    AwaitFight();
}

} // namespace
