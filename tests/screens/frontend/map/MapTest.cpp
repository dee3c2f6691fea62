/*
 * Plays the campaign map: which level it opens on, what its card demands, which warning stands
 * before a start and where each remedy leads and returns to. A typical test gives a save, opens
 * the map with lessons and offers switched off, taps a level or the card, and waits for a window
 * or for the loading to begin. Energy and coins are counted afterwards to show that nothing was
 * paid twice or too early. Some tests change rows of the loaded tables, which the map and the
 * rules then read like any others. Others ask Campaign and Readiness directly, without a window.
 */
#include "app/GameController.h"
#include "app/loading/LoadingSceneManager.h"
#include "app/ui/FairyUIManager.h"
#include "app/ui/payloads/Weapons.h"
#include "core/HouseNews.h"
#include "core/PanelName.h"
#include "core/TimeMgr.h"
#include "core/settings/TestNeed.h"
#include "core/settings/VariousTimesManager.h"
#include "data/rows/Missions.h"
#include "data/rows/Progress.h"
#include "data/saves/PlayerPrefsMgr.h"
#include "data/tables/ConfigManager.h"
#include "engine/base/DateText.h"
#include "engine/files/Preferences.h"
#include "main/Game.h"
#include "rules/arsenal/WeaponManager.h"
#include "rules/arsenal/dealing/Readiness.h"
#include "rules/arsenal/dealing/WeaponTrials.h"
#include "rules/economy/ItemManager.h"
#include "rules/progress/Campaign.h"
#include "rules/progress/MissionsManager.h"
#include "rules/services/QVSDKManager.h"
#include "screens/arsenal/library/WuqikuPanel.h"
#include "screens/arsenal/showing/ArsenalWays.h"
#include "screens/frontend/guide/GuidManager.h"
#include "support/GameTest.h"

namespace {

constexpr PanelName Map = PanelName::NewChoosePanel;

class MapTest : public GameTest {
protected:
    // Without a save the progress stays as it is and the map is just shown anew, for example after
    // a restart.
    void OpenMap(const std::string& save = "") { OpenScreen(Map, save); }
    /// As somebody who has had all lessons.
    void OpenScreen(PanelName screen, const std::string& save) {
        // All of this has to be in place before the window is shown. A restart clears the switch
        // for the lessons, so tests that want none come through here again.
        Give(save);
        TestNeed::Instance()->noGuid = true;
        QVSDKManager::Instance()->commentcontrol = false;
        WeaponManager::Instance()->PushWeapon = true;
        Show(screen);
    }
    static std::string Choice() { return Windows().curmissionEntity->id; }
    // Builds the path of a child on the sheet: Level(4, "btn_gift") gives "level4.btn_gift".
    static std::string Level(int level, const std::string& part = "btn_level") {
        return "level" + std::to_string(level) + "." + part;
    }
    // Opens a row of the loaded table for changes, so whoever looks it up later sees them too.
    // Both numbers count from 1 and must exist, as the pointer is dereferenced at once.
    static MissionEntity& Row(int chapter, int level) {
        return const_cast<MissionEntity&>(*ConfigManager::Instance()->GetMissionEntity(chapter, level));
    }
    // Returns as soon as the loading runs, not when the fight is there. Whoever wants to play has
    // to call AwaitFight next.
    std::string AwaitStart() {
        Wait("the start", [] { return LoadingSceneManager::IsLoading(); });
        return GameController::Instance()->CurMissionEntity()->id;
    }
    void AwaitMap() {
        Wait("the map", [] { return Sees(Map) && !LoadingSceneManager::IsLoading(); });
    }
    // Leaves a fight neither won nor lost, by loading the map directly.
    void ComeBack() {
        LoadingSceneManager::LoadUI(Map);
        AwaitMap();
    }
    // Return is pressed again at each look, because a single press may come too early to close the
    // window.
    void CloseRewards() {
        AwaitWindow(PanelName::GetRewardWindow);
        Wait("the rewards to go", [this] {
            Press("Return");
            return !Sees(PanelName::GetRewardWindow);
        });
    }
};

} // namespace

