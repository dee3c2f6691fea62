// What is offered and shown after a mission, and the bundles that lead into one.
#include "app/GameManager.h"
#include "app/ui/FairyUIManager.h"
#include "app/ui/payloads/Films.h"
#include "core/PanelName.h"
#include "core/settings/VariousTimesManager.h"
#include "data/rows/Missions.h"
#include "data/tables/ConfigManager.h"
#include "engine/ui/Ui.h"
#include "gameplay/missions/MissionCtrl.h"
#include "gameplay/missions/story/MissionJudgeController.h"
#include "gameplay/shooting/weapons/WeaponController.h"
#include "rules/arsenal/WeaponManager.h"
#include "rules/progress/Campaign.h"
#include "rules/progress/MissionsManager.h"
#include "rules/progress/ModeBundles.h"
#include "rules/progress/offers/UpgradeOffers.h"
#include "rules/services/QVSDKManager.h"
#include "support/GameTest.h"

namespace after_the_fight_test {

using enum PanelName;

// Missions are won or lost through the real windows, and the tests follow what comes up next:
// gifts, advice, offers for a film, posters, the rating and the bundles to load. Give prepares the
// saved progress first, then a mission is started, and taps lead from window to window, so the
// order of the steps is part of what is tested. Restart stands for closing and reopening the game,
// and shows what was really saved.
class AfterTheFightTest : public GameTest {
protected:
    /// What covers the reason at once would be seen before the press.
    void LoseFightAndTryAgain() {
        AwaitFight();
        Lose(MissionFailType::TargetArrived);
        AwaitWindow(FailedWindow);
        Run(1);
        ASSERT_TRUE(CanTap(FailedWindow, "btn_restart"));
        Tap(FailedWindow, "btn_restart", 2);
        RunFrames(3);
    }
    static const UpgradeData& Parts() { return WeaponManager::Instance()->GetCurUpgradeData(); }
    // The sum of the five part levels rises by one whichever part is improved, so a test needn't
    // know which part an offer holds.
    static int Levels() {
        return Parts().ammoLevel + Parts().bodyLevel + Parts().clipLevel + Parts().muzzleLevel +
               Parts().scopeLevel;
    }
};

TEST_F(AfterTheFightTest, TheBriefingTellsOfTheHintOnceForEachMission) {
    Give("passed up to 3-10, perfected weapon 119, holds weapon 119, 50 energy");
    LoadMission("Main_02_04");
    // The same mission is lost twice, and only the first new try may bring the tip. It has to be
    // closed on that pass, or it would still cover the briefing.
    for (const bool isFirst : {true, false}) {
        LoseFightAndTryAgain();
        AwaitWindow(MissionBiefingPanel);
        Run(1);
        EXPECT_EQ(Sees(GameTipWindow), isFirst);
        if (isFirst)
            Tap(GameTipWindow, "card.btn_ok");
    }
    // The tip is counted by mission, so another one still has its own.
    EXPECT_TRUE(VariousTimesManager::Instance()->CheckShowFailFreeGpsTip("Main_02_05", true));
}

TEST_F(AfterTheFightTest, TheWinThatOpensTheOffersShowsNoneYet) {
    Give("passed up to 1-4, holds weapon 101");
    StartMission("Main_01_05");
    Win();
    AwaitWindow(SuccessWindow);
    EXPECT_FALSE(Sees(SuccessWindow, "list_partAds"));
    // The offers are open as soon as the mission is won. It is only this result window that leaves
    // them out.
    EXPECT_FALSE(UpgradeOffers::Draw().empty());
}

TEST_F(AfterTheFightTest, NothingIsOfferedForARifleThatTheWinHasPerfected) {
    Give("passed up to 1-29, holds weapon 101");
    StartMission("Main_01_30");
    Win();
    AwaitWindow(SuccessWindow);
    EXPECT_FALSE(Sees(SuccessWindow, "list_partAds"));
    EXPECT_TRUE(UpgradeOffers::IsFree()) << "the day's free level waits for another";
}

TEST_F(AfterTheFightTest, WhoClosesTheGameBeforeTheResultHasWonAllTheSame) {
    Give("passed up to 1-4, 0 coins");
    StartMission("Main_01_05");
    Win();
    // Two frames are too few for the result to open, so coins counted here were paid by the win
    // itself and not by the window.
    RunFrames(2);
    EXPECT_FALSE(Sees(SuccessWindow));
    const int paid = Count(ItemType::Coin);
    EXPECT_GT(paid, 0);
    Restart();
    EXPECT_TRUE(MissionsManager::Instance()->CheckMissionPass("Main_01_05"));
    // The same sum after the restart means the pay was neither lost nor given a second time.
    EXPECT_EQ(Count(ItemType::Coin), paid);
}

TEST_F(AfterTheFightTest, TheClipIsFreeAndOneMorePartCostsAFilm) {
    Give("passed up to 1-5, holds weapon 101");
    // Both are copied as numbers, because Parts refers to the live data that the upgrades change.
    const int clip = Parts().clipLevel, levels = Levels();
    StartMission("Main_01_06");
    Win();
    AwaitWindow(SuccessWindow);
    Run(1);
    EXPECT_FALSE(Sees(GuidPanel)) << "the result is read first";
    Run(4);
    EXPECT_FALSE(CanTap(SuccessWindow, "btn_next")) << "the hand points at the gift";
    // The first entry is the free clip, which needs no film. The name it leaves behind joins the
    // weapon's id and the part: "|101clip".
    Tap(SuccessWindow, "list_partAds[0]", 2);
    Tap(PartAdsWindow, "btn_close", 2);
    EXPECT_EQ(Parts().clipLevel, clip + 1);
    EXPECT_EQ(GameManager::Instance()->UpgradedPartsName.Get(), "|101clip");

    Run(1);
    EXPECT_FALSE(Sees(PartUpWindow)) << "the same stands beside the result";
    EXPECT_EQ(Child<ui::List>(SuccessWindow, "list_partAds").Count(), 3);
    // This entry is raised only after a film. The sum is then two above the start while the clip
    // is still one above, so the second level went to another part.
    Tap(SuccessWindow, "list_partAds[1]", 2);
    WatchFilm();
    Tap(PartAdsWindow, "btn_close");
    EXPECT_EQ(Levels(), levels + 2);
    EXPECT_EQ(Parts().clipLevel, clip + 1);
    EXPECT_FALSE(Sees(SuccessWindow, "list_partAds"));
}

TEST_F(AfterTheFightTest, AnotherTryBringsTheClipThenTheAdviceThenPartsForAFilm) {
    Give("passed up to 1-12, holds weapon 101");
    LoadMission("Main_01_13");
    LoseFightAndTryAgain();
    Tap(GameTipPlusWindow, "card.btn_ok");
    Tap(PartAdsWindow, "btn_close");
    AwaitFight(); // the next try follows the gift
    Restart();
    // The gift of the clip is marked as used for this mission, and the day's free upgrade as
    // taken. Otherwise they would come up before the advice that is tested next.
    VariousTimesManager::Instance()->CountFreeUpClip("Main_01_20");
    GameManager::Instance()->IsFreeUpgraded.Set(1);
    LoadMission("Main_01_20");
    LoseFightAndTryAgain();
    EXPECT_TRUE(Sees(GameTipWindow));
    Tap(GameTipWindow, "card.btn_ok");
    AwaitGone(GameTipWindow);
    Tap(FailedWindow, "btn_restart"); // the advice left him the way to the upgrades
    // The tip has been shown for this mission, so the next loss brings the parts instead. Once
    // those are declined, a third loss leads straight to the fight.
    LoseFightAndTryAgain();
    EXPECT_FALSE(Sees(GameTipWindow));
    Tap(PartUpWindow, "btn_quit");
    LoseFightAndTryAgain();
    EXPECT_FALSE(Sees(PartUpWindow)) << "he has just declined";
    AwaitFight();
}

TEST_F(AfterTheFightTest, PostersOfSomebodyUnknownAreSkipped) {
    // The payload keeps a pointer to this row and a callback that refers to the counter, so both
    // have to outlive the window.
    MissionEntity mission;
    mission.wantedManId = "1001|nobody";
    int closed = 0;
    Windows().ShowPanelNew(ChapterStartPanel, ChapterStartPanelItem{.closeAction = [&] { ++closed; },
                                                                    .missionEntity = &mission});
    RunFrames(2);
    // The close action must run exactly once although no poster is shown, or whoever waits for it
    // would be stuck.
    EXPECT_EQ(closed, 1);
    EXPECT_FALSE(Sees(ChapterStartPanel));
}

TEST_F(AfterTheFightTest, AfterTheLastChapterOnlyTheMainPosterIsARiddle) {
    Show(ChapterStartPanel,
         ChapterStartPanelItem{.missionEntity = ConfigManager::Instance()->GetMissionEntity(11, 30),
                               .isMax = true});
    EXPECT_EQ(TextOf(ChapterStartPanel, "com_info1.text_age"), "Age: ???");
    EXPECT_NE(TextOf(ChapterStartPanel, "com_info2.text_price"), "???");
    const auto others = [](int chapter) {
        const std::string men = ConfigManager::Instance()->GetMissionEntity(chapter, 30)->wantedManId;
        // The first name is the main poster's and is cut off: "a|b|c" becomes "|b|c". A row with a
        // single name would throw here, since find would return npos.
        return men.substr(men.find('|'));
    };
    EXPECT_NE(others(11), others(10)) << "those were taken out";
}

TEST_F(AfterTheFightTest, ALentRifleLastsForItsLevel) {
    // The row is changed in the shared table, and before the mission starts, so that the level
    // lends a rifle when it is loaded.
    const_cast<LevelEntity*>(ConfigManager::Instance()->GetLevelEntity("Main_01_02"))->trialWeapon = "102";
    Give("passed up to 1-1");
    const auto inHand = [] { return MissionCtrl::Weapon()->GetWeaponData()->id; };
    StartMission("Main_01_02");
    EXPECT_EQ(inHand(), "102");
    Win();
    Tap(SuccessWindow, "btn_next");
    AwaitFight();
    // The next level lends nothing, so the loan of 102 must have ended with its own level.
    EXPECT_EQ(inHand(), "117");
}

TEST_F(AfterTheFightTest, TheRatingIsAskedForUntilItIsGivenOrFollowsAFirstWin) {
    Give("passed up to 1-12");
    QVSDKManager::Instance()->commentcontrol = true;
    VariousTimesManager& times = *VariousTimesManager::Instance();
    // Opens the window, gives one answer and reports whether the rating is still due afterwards.
    const auto answer = [&](const char* button) {
        Show(EvaluationWindow);
        Tap(EvaluationWindow, button);
        AwaitGone(EvaluationWindow);
        return Campaign::IsRatingDue();
    };
    // Two wins are recorded, so the latest is not a first win, which would stop the question by
    // itself. Only the answer can then make the difference.
    times.SetMissionSuccessTimes("Main_01_12");
    times.SetMissionSuccessTimes("Main_01_12");
    EXPECT_TRUE(answer("btn_no"));
    EXPECT_FALSE(answer("btn_sure"));
}

TEST_F(AfterTheFightTest, BundlesAreNamedInTheirOrder) {
    using namespace ModeBundles;
    const Names first = GetMissionBundlesName("Main_01_02");
    ASSERT_EQ(first.size(), 4u);
    // Only the beginning of the scene's name is checked. The other three are compared in full and
    // in order.
    EXPECT_TRUE(first[0].starts_with("scene_chapter1_"));
    EXPECT_EQ(Names(first.begin() + 1, first.end()),
              (Names{"level_main_01", "cg_main_01", "npc_model_include"}));
    EXPECT_EQ(GetMissionBundlesName("Main_02_01").back(), "npc_model_download");
    EXPECT_EQ(GetMissionBundlesName("Main_11_02"), GetMissionBundlesName("Main_02_10"))
        << "an extra mission plays a level of the second chapter";
    // A chapter that does not exist gives an empty list and not a partial one.
    EXPECT_EQ(GetMissionBundlesName("Main_99_01"), Names());
    // The scenes come out in an order of their own, sunny before night, whatever order they were
    // asked for in. The unknown place is dropped, and the bundles shared by all follow the scenes.
    EXPECT_EQ(GetAgentNormalBundlesName({"CJ_02_Night", "Nowhere", "CJ_02_Sunny"}),
              (Names{"scene_cj_02_sunny", "scene_cj_02_night", "level_agent_all", "npc_model_include",
                     "npc_model_download"}));
}

} // namespace after_the_fight_test
