/*
 * Checks the bridge between the game and its host: settings the host sends, films that pay,
 * interstitials, shop payments, gifts by mail and logged events. The tests call QVSDKManager,
 * steer the films through HostService, and read the outcome from a reward counter, the purse and
 * the log. A film pays some time after it was asked for, so frames or world time have to run
 * between asking and checking. The log is watched for the whole of a test, so line counts add up
 * from one step to the next.
 */
#include "app/GameController.h"
#include "app/audio/AudioManager.h"
#include "core/DebugUtil.h"
#include "core/PanelName.h"
#include "core/TimeMgr.h"
#include "core/settings/TestNeed.h"
#include "data/rows/Economy.h"
#include "data/rows/Missions.h"
#include "data/tables/ConfigManager.h"
#include "engine/sound/Sounds.h"
#include "host/GameEvents.h"
#include "host/HostService.h"
#include "host/VXRSDK.h"
#include "rules/liveops/tasks/TaskMgr.h"
#include "rules/services/QVSDKManager.h"
#include "support/GameTest.h"

namespace {

class HostServicesTest : public GameTest {
protected:
    // Debug mode is static and outlives the test. One test has the host switch it off, which would
    // leave later tests without their error lines.
    ~HostServicesTest() override { DebugUtil::SetDebugMode(true); }

    static QVSDKManager& Bridge() { return *QVSDKManager::Instance(); }
    static desk::Films& Films() { return HostService::Current()->films; }
    static int FilmsInTasks() { return TaskMgr::Instance()->GetDailyTaskDatas()->taskDataList[1].times; }
    // Relies on the answer coming before checkIsVideoReady returns: without one, value() throws
    // and the test fails.
    static bool IsFilmReady() {
        std::optional<bool> ready;
        VXRSDK::checkIsVideoReady([&](bool is) { ready = is; });
        return ready.value();
    }
    void AskForFilm() {
        Bridge().ShowAdAndVideo(-6, [this] { ++rewards; });
    }
    // Counts lines, not occurrences: a line that holds the text twice counts once.
    long Lines(std::string_view part) const {
        return std::ranges::count_if(log.Lines(),
                                     [&](const LogLine& line) { return line.text.find(part) != part.npos; });
    }