TEST_F(MapTest, ItOpensOnTheLevelAfterTheOneWonLast) {
    struct Case {
        const char *save, *lastWon, *opens;
    };
    // The cases build on one another, as an empty save keeps the progress. 1_3 leads to 1-4. A
    // level that does not exist (1_77), one beyond the progress (4_2) and plain rubbish fall back
    // to the level after the furthest win, here 1-15. After 1-30 the next chapter begins.
    for (const Case& c : {Case{"", nullptr, "Main_01_01"},
                          {"passed up to 1-14", nullptr, "Main_01_15"},
                          {"", "1_3", "Main_01_04"},
                          {"", "1_77", "Main_01_15"},
                          {"", "4_2", "Main_01_15"},
                          {"", "rubbish", "Main_01_15"},
                          {"passed up to 1-30", nullptr, "Main_02_01"},
                          {"passed up to 2-3", "0_0", "Main_02_04"}}) {
        Give(c.save);
        if (c.lastWon)
            Preferences::Current().SetText("KEY_LASTPLAY_CHAPTERANDLEVEL", c.lastWon);
        // The stored level counts only in a run that has seen a win. The restart below clears
        // this, so 1_3 no longer leads to 1-4 but the progress leads to 2-4.
        MissionsManager::Instance()->hasWonSinceStart = true;
        EXPECT_EQ(Campaign::NextLevel().id, c.opens);
    }
    Preferences::Current().SetText("KEY_LASTPLAY_CHAPTERANDLEVEL", "1_3");
    Restart();
    EXPECT_EQ(Campaign::NextLevel().id, "Main_02_04") << "an old level played yesterday";
}

TEST_F(MapTest, FromAWinOverTheGiftAndBetterPartsIntoTheNextLevel) {
    OpenMap("passed up to 1-5, holds weapon 101, 9000 coins, 5 energy");
    Tap(Map, Level(4));
    // Whole numbers are cut off at each division, so the steps must keep this order. With a
    // reduction of 50 it goes 21000, 210, 630 and ends at 315.
    EXPECT_EQ(TextOf(Map, "card.reward"),
              std::to_string(420 * QVSDKManager::Instance()->rewardReduce / 100 * 3 / 2));
    Tap(Map, Level(4, "btn_gift"));
    CloseRewards();
    // The gift alone brought 600 on top of the 9000.
    EXPECT_EQ(Count(ItemType::Coin), 9600);

    Give("passed up to 1-6");
    Show(Map);
    EXPECT_EQ(TextOf(Map, "card.reward"), "960");
    EXPECT_TRUE(IsOnPage(Map, "card.list_demands[0].state", "beyond"));
    Tap(Map, "card.btn_start");
    EXPECT_TRUE(IsOnPage(PanelName::LevelTipPanel, "list_demands[0].state", "reachable"));
    Tap(PanelName::LevelTipPanel, "btn_improve");
    AwaitWindow(PanelName::ShengjiPanel);
    EXPECT_FALSE(Sees(Map));
    // The weapon is perfected behind the map's back, while another window is open. The card has to
    // judge it anew on the way back.
    Give("perfected weapon 101");
    Run(1);
    Press("Escape");
    AwaitWindow(Map);
    EXPECT_TRUE(IsOnPage(Map, "card.list_demands[0].state", "met"));

    Tap(Map, "card.btn_start", 2);
    // Once the start has been tapped, keys must neither choose another level nor start a second
    // time. The single energy and the play count of 1 below prove it.
    Press("Return");
    Press("Left");
    EXPECT_EQ(AwaitStart(), "Main_01_07");
    EXPECT_EQ(Count(ItemType::Power), 4);
    EXPECT_EQ(MissionsManager::GetLevelPlayCountByStartMission("Main_01_07"), 1);
    AwaitFight();
    Win();
    Tap(PanelName::SuccessWindow, "btn_next");
    AwaitMap();
    EXPECT_EQ(Choice(), "Main_01_08");
    EXPECT_TRUE(CanTap(Map, "card.btn_start"));

    // Gifts taken are saved: the one of level 4 stays gone, while the one of level 6 still waits.
    Restart();
    OpenMap();
    EXPECT_FALSE(Sees(Map, Level(4, "btn_gift")));
    EXPECT_TRUE(Sees(Map, Level(6, "btn_gift")));
}

