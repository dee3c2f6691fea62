// The side modes that nothing leads to: the candy defence and the theatre of windows.
#include "app/loading/LoadingSceneManager.h"
#include "core/PanelName.h"
#include "data/rows/Modes.h"
#include "engine/ui/controls/List.h"
#include "gameplay/actors/NpcController.h"
#include "gameplay/side/candy/TowerDefenseCtrl.h"
#include "gameplay/side/theatre/TheatresCtrl.h"
#include "rules/side/TowerDefenseMgr.h"
#include "support/GameTest.h"

#include <set>

namespace {

using namespace std::chrono_literals;
using enum PanelName;

// Round names the mission that LoadMission starts. Sneaks and Runs are animation ids that
// AwaitThief compares with CurAnimId: the first picks a thief who has taken nothing yet, the
// second one who already carries presents.
constexpr const char *Round = "Tower_01_01", *Sneaks = "207", *Runs = "803";

// The fixed date and save give the daily rules the same starting point on whatever day the tests
// run.
class CandyYardTest : public GameTest {
protected:
    CandyYardTest() : GameTest({.save = "passed up to 1-4", .date = "2021-12-20 10:00:00"}) {}

    // Needs a loaded round, since the instance is dereferenced without a check.
    static TowerDefenseCtrl& Yard() { return *TowerDefenseCtrl::Instance; }
    /// A thief on his way in, or out with what he took.
    NpcController& AwaitThief(const char* gait) {
        // Lives outside the lambda because Wait only learns yes or no. The loop has no break, so
        // of several matching thieves the last in AllNpcList is returned.
        NpcController* found = nullptr;
        Wait("a thief", [&] {
            for (const Ref<NpcController>& npc : Yard().AllNpcList)
                if (npc && npc->IsAlive() && Yard().CheckKillTarget(*npc) && npc->CurAnimId() == gait)
                    found = npc.Get();
            return found != nullptr;
        });
        return *found;
    }
    // Goes straight to OnHit, so neither aim nor weapon decides whether the hit counts.
    static void Strike(NpcController& npc) {
        npc.OnHit(20, {}, nullptr, 0, {0, 0, 1}, HitPos::Body, HitType::Bullet);
    }
    /// Plays one round without a loss, and tells whether a cutscene came first.
    bool PlayRound() {
        LoadMission(Round);
        // Has to be read before AwaitFight, which returns only when the cutscene is over.
        const bool hasCutscene = Yard().CurMissionState() == MissionState::CG;
        AwaitFight();
        // Leaves a tenth of a second on the clock, so the round ends before a thief can take
        // anything.
        Yard().missionTime = 0.1f;
        AwaitWindow(SuccessWindow);
        return hasCutscene;
    }
    void Leave() {
        Tap(SuccessWindow, "btn_next");
        AwaitWindow(ChoosePanel);
    }
};

// Follows both scores through one round: ShowScore falls as soon as a present is picked up,
// RealScore only when it is lost for good.
TEST_F(CandyYardTest, WhatIsStolenComesBackUnlessTheThiefGetsAway) {
    StartMission(Round);
    EXPECT_EQ(TextOf(HuodongTipInfoPanel, "text_giftnumble"), "100");
    // Copies the name, because the thief is looked up by it again after the shot.
    const std::string first(AwaitThief(Sneaks).Name());
    Shoot(first);
    EXPECT_FALSE(Person(first).IsAlive());
    EXPECT_EQ(Yard().ShowScore(), 100) << "he had nothing yet";

    NpcController& loaded = AwaitThief(Runs);
    const int shown = Yard().ShowScore();
    EXPECT_LT(shown, 100);
    EXPECT_EQ(Yard().RealScore(), 100);
    Strike(loaded);
    // The stopped thief gives back the 10 he carried. RealScore had never counted them as lost and
    // stays at 100.
    EXPECT_EQ(Yard().ShowScore(), shown + 10);
    EXPECT_EQ(Yard().RealScore(), 100);

    const int before = Yard().ShowScore();
    Strike(Person("Seller"));
    // Hitting the seller costs 5 on both scores, so RealScore goes from 100 to 95.
    EXPECT_EQ(Yard().ShowScore(), before - 5);
    EXPECT_EQ(Yard().RealScore(), 95);

    // One thief who escapes with 10 presents brings RealScore from 95 to 85.
    Wait("one who gets away", [] { return Yard().RealScore() == 85; });
    Wait("the next wave", [] { return Yard().CurWave() > 2; });
    Wait(
        "the end of the presents", [] { return Yard().CurMissionState() == MissionState::Pass; }, 90);
    EXPECT_EQ(Yard().ShowScore(), 0);
    // Time is left on the clock, so it was the empty store that ended the round.
    EXPECT_GT(Yard().missionTime, 0);
    AwaitWindow(SuccessWindow);
    EXPECT_EQ(TextOf(SuccessWindow, "candy.text_sugarget"), "+30") << "it always pays something";
    EXPECT_TRUE(IsOnPage(SuccessWindow, "outcome", "lost"));
}

// Rounds one to three pay 100 candies and 200 coins each, which makes 300 and 600; the fourth on
// that day pays no more.
TEST_F(CandyYardTest, EachDayHasOneCutsceneAndAMostThatItPays) {
    Give("0 coins");
    EXPECT_TRUE(PlayRound());
    EXPECT_EQ(TextOf(SuccessWindow, "candy.text_sugarget"), "+100");
    EXPECT_TRUE(IsOnPage(SuccessWindow, "outcome", "won"));
    EXPECT_EQ(TextOf(SuccessWindow, "text_get"), "+200");
    EXPECT_EQ(Child<ui::List>(SuccessWindow, "list_otherGet").Count(), 0) << "it tells of nothing unpaid";
    EXPECT_FALSE(Sees(SuccessWindow, "btn_ad"));
    Leave();
    EXPECT_FALSE(PlayRound());
    // An hour after ten in the morning it is still the same day, so the cutscene does not come
    // back. The second round was not left by its button, yet its pay is part of the 300 below.
    Restart(1h);
    EXPECT_FALSE(PlayRound());
    Leave();
    EXPECT_EQ(Count(ItemType::Candy), 300);
    EXPECT_EQ(Count(ItemType::Coin), 600);
    PlayRound();
    EXPECT_EQ(TextOf(SuccessWindow, "candy.text_sugarget"), "+0");
    EXPECT_EQ(TextOf(SuccessWindow, "candy.text_daymoneynumber"), "[color=#F85555]600/600[/color]");
    EXPECT_EQ(Count(ItemType::Candy), 300);
    Leave();

    Skip(24h); // the game runs on past midnight, and nobody sets its clock
    EXPECT_TRUE(PlayRound());
    EXPECT_EQ(Count(ItemType::Candy), 400);
}

// Three draws must give three different ids. The second pass shows that the draw starts afresh
// once all have come; the same yard may still end one pass and begin the next.
TEST_F(CandyYardTest, EachOpenYardComesOnceBeforeAnyComesAgain) {
    for (int round = 0; round < 2; ++round) {
        std::set<std::string> drawn;
        for (int i = 0; i < 3; ++i)
            drawn.insert(TowerDefenseMgr::Instance()->GetTowerRandom()->id);
        EXPECT_EQ(drawn.size(), 3u);
    }
}

TEST_F(CandyYardTest, TheWindowsOfTheTheatreOpenInTurnsUntilTheTimeIsOver) {
    // Loads the scene by its name and not through a mission, which is why the pause window has no
    // restart to offer.
    GetWorld().scenes.Load("Theatre");
    Wait("the fight", [] { return MissionCtrl::IsSniping(); });
    TheatresCtrl& theatre = *TheatresCtrl::Instance;
    for (int wave = 1; wave <= 3; ++wave) {
        EXPECT_EQ(theatre.WaveIndex(), wave);
        // Keeps the list of this wave, so that the same windows are looked at after two seconds of
        // opening.
        const auto windows = theatre.OpenWindows();
        EXPECT_TRUE(!windows.empty() && windows.size() <= 3) << windows.size();
        Run(2);
        for (const Ref<TheatreSpawn>& place : windows)
            EXPECT_EQ(place->theatre->anim->StateName(), "wide");
        Wait(
            "the next wave", [&] { return theatre.WaveIndex() > wave; }, 17);
    }
    // Over 70 are still left after three waves, so the clock is cut to 0.1 below instead of being
    // waited for.
    EXPECT_GT(theatre.totalTime, 70);
    MissionCtrl::Pause();
    AwaitWindow(PauseWindow);
    EXPECT_FALSE(Sees(PauseWindow, "btn_restart")) << "no mission leads here";
    Tap(PauseWindow, "btn_continue");
    theatre.totalTime = 0.1f;
    Run(0.5);
    EXPECT_EQ(theatre.CurMissionState(), MissionState::Fail) << "nothing counts hits";
    AwaitWindow(HomePanel);
}

} // namespace