    const LogWatch log;
    int rewards = 0;
};

TEST_F(HostServicesTest, TheHostsValuesReplaceTheAuthoredOnes) {
    EXPECT_EQ(Bridge().videoCoin, 2000) << "the first list came unasked";
    EXPECT_FALSE(Bridge().commentcontrol);

    // The values come in mixed forms: the text "7" is read as the number 7, while 0 and 2 both
    // switch their settings off. Keys that are not in the list keep the value they had.
    HostService::DeliverPackageList(R"({"param": {"logDebug": 0, "pushInterval": "7", "spinCostAd": 2}})");
    EXPECT_EQ(Bridge().pushInterval, 7);
    EXPECT_FALSE(Bridge().spinCostAd);
    EXPECT_TRUE(Bridge().jackpotCostAd) << "was not sent";
    EXPECT_EQ(Bridge().videoCoin, 2000);
    DebugUtil::LogError("unheard");
    EXPECT_FALSE(log.Has("unheard"));
    EXPECT_TRUE(log.Has("log Debug:False"));
}

TEST_F(HostServicesTest, AFilmPaysOnceAtItsEndAndTheGameStandsStillBeneathIt) {
    // A scale other than 1 shows that the film gives back the scale it found instead of setting
    // the normal one.
    TimeMgr::SetTimeScale(0.5f);
    const double before = GetWorld().clock.now;
    EXPECT_TRUE(IsFilmReady());
    AskForFilm();
    // Asked while the first film runs, this one neither pays nor counts: there is one reward and
    // one film at the end.
    AskForFilm();
    EXPECT_FALSE(IsFilmReady());
    GetWorld().Run(14.5, 0.5);
    EXPECT_EQ(rewards, 0);
    // An exact comparison is right here, as the game's clock must not move at all under the film.
    EXPECT_EQ(GetWorld().clock.now, before);
    GetWorld().Run(20, 0.5);
    EXPECT_EQ(rewards, 1);
    EXPECT_EQ(FilmsInTasks(), 1);
    EXPECT_EQ(GetWorld().clock.scale, 0.5f);
    Restart();
    // The number of films is still known after a restart.
    EXPECT_EQ(Films().Number(), 1);
}

TEST_F(HostServicesTest, AFilmThatIsNotWatchedPaysNothingAndHangsNothing) {
    using enum desk::Films::Outcome;
    for (const auto outcome : {Shown, Failed, Unanswered, NotReady}) {
        Films().outcome = outcome;
        AskForFilm();
        // A film that is merely shown stays open until it is closed, and closing it early pays
        // nothing.
        if (outcome == Shown)
            Films().Close();
        RunFrames(3);
        EXPECT_EQ(GetWorld().clock.scale, 1);
        // Neither number can fall below zero, so a sum of 0 means that both are 0.
        EXPECT_EQ(rewards + FilmsInTasks(), 0);
    }
    Films().outcome = Watched;
    AskForFilm();
    EXPECT_EQ(rewards, 0) << "never inside the call";
    RunFrames();
    EXPECT_EQ(rewards, 1);
}

TEST_F(HostServicesTest, AFilmSilencesTheGameAndLeavesItsSwitchesAlone) {
    sound::Sounds speakers(sound::Sounds::Output::Memory);
    const auto isHeard = [&] {
        AudioManager::Instance()->PlaySound(UISound::Alert);
        RunFrames(2);
        // What is heard first is dropped and only the next stretch is judged, where one sample
        // beyond 0.001 in either direction counts as sound.
        speakers.Hear(0.05);
        return std::ranges::any_of(speakers.Hear(0.1),
                                   [](float sample) { return std::abs(sample) > 0.001f; });
    };
    AskForFilm();
    EXPECT_FALSE(isHeard());
    // The silence must not come from the player's own switches, or they would have to be restored
    // after the film.
    EXPECT_TRUE(AudioManager::Instance()->Sound() && AudioManager::Instance()->Music());
    Films().Close();
    EXPECT_TRUE(isHeard());
}

TEST_F(HostServicesTest, InterstitialsFollowStoryLevelsAndCostNoTime) {
    for (const auto& [id, placement] :
         {std::pair("Main_01_20", "120"), {"Main_01_21", "5"}, {"Main_02_02", "6"}}) {
        Bridge().ShowAdLevel(ConfigManager::Instance()->GetMissionEntity(id));
        // The closing quote belongs to the search: without it, placement "5" would also be found
        // in a longer number that starts with 5.
        EXPECT_EQ(Lines(std::string(R"(interstitial {"placement":")") + placement + '"'), 1) << id;
    }
    Bridge().ShowAdLevel(nullptr);
    Bridge().ShowAdLevel(ConfigManager::Instance()->GetMissionEntity("Special_01_01"));
    // Neither no mission nor a special one adds a line to the three from above.
    EXPECT_EQ(Lines("interstitial"), 3);
    EXPECT_FALSE(Films().IsRunning());
}

TEST_F(HostServicesTest, AShopEntryIsPaidAsItsRowSays) {
    Films().outcome = desk::Films::Outcome::Watched;
    struct Case {
        const char* priceType;
        float price;
        std::string result;
        // The defaults are the purse each case starts with, so only rows that take something name
        // other numbers: 100 coins less 60 leave 40, and 10 diamonds less 10 leave 0.
        int coins = 100, diamonds = 10;
    };
    for (const Case& each : {Case{"Coin", 60, "bought", 40},
                             {"Coin", 101, "refused"},
                             {"Diamond", 10, "bought", 100, 0},
                             {"Diamond", 11, "refused"},
                             {"Free", 5, "bought"},
                             {"Ads", 5, "bought"},
                             {"Money", 1, "refused"}}) {
        // Sets the purse anew, so what one row spent is not missing in the next.
        Give("100 coins, 10 diamonds");
        ShopEntity row;
        row.priceType = each.priceType;
        row.price = each.price;
        // Both callbacks append, so a second call or a call of both would show in the text.
        std::string result;
        Bridge().BuyShopEntity(
            row, [&] { result += "bought"; }, [&] { result += "refused"; });
        // The row paid with a film is answered only in a later frame.
        RunFrames();
        EXPECT_EQ(std::tuple(result, Count(ItemType::Coin), Count(ItemType::Diamond)),
                  std::tuple(each.result, each.coins, each.diamonds))
            << each.priceType << each.price;
    }
    // Of all the rows, only the one with "Ads" shows a film.
    EXPECT_EQ(FilmsInTasks(), 1);
}

TEST_F(HostServicesTest, AMailGrantsWhatMakesSense) {
    Give("0 diamonds");
    const std::vector<std::string> gifts{"Other",        "Item_77_1",   "Item_101_-5",  "Item_101_x",
                                         "Item_101_5_5", "Gift_101_50", "Weapon_202_1", "Level_402_1"};
    Bridge().GiveReward(gifts);
    // Refused are the unknown kind, the unknown item, the negative count, the count that is no
    // number and the code with a part too many.
    EXPECT_EQ(Lines("this gift cannot be given"), 5);
    EXPECT_EQ(Count(ItemType::Diamond), 50 + 180) << "the weapon is owned from the start";
    EXPECT_TRUE(TestNeed::Instance()->testLevel && TestNeed::Instance()->noGuid &&
                TestNeed::TestUnlockAllLevel());
    AwaitWindow(PanelName::GetRewardWindow);
}

TEST_F(HostServicesTest, LogsAndEventsAreLinesOfTheLog) {
    Give("passed up to 1-10");
    EXPECT_EQ(Lines("event pass_level_10"), 1);
    Bridge().HomeLog(3, 107, true, 5, 600, 10);
    EXPECT_TRUE(
        log.Has(R"(home {"page":"3","maxlevel":"107","need":"1","diamond":"5","cash":"600","energy":"10"})"));
    // The highest level is not among the arguments: 110 stands for the progress to 1-10 given
    // above.
    Bridge().LevelLog(1, true, 4, 2, "103", 7, 1, 0);
    EXPECT_TRUE(log.Has(
        R"({"level":"1","grade":"4","ranking":"2","weapon":"103","kill":"7","death":"1","revive":"0",)"
        R"("maxlevel":"110"})"));
    GameEvents::sendGameStart(99);
    GameEvents::sendGameResult(101, false);
    // Level 99 is part of the event's name, while level 101 is sent as a parameter under a common
    // name.
    EXPECT_TRUE(log.Has("zLevelStart_99") && log.Has(R"(zLevelFail {"param":"lv_101")"));
    EXPECT_FALSE(log.Has("zLevelFail_101"));

    GameController::Instance()->useFirebaseLog = false;
    Bridge().SendStreamEvent(StreamEventType::SugarShop, "3");
    EXPECT_FALSE(log.Has("SugarShop"));

    // The restart follows each pass, so the second pass shows that events already sent are
    // remembered across starts.
    for (int start = 0; start < 2; ++start, Restart()) {
        Bridge().GuideLog(GuideStep::GuideGetWeapon);
        GameEvents::sendEnterRolePage();
    }
    EXPECT_EQ(Lines(R"(guide {"step":"5"})"), 1);
    EXPECT_EQ(Lines("enter_role_page"), 1);
}

} // namespace