TEST_F(MapTest, AnOldLevelStaysChosenUntilItIsWon) {
    using enum PanelName;
    OpenMap("passed up to 1-14, holds weapon 119, 9 energy");
    Tap(Map, Level(6));
    const auto play = [this] {
        Tap(Map, "card.btn_start");
        EXPECT_EQ(AwaitStart(), "Main_01_06");
        AwaitFight();
    };
    play();
    // A defeat keeps the old level chosen. A win leads on to 1-7, the level after it, and not to
    // 1-15 where the progress stands, the second time as well.
    Lose(MissionFailType::MissionTimeout);
    Tap(FailedWindow, "btn_quit");
    AwaitMap();
    EXPECT_EQ(Choice(), "Main_01_06");
    for (const char* time : {"first", "second"}) {
        Tap(Map, Level(6));
        play();
        Win();
        Tap(SuccessWindow, "btn_next");
        AwaitMap();
        EXPECT_EQ(Choice(), "Main_01_07") << time;
    }
}

TEST_F(MapTest, EachWarningLeadsToItsRemedyAndBackToTheSameLevel) {
    using enum PanelName;
    struct Case {
        const char* weapon;
        PanelName warning;
        const char* button;
        PanelName remedy;
    };
    // The health asked for is out of reach in all three cases, but the gear is the last thing to
    // be named: first comes the wrong kind of weapon (201), then the weak one (102). Only 119,
    // which does the damage, gets as far as the warning of the gear.
    Row(1, 2).equipHealth = 5000;
    Row(1, 2).damage = 400;
    OpenMap("passed up to 1-3, 3 energy");
    Tap(Map, Level(2));
    for (const Case& c : {Case{"201", WeaponTipPanel, "btn_arsenal", WuqikuPanel},
                          {"102", LevelTipPanel, "btn_improve", WuqikuPanel},
                          {"119", LevelEquipTipWindow, "btn_improve", EquipmentPanel}}) {
        Give(std::string("holds weapon ") + c.weapon);
        Tap(Map, "card.btn_start");
        Tap(c.warning, c.button);
        AwaitWindow(c.remedy);
        EXPECT_FALSE(Sees(Map));
        Run(1);
        Press("Escape");
        AwaitWindow(Map);
        EXPECT_EQ(Choice(), "Main_01_02");
    }
    // Three starts were broken off at a warning, and none of them cost energy.
    EXPECT_EQ(Count(ItemType::Power), 3);

    Give("holds weapon 102");
    Tap(Map, "card.btn_start");
    Tap(LevelTipPanel, "btn_start", 2);
    EXPECT_EQ(AwaitStart(), "Main_01_02") << "without the warning of the gear";
}

TEST_F(MapTest, ItJudgesTheWeaponThatWillFight) {
    // With no health asked for, the list holds only demands on the weapon. An empty list then
    // means that his own weapon is not judged at all.
    Row(3, 12).equipHealth = Row(3, 13).equipHealth = 0;
    OpenMap("passed up to 3-11, holds weapon 101");
    EXPECT_EQ(Child<ui::List>(Map, "card.list_demands").Count(), 0) << "it hands out a launcher";
    EXPECT_FALSE(Sees(Map, "card.btn_upgrade"));

    OpenMap("perfected weapon 117, holds weapon 117");
    EXPECT_FALSE(Sees(Map, "card.btn_upgrade")) << "it has no better parts";

    Give("passed up to 3-12, holds weapon 101");
    // He still holds 101, which would not do. The card has to look at the weapon on trial.
    WeaponTrials::Begin("106");
    OpenMap();
    EXPECT_TRUE(IsOnPage(Map, "card.list_demands[0].state", "met")) << "on trial it is at its best";
}

TEST_F(MapTest, WhereOnlyHealthIsMissingUpgradeLeadsToTheGear) {
    using enum PanelName;
    // Weapon 119 is good enough for this level, so the raised health is the one thing lacking.
    Row(1, 4).equipHealth = 5000;
    OpenMap("passed up to 1-4, holds weapon 119, 9 energy");
    Tap(Map, Level(4));
    Tap(Map, "card.btn_upgrade");
    AwaitWindow(EquipmentPanel);
    Run(1);
    Press("Escape");
    AwaitWindow(Map);

    Tap(Map, "card.btn_start");
    Tap(LevelEquipTipWindow, "btn_start");
    EXPECT_EQ(AwaitStart(), "Main_01_04");
    AwaitFight();
    Lose(MissionFailType::PlayerDied);
    // The same button that elsewhere stands for upgrades leads to the gear here, because health
    // was what he died of.
    Tap(FailedWindow, "btn_shengji");
    AwaitWindow(EquipmentPanel);
}

TEST_F(MapTest, ToTheWeaponsLeadsToOneThatWillDo) {
    using enum PanelName;
    struct Case {
        const char *save, *button, *weapon;
        PanelName warning;
    };
    const auto shown = [this] {
        AwaitWindow(WuqikuPanel);
        // The leading colons pick the window class, since using enum has brought in an enumerator
        // of the same name.
        return WindowOf<::WuqikuPanel>(WuqikuPanel).SelectID();
    };
    // The third entry is the weapon that the library has to have selected. One that he already
    // owns goes first, and a level that asks for another kind gets one of that kind.
    for (const Case& c : {Case{"passed up to 1-6, owns weapon 102, holds weapon 101", "btn_improve", "102",
                               LevelTipPanel}, // better parts would do, too
                          {"passed up to 5-10, holds weapon 101", "btn_improve", "106", LevelTipPanel},
                          {"passed up to 5-11, holds weapon 108", "btn_arsenal",
                           "202", // dearer than 201, and good enough as it comes
                           WeaponTipPanel},
                          {"passed up to 5-21", "btn_arsenal", "207", WeaponTipPanel}}) {
        OpenMap(c.save);
        Tap(Map, "card.btn_start");
        Tap(c.warning, c.button);
        EXPECT_EQ(shown(), c.weapon) << c.save;
        // Has to be closed first, or the Escape below would not reach the library.
        if (Sees(GetRewardWindow)) // it lay on the map
            CloseRewards();
        Run(1);
        Press("Escape");
        AwaitWindow(Map);
    }
    EXPECT_TRUE(IsOnPage(Map, "card.list_demands[0].state", "another")) << "a rifle, however good";
    Tap(Map, "card.btn_upgrade");
    EXPECT_EQ(shown(), "207") << "better parts of a rifle would not help";

    // The held 201 does not fit an odd job, so the proposal must be a rifle, whose ids begin with
    // 1.
    OpenMap("passed up to 5-10, holds weapon 201");
    Tap(Map, "btn_odd");
    Tap(Map, "card.btn_upgrade");
    EXPECT_EQ(shown().front(), '1') << "an odd job takes any weapon, and no launcher would do";
}

TEST_F(MapTest, AShortageCountsByWhatItDoesInTheFight) {
    using enum PanelName;
    // For the last case: without this the warning of the gear could stand before the start.
    Row(10, 20).equipHealth = 0;
    OpenMap("passed up to 4-29, holds weapon 101");
    Tap(Map, "card.btn_start");
    EXPECT_EQ(TextOf(LevelTipPanel, "text_info"), Texts::Say("map_weak_boss", {"9"}));

    Restart();
    OpenMap("passed up to 5-20, holds weapon 106");
    Tap(Map, "card.btn_start");
    // The parts are made side by side, so the longest time counts and not the sum.
    EXPECT_EQ(TextOf(LevelTipPanel, "text_work"), "00:15:00") << "for the slowest part";

    Restart();
    OpenMap("passed up to 7-20, holds weapon 112");
    Tap(Map, "card.btn_start");
    EXPECT_EQ(TextOf(LevelTipPanel, "text_info"), Texts::Say("map_weak_shots", {"2"}));
    EXPECT_TRUE(TextOf(LevelTipPanel, "text_advice").starts_with("Adze"))
        << "its own parts cost eight times that";
    EXPECT_EQ(TextOf(LevelTipPanel, "price"), "47300");
    EXPECT_FALSE(Sees(LevelTipPanel, "work")) << "its first parts are fitted at once";
    Tap(LevelTipPanel, "btn_improve");
    AwaitWindow(WuqikuPanel);

    Restart();
    // A clip that is too small costs a reload but does not stop him, so no window comes up. Line
    // for line the same exception is made for Demand::Clip in the test of all levels.
    OpenMap("passed up to 10-19, perfected weapon 119, holds weapon 119, 3 energy");
    Tap(Map, "card.btn_start");
    EXPECT_EQ(AwaitStart(), "Main_10_20") << "he may have to reload there, and needs nothing for that";
}

TEST_F(MapTest, APartAtTheGunsmithsHasNoPriceAnyMore) {
    OpenMap("passed up to 1-3, holds weapon 110");
    const WeaponData& rifle = *WeaponManager::Instance()->GetCurWeaponData();
    // One point more than the rifle does now, so that an upgrade is called for. It must stand
    // before Readiness is asked, which names the part whose time is set below.
    Row(1, 2).damage = rifle.weaponProperty.damage + 1;
    const std::string part(NameOf(Readiness::For(Row(1, 2)).Parts()->parts.front()));
    Tap(Map, Level(2));
    // 30 minutes put the end 1800 seconds ahead, so the part is still being made. With 0 it is
    // ready to be fetched. The advice differs, but neither case may ask for money again.
    for (const auto& [minutes, says] : {std::pair(30, "upgrade_desc02"), {0, "upgrade_desc03"}}) {
        rifle.upgradeData->upgradeDic[part] =
            WriteDate(TimeMgr::Instance()->NowTime().AddSeconds(60 * minutes));
        Tap(Map, "card.btn_start");
        EXPECT_EQ(TextOf(PanelName::LevelTipPanel, "text_advice"), Texts::Say(says));
        EXPECT_FALSE(Sees(PanelName::LevelTipPanel, "price"));
        Tap(PanelName::LevelTipPanel, "btn_quit");
    }
}

TEST_F(MapTest, WhereAHitFellsFromTooFarNothingIsInTheWay) {
    // Takes the gear out of the question, so a start without a warning speaks for the weapon
    // alone.
    Row(8, 10).equipHealth = 0;
    OpenMap("passed up to 8-9, perfected weapon 120, holds weapon 120, 3 energy");
    Tap(Map, "card.btn_start");
    EXPECT_EQ(AwaitStart(), "Main_08_10");
}

TEST_F(MapTest, ALessonNamesTheUpgradesWhereTheLevelWouldLeadElsewhere) {
    const char* const save = "passed up to 1-6, owns weapon 119, holds weapon 101";
    OpenMap(save);
    EXPECT_EQ(TextOf(Map, "card.btn_upgrade"), Texts::Say("home_weapons"));
    Tap(Map, "card.btn_upgrade");
    AwaitWindow(PanelName::WuqikuPanel);
    EXPECT_TRUE(IsOnPage(PanelName::WuqikuPanel, "parts", "enough")) << "it only has to be taken along";
    // The same save a second time, but with Give and Show instead of OpenMap, because that would
    // switch the lessons off. The hand then changes both the words on the button and its way, from
    // the library to the upgrades.
    Restart();
    Give(save);
    Show(Map);
    Wait("the hand", [] { return GuidManager::Instance()->Target() == &Child(Map, "card.btn_upgrade"); });
    EXPECT_EQ(TextOf(Map, "card.btn_upgrade"), Texts::Say("home_UPGRADES"));
    Tap(Map, "card.btn_upgrade");
    AwaitWindow(PanelName::ShengjiPanel);
}

/// Whatever he holds. The library opens on a list in which the right one stands.
TEST_F(MapTest, InAllLevelsCardPlayAndLibrarySayTheSame) {
    Give("passed up to 10-30, perfected weapon 117");
    // A plain rifle, a perfected one and a launcher, so that weak parts, no better parts and the
    // wrong kind each meet the whole campaign.
    for (const char* weapon : {"101", "117", "204"}) {
        Give(std::string("holds weapon ") + weapon);
        for (int level = 0; level < MissionsManager::Chapters * MissionsManager::LevelsOfChapter; ++level) {
            // One running number is split into chapter and level, both counted from 1. With thirty
            // levels a chapter, 31 gives chapter 2, level 2.
            const MissionEntity& row = Row(level / MissionsManager::LevelsOfChapter + 1,
                                           level % MissionsManager::LevelsOfChapter + 1);
            SCOPED_TRACE(row.id + " with " + weapon);
            const Readiness ready = Readiness::For(row);
            const bool isWarned = !ready.IsWeaponEnough() || !ready.IsHealthEnough();
            // The card and the start must agree: he is warned exactly when a demand is unmet, save
            // for the clip, which the card may show as short without a warning.
            EXPECT_EQ(isWarned, std::ranges::any_of(ready.Demands(), [&](Demand demand) {
                          return !ready.IsMet(demand) && demand != Demand::Clip;
                      }));
            // Only where the way leads to the weapons is there a proposal to compare with the
            // library.
            if (ready.ToBetter() != Readiness::Way::Weapons)
                continue;
            const auto choice = ready.Best();
            // Must stop here on failure, as the choice is dereferenced next.
            ASSERT_TRUE(choice);
            const WeaponManager::Weapon& better = choice->weapon;
            EXPECT_NE(better->id, weapon);
            EXPECT_TRUE(row.recomWeapon.empty() ||
                        NameOf(WeaponManager::GetWeaponClassify(better->id)) == row.recomWeapon);
            // The list that the library opens on has to hold the proposed weapon. The cast throws
            // if the way carries another payload, which fails the test as well.
            EXPECT_EQ(std::any_cast<WuqiKuWindowItem>(WayToBetter(row)->payload).weapontype,
                      WeaponManager::GetWeaponType(better->id));
        }
    }
}

TEST_F(MapTest, TheFirstThreeLevelsCostNoEnergy) {
    // The border lies exactly between these two.
    EXPECT_EQ(Campaign::EnergyFor(Row(1, 3)), 0);
    EXPECT_EQ(Campaign::EnergyFor(Row(1, 4)), 1);
}

TEST_F(MapTest, ADoubleClickOnTheWayToItBeginsNoLevel) {
    OpenScreen(PanelName::HomePanel, "passed up to 1-6, meets Main_01_07, 5 energy");
    // Taken once before the first tap, so that the second one lands on the same spot of the
    // screen, whatever the map has put there by then. It must not press the start of the card.
    const glm::vec2 place = Child<ui::Button>(PanelName::HomePanel, "btn_campaign").InRoot().Middle();
    for (const char* showing : {"first", "second"}) {
        Wait("the hub", [this] { return CanTap(PanelName::HomePanel, "btn_campaign"); });
        TapAt(place);
        TapAt(place);
        Run(1);
        EXPECT_TRUE(CanTap(Map, "card.btn_start")) << showing;
        EXPECT_EQ(Count(ItemType::Power), 5) << showing;
        Press("Escape");
    }
}

TEST_F(MapTest, WhoStartsAtOnceIsLedIntoTheLevel) {
    Show(PanelName::ZhuangtaiWindow); // its energy flies to the button before the loading begins
    OpenScreen(PanelName::HomePanel, "passed up to 1-6, meets Main_01_07, 5 energy");
    // Both clicks go straight to the buttons with no waiting between them, so the start is pressed
    // the moment the map exists. Unlike the stray tap of the test before, this one has to count.
    Child<ui::Button>(PanelName::HomePanel, "btn_campaign").Click();
    Child<ui::Button>(Map, "card.btn_start").Click();
    EXPECT_EQ(AwaitStart(), "Main_01_07");
}

TEST_F(MapTest, AGiftWaitsForItsLevelAndEnergyIsNeverLowered) {
    OpenMap("passed up to 1-16, 2 energy");
    const int most = QVSDKManager::Instance()->maxPowerVip;
    // Level 22 is not reached yet, so its gift gives nothing.
    Tap(Map, Level(22, "btn_gift"));
    EXPECT_EQ(Count(ItemType::Power), 2);
    Run(4);
    Tap(Map, Level(8, "btn_gift"), 2);
    EXPECT_EQ(Count(ItemType::Power), most);
    CloseRewards();
    // At the limit or above it the gift is not taken and stays on the map. Setting 30 to the limit
    // would take energy away.
    for (const int energy : {most, 30}) {
        Give(std::to_string(energy) + " energy");
        Tap(Map, Level(16, "btn_gift"));
        EXPECT_EQ(Count(ItemType::Power), energy);
    }
    Give(std::to_string(most - 1) + " energy");
    // The gift fills up to the limit and says by how much: one below it leaves just 1.
    EXPECT_EQ(TextOf(Map, Level(16, "btn_gift")), "+1");
    Tap(Map, Level(16, "btn_gift")); // still there
    EXPECT_EQ(Count(ItemType::Power), most);
}

TEST_F(MapTest, TheWayToAnotherSheetTellsOfAGiftThere) {
    Give("passed up to 1-30");
    // Marks the gifts as taken but for the one at the end of the first chapter, so a badge can
    // only mean that one.
    for (const MissionEntity& level : ConfigManager::Instance()->lstMissionEntity)
        if (level.id != "Main_01_30")
            PlayerPrefsMgr::SaveGetMissionPassReward(level);
    OpenMap();
    EXPECT_EQ(Choice(), "Main_02_01");
    EXPECT_TRUE(Sees(Map, "btn_previous.badge"));
    Tap(Map, "btn_previous");
    Run(0.5);
    // Nothing waits on the second sheet, so the way there carries no badge even though the other
    // way did.
    EXPECT_FALSE(Sees(Map, "btn_next.badge"));
    Tap(Map, Level(30, "btn_gift"));
    CloseRewards();
    Tap(Map, "btn_next");
    Run(0.5);
    EXPECT_FALSE(Sees(Map, "btn_previous.badge"));
}

TEST_F(MapTest, AWeaponThatLiesOnTheMapIsNotSold) {
    // He could pay for a weapon with these coins, so an unchanged sum shows that he was given it.
    OpenMap("passed up to 4-11, holds weapon 106, 99999 coins");
    Tap(Map, "card.btn_upgrade");
    CloseRewards();
    EXPECT_TRUE(WeaponManager::Instance()->CheckWeaponUnlock("201"));
    EXPECT_EQ(Count(ItemType::Coin), 99999);
}

TEST_F(MapTest, WhoGoesToAnOddJobWithALauncherIsAsked) {
    OpenMap("passed up to 3-20, holds weapon 201, 5 energy");
    Tap(Map, "btn_odd");
    Tap(Map, "card.btn_start");
    EXPECT_TRUE(Sees(PanelName::WeaponTipPanel));
    // The question comes before the energy is taken.
    EXPECT_EQ(Count(ItemType::Power), 5);
}

TEST_F(MapTest, ASideTaskStaysChosenAndAnOddJobIsDrawnAnew) {
    OpenMap("passed up to 1-8, holds weapon 101, perfected weapon 101, 5 energy");
    // Level 21 is not reached, so its side task cannot be chosen and the choice stays on 1-9.
    Tap(Map, Level(21, "side1"));
    EXPECT_EQ(Choice(), "Main_01_09");
    Run(4);
    Tap(Map, Level(9, "side1"));
    EXPECT_EQ(Windows().sideEntity->id, "Main_01_51");
    EXPECT_EQ(MissionsManager::Instance()->chooseChapterAndLevel, "1_51");
    Tap(Map, "card.btn_start");
    EXPECT_EQ(AwaitStart(), "Main_01_51");
    AwaitFight();
    ComeBack();
    EXPECT_EQ(Windows().uiType, SelectType::Side);

    // Both are read before the start, which raises the count and after which another job may be
    // drawn.
    const int begun = MissionsManager::SpecialLevelCount();
    const std::string job = Campaign::OddJobOf(1)->id;
    Give("holds weapon 119");
    Tap(Map, "btn_odd");
    EXPECT_EQ(Windows().uiType, SelectType::Special);
    Tap(Map, "card.btn_start");
    EXPECT_EQ(AwaitStart(), job);
    AwaitFight();
    ComeBack();
    EXPECT_EQ(Choice(), "Main_01_09");
    EXPECT_EQ(MissionsManager::SpecialLevelCount(), begun + 1);
    // Of the 5, the side task took one and the odd job another.
    EXPECT_EQ(Count(ItemType::Power), 3);
}

TEST_F(MapTest, NoGiftLiesUnderTheNameOfAnEnemy) {
    // Set before the map opens, so that it opens on the last chapter, from which the loop below
    // goes back sheet by sheet.
    TestNeed::Instance()->testLevel = true;
    OpenMap();
    // Gathers the visible marks of one kind on the present sheet, with their places in root
    // coordinates so that they can be laid over each other.
    const auto marks = [](const std::string& part) {
        std::vector<std::pair<int, ui::Rect>> all;
        for (int level = 1; level <= MissionsManager::LevelsOfChapter; ++level)
            if (Sees(Map, Level(level, part)))
                all.emplace_back(level, Child(Map, Level(level, part)).InRoot());
        return all;
    };
    for (int chapter = MissionsManager::Chapters; chapter > 0; --chapter) {
        const auto names = marks("name");
        ASSERT_EQ(names.size(), 1u);
        for (const char* gift : {"btn_gift", "btn_spin"})
            for (const auto& [level, place] : marks(gift)) {
                const glm::vec2 hidden = names.front().second.Common(place).size;
                // An overlap of one unit of area passes as touching: 4 by 0.2 is fine, 4 by 2 is
                // not.
                EXPECT_LE(hidden.x * hidden.y, 1) << gift << " of " << chapter << "-" << level;
            }
        // The first sheet has none before it. Half a second lets the sheet turn before its marks
        // are measured.
        if (chapter > 1)
            Tap(Map, "btn_previous"), Run(0.5);
    }
}

TEST_F(MapTest, ANewChapterIsToldOnceAndTheKeysLeadThroughIt) {
    Give("passed up to 1-30, holds weapon 101");
    Windows().SetNewChapterTip();
    OpenMap();
    AwaitWindow(PanelName::GameTipWindow);
    Press("Down");
    EXPECT_EQ(Choice(), "Main_02_01");
    EXPECT_EQ(TextOf(Map, "btn_back"), "The Harbour");
    Run(1);
    Press("Return");
    AwaitGone(PanelName::GameTipWindow);
    // The first Right stays on 2-1, as 2-2 is still closed. Left crosses over to the sheet before,
    // and Right comes back the same way.
    for (const auto& [key, level] : {std::pair("Right", "Main_02_01"),
                                     {"Left", "Main_01_30"},
                                     {"Left", "Main_01_29"},
                                     {"Right", "Main_01_30"},
                                     {"Right", "Main_02_01"},
                                     {"Down", "Main_02_01"}}) {
        // No button may be framed yet, or the key would move the frame instead of the choice.
        EXPECT_FALSE(GetGame().root.Framed());
        Press(key);
        RunFrames(2);
        EXPECT_EQ(Choice(), level) << key;
    }
    EXPECT_TRUE(GetGame().root.Framed()) << "what leads along no road leads to a button";
    Press("Escape");
    AwaitWindow(PanelName::HomePanel);
    Tap(PanelName::HomePanel, "btn_campaign");
    Run(1);
    EXPECT_FALSE(Sees(PanelName::GameTipWindow));
    EXPECT_EQ(Choice(), "Main_02_01");
    Press("Left");
    Press("Return");
    EXPECT_EQ(AwaitStart(), "Main_01_30");
}

TEST_F(MapTest, TheHandWaitsForOtherWindowsAndLeadsToTheFirstUpgrade) {
    Give("passed up to 1-4, 500 coins");
    // Lies over the map from the start, so the hand must hold back until it is closed.
    ItemManager::ShowRewardWindow("Item_Coin_1");
    Show(Map);
    Run(1);
    EXPECT_EQ(GuidManager::Instance()->Target(), nullptr);
    CloseRewards();
    Wait("the hand", [] { return GuidManager::Instance()->Target() != nullptr; });
    Tap(Map, "card.btn_upgrade");
    AwaitWindow(PanelName::ShengjiPanel);
    EXPECT_FALSE(Sees(Map));
    Tap(PanelName::GameTipWindow, "card.btn_ok");
    Tap(PanelName::ShengjiPanel, "btn_upgrade_coin");
    Tap(PanelName::ShengjiPanel, "btn_return");
    AwaitWindow(Map);
}

TEST_F(MapTest, TheWheelButtonLeadsToTheFirstThatIsLeftAndGoesWithTheLast) {
    OpenMap("passed up to 1-12");
    // Compares addresses, as both sides point into the same table.
    EXPECT_EQ(Campaign::FirstWheel(), &Row(1, 6));
    Tap(Map, Level(6, "btn_spin"));
    AwaitWindow(PanelName::NewSpinPanel);
    // The key belongs to the wheel now and must not move the choice on the map beneath it.
    Press("Left");
    EXPECT_EQ(Choice(), "Main_01_13");
    Tap(PanelName::NewSpinPanel, "btn_return");
    AwaitGone(PanelName::NewSpinPanel);

    for (const int level : {6, 12}) {
        EXPECT_TRUE(Sees(Map, "btn_spin"));
        PlayerPrefsMgr::SetSpinIsOver(Row(1, level));
        // Tells the open map that a wheel is done. It has to drop the mark without being shown
        // again.
        EngineNotifications::RaiseSpinRefreshCallback();
        EXPECT_FALSE(Sees(Map, Level(level, "btn_spin")));
    }
    EXPECT_FALSE(Sees(Map, "btn_spin"));
}

TEST_F(MapTest, TheWheelButtonLeadsToAFreeTurnFirst) {
    Give("passed up to 1-12");
    // Uses up only the free turn, not the wheel. 1-12 then goes first as it still has one, and
    // when neither has, the earlier wheel leads again.
    PlayerPrefsMgr::SetNormalSpinisOver(Row(1, 6));
    EXPECT_EQ(Campaign::FirstWheel(), &Row(1, 12));
    PlayerPrefsMgr::SetNormalSpinisOver(Row(1, 12));
    EXPECT_EQ(Campaign::FirstWheel(), &Row(1, 6));
}
