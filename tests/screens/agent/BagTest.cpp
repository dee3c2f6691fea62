/*
 * Plays the agent missions through the game's own windows: a hand of cards, the fight, the fall
 * and the ways back from it. StartRun stops at the cards, StartFight goes on with the first one,
 * and Die strikes the player until the window of failure opens. AgentMgr holds the run's counts,
 * which the tests compare with what the windows show, while the host's films are told beforehand
 * how they will end. The clock's scale tells whether the run is paused.
 */
#include "app/loading/LoadingSceneManager.h"
#include "app/ui/payloads/Modes.h"
#include "core/PanelName.h"
#include "core/TimeMgr.h"
#include "gameplay/actors/NpcController.h"
#include "gameplay/missions/MissionCtrl.h"
#include "gameplay/shooting/player/PlayerController.h"
#include "host/HostService.h"
#include "rules/agent/ActivityManager.h"
#include "rules/agent/AgentMgr.h"
#include "support/GameTest.h"

namespace {

using namespace std::chrono_literals;
using enum PanelName;
using desk::Films;

class BagTest : public GameTest {
protected:
    BagTest() : GameTest({.save = "passed up to 1-14, 200 diamonds"}) {}

    // Hides the Run that takes seconds, which is why the tests below spell out
    // ScriptedPlayer::Run.
    static AgentMgr& Run() { return *AgentMgr::Instance(); }
    static MissionState State() { return MissionCtrl::Current()->CurMissionState(); }
    static float Speed() { return GetWorld().clock.scale; }

    // Ends with the hand dealt and no card taken. The open window alone is not enough, as its
    // cards can be tapped only some time later.
    void StartRun(const char* station = "Agent_01_01") {
        LoadMission(station);
        AwaitWindow(ActivityRandomWindow);
        Wait(
            "the cards", [this] { return CanTap(ActivityRandomWindow, "list_ranAtt[0]"); }, 10);
    }
    void AwaitFight() {
        Wait(
            "the fight", [] { return State() == MissionState::Sniping; }, 10);
    }
    /// With the first card.
    void StartFight(const char* station = "Agent_01_01") {
        // The close button can be tapped only when the chosen card has landed, and closing the
        // window is what lets the fight begin.
        StartRun(station);
        Tap(ActivityRandomWindow, "list_ranAtt[0]");
        Wait(
            "its flight", [this] { return CanTap(ActivityRandomWindow, "btn_close"); }, 5);
        Tap(ActivityRandomWindow, "btn_close");
        AwaitFight();
    }
    // Strikes once and then lets the frames run, until a blow kills. The count starts at 0, so a
    // player who cannot be hurt fails the assertion after the 901st blow instead of holding up the
    // tests for good. ASSERT_LT leaves only this method; the calling test goes on.
    void Die() {
        PlayerController& player = *MissionCtrl::Player();
        for (int blow = 0; player.IsAlive(); ++blow) {
            player.OnHit(1e6f, {}, nullptr, 0, {}, HitPos::Body, HitType::Npc);
            RunFrames();
            ASSERT_LT(blow, 900);
        }
        AwaitWindow(AgentFailedWindow);
    }
};

TEST_F(BagTest, OneCardIsFreeAndFurtherOnesCostAFilm) {
    StartRun();
    EXPECT_FALSE(Sees(ActivityRandomWindow, "btn_close"));
    // Kept from before the film, so that the check asks for exactly one more hand whatever the
    // count was.
    const int hands = Run().cardRefreshTimes;
    HostService::Current()->films.outcome = Films::Outcome::Watched;
    Tap(ActivityRandomWindow, "btn_refresh", 2);
    WatchFilm();
    EXPECT_EQ(Run().cardRefreshTimes, hands + 1);
    Wait(
        "the new hand", [this] { return CanTap(ActivityRandomWindow, "list_ranAtt[1]"); }, 10);
    Press("B");
    AwaitWindow(BagWindow);
    // The same key takes a card once the bag is gone, so an empty list here shows that the bag
    // keeps it from the cards.
    Press("2");
    EXPECT_TRUE(Run().AgentCardList.empty()) << "taken beneath the bag";
    Tap(BagWindow, "btn_close");
    AwaitGone(BagWindow);
    // Two presses in a row, the second perhaps while the card still flies, must yield one card and
    // no more.
    Press("2");
    Press("2");
    EXPECT_EQ(Run().AgentCardList.size(), 1u);
    Wait(
        "its flight", [this] { return CanTap(ActivityRandomWindow, "btn_close"); }, 5);
    Press("2");
    EXPECT_FALSE(HostService::Current()->films.IsRunning()) << "that card is his already";
    EXPECT_FALSE(Sees(ActivityRandomWindow, "btn_refresh"));

    Tap(ActivityRandomWindow, "btn_bag");
    EXPECT_TRUE(Sees(BagWindow));
    ScriptedPlayer::Run(0.6);
    Press("Escape");
    AwaitGone(BagWindow);
    EXPECT_EQ(Speed(), 1);

    // The key 2 took the middle card, so these are the two that remain, and each costs a film.
    for (const char* card : {"list_ranAtt[0]", "list_ranAtt[2]"}) {
        Tap(ActivityRandomWindow, card);
        WatchFilm();
        ScriptedPlayer::Run(1.5);
    }
    EXPECT_EQ(Run().AgentCardList.size(), 3u);
    AwaitFight(); // the third card ends the choice
    EXPECT_FALSE(Sees(ActivityRandomWindow));
}

TEST_F(BagTest, WhoFallsGetsUpThreeTimesAndThenTakesHisFindsHome) {
    StartFight();

    ScriptedPlayer::Run(0.6);
    Press("Escape");
    AwaitWindow(AgentPauseWindow);
    // A scale of 0 is the pause. The bag is opened above the pause window, and closing it must not
    // set the clock going again.
    EXPECT_EQ(Speed(), 0);
    Tap(AgentPauseWindow, "btn_bag");
    Tap(BagWindow, "btn_close");
    AwaitGone(BagWindow);
    EXPECT_EQ(Speed(), 0) << "the run still stands";
    Tap(AgentPauseWindow, "btn_quit");
    AwaitWindow(ActivityWindow);
    ScriptedPlayer::Run(0.6);
    // Quitting opens a question first. Enter must leave it open, and btn_next then leads back to
    // the fight.
    Press("Return");
    ScriptedPlayer::Run(0.6);
    EXPECT_TRUE(Sees(ActivityWindow)) << "Enter decides nothing";
    Tap(ActivityWindow, "btn_next", 2);
    AwaitGone(AgentPauseWindow);
    AwaitFight();
    EXPECT_EQ(Speed(), 1);

    // The price doubles with each revival: 10 + 20 + 40 = 70 of the 200 diamonds in the save. The
    // button that is missing after the fourth fall is therefore not missing for want of money.
    for (const int price : {10, 20, 40}) {
        const int before = Count(ItemType::Diamond);
        Die();
        Tap(AgentFailedWindow, "btn_rediamond", 2);
        AwaitGone(AgentFailedWindow);
        EXPECT_EQ(Count(ItemType::Diamond), before - price);
        AwaitFight();
        EXPECT_TRUE(MissionCtrl::Player()->IsAlive());
    }
    EXPECT_EQ(Run().playerRePlayTime, 3);
    Die();
    EXPECT_FALSE(Sees(AgentFailedWindow, "btn_rediamond"));
    // Puts a find into the run by hand, so that there is something to hand over when he goes home.
    Run().AgentRewardList.emplace_back(ItemType::Coin, 50);
    Tap(AgentFailedWindow, "btn_quit", 2);
    AwaitWindow(ActivityPanel);
    AwaitWindow(GetRewardWindow);
}

TEST_F(BagTest, NoKeyReachesTheCardsBelowALoadingScreen) {
    StartRun();
    LoadingSceneManager::LoadScene();
    RunFrames(2);
    // Presses the key again and again until the loading ends, since one press could miss the
    // moment in which it slips through. After 1000 presses the loop gives up, and the check behind
    // it reports the loading that never ended.
    for (int press = 0; LoadingSceneManager::IsLoading() && press < 1000; ++press) {
        Press("B");
        ASSERT_FALSE(Sees(BagWindow) && LoadingSceneManager::IsLoading());
    }
    EXPECT_FALSE(LoadingSceneManager::IsLoading());
    EXPECT_EQ(Speed(), 1);
}

TEST_F(BagTest, WhoFallsWhileHeOpensTheBagIsAskedAllTheSame) {
    StartFight();
    Show(BagWindow);
    PlayerController& player = *MissionCtrl::Player();
    // No frame runs between Show and these blows, so he falls while the bag is still opening. Die
    // would let frames pass and miss that.
    for (int blow = 0; player.IsAlive() && blow < 9; ++blow)
        player.OnHit(1e6f, {}, nullptr, 0, {}, HitPos::Body, HitType::Npc);
    EXPECT_EQ(State(), MissionState::Revive);
    AwaitWindow(AgentFailedWindow);
}

TEST_F(BagTest, NothingIsPausedBelowALoadingScreen) {
    StartFight();
    LoadingSceneManager::LoadScene();
    RunFrames(5);
    // Minimising is done in the midst of the loading. Neither the pause window nor a stopped clock
    // may be left over when it ends.
    Minimise(1s);
    Wait(
        "the end of the loading", [] { return !LoadingSceneManager::IsLoading(); }, 20);
    EXPECT_FALSE(Sees(AgentPauseWindow));
    EXPECT_EQ(Speed(), 1);
}

TEST_F(BagTest, AFriendIsNamedAndWhoLosesHerIsToldWhy) {
    StartFight("Agent_01_03");
    EXPECT_EQ(TextOf(FightingPanel, "plate.text_warning"), "Keep Nora alive.");
    // One hit on the friend fails the mission although the player is alive. The window is the same
    // as for his own fall, and only its text tells the two apart.
    Person("Nora").OnHit(1e6f, {}, nullptr, 0, {}, HitPos::Body, HitType::Npc);
    AwaitWindow(AgentFailedWindow);
    EXPECT_EQ(TextOf(AgentFailedWindow, "text_mission"), "You were to keep that one safe.");
    Tap(AgentFailedWindow, "btn_rediamond");
    AwaitGone(AgentFailedWindow);
    AwaitFight();
    EXPECT_TRUE(Child<ui::Transition>(FightingPanel, "trans_plate").IsPlaying()) << "she is back";
    Die();
    EXPECT_EQ(TextOf(AgentFailedWindow, "text_mission"), "Is this the end?");
}

TEST_F(BagTest, TheBoxAtTheEndOpensOnce) {
    StartRun();
    Tap(ActivityRandomWindow, "list_ranAtt[0]");
    // Counted after the card is taken, so that the 12 diamonds can come from the box alone.
    const int before = Count(ItemType::Diamond);
    Show(AirDropWindow);
    Tap(AirDropWindow, "btn_open", 2);
    AwaitWindow(GetRewardWindow);
    EXPECT_EQ(Count(ItemType::Diamond), before + 12);
    Tap(GetRewardWindow, "btn_close");
    AwaitWindow(AgentSuccessWindow);
    EXPECT_FALSE(Sees(AirDropWindow));
}

TEST_F(BagTest, AFilmThatIsClosedEarlyRaisesNobody) {
    StartFight();
    Die();
    // A film that fails must bring the offer back and leave the count of revivals at 0.
    HostService::Current()->films.outcome = Films::Outcome::Failed;
    Tap(AgentFailedWindow, "btn_re");
    WatchFilm();
    Wait(
        "the offer of another film", [&] { return CanTap(AgentFailedWindow, "btn_re"); }, 4);
    EXPECT_EQ(Run().playerRePlayTime, 0);
    HostService::Current()->films.outcome = Films::Outcome::Watched;
    // Quitting asks once more, and that question offers a film too. Watched to the end, it raises
    // him just as the first offer would have, and the count goes from 0 to 1.
    Tap(AgentFailedWindow, "btn_quit");
    Tap(ActivityWindow, "btn_re", 2);
    WatchFilm();
    AwaitGone(AgentFailedWindow);
    AwaitFight();
    EXPECT_EQ(Run().playerRePlayTime, 1);
    EXPECT_EQ(Speed(), 1);
}

TEST_F(BagTest, AWeakPlayerIsWarnedAndCanGoAllTheSame) {
    EXPECT_FALSE(ActivityManager::Instance()->IsHardToAgent(9)) << "a region without demands";
    EXPECT_TRUE(ActivityManager::Instance()->IsHardToAgent(2));
    // The payload chooses the first region, and tapping the second must leave the text as it was.
    Show(ActivityWarningWindow, AvtivityWaringItem{1});
    const std::string first = TextOf(ActivityWarningWindow, "text_level");
    Tap(ActivityWarningWindow, "btn_you"); // the second region is not open yet
    EXPECT_EQ(TextOf(ActivityWarningWindow, "text_level"), first);
    Tap(ActivityWarningWindow, "btn_continue", 2);
    AwaitWindow(ActivityRandomWindow);
    EXPECT_EQ(Run().agentFreeCount, 1);
}

// The same button leads to two places: with weapon 103 before region 1 to the weapons, with weapon
// 119 before region 4 to the equipment.
TEST_F(BagTest, WhoLacksOnlyAttackIsLedToTheWeapons) {
    Give("holds weapon 103");
    Show(ActivityWarningWindow, AvtivityWaringItem{1});
    Tap(ActivityWarningWindow, "btn_shenji");
    AwaitWindow(WuqikuPanel);
    Give("holds weapon 119");
    Show(ActivityWarningWindow, AvtivityWaringItem{4});
    Tap(ActivityWarningWindow, "btn_shenji");
    AwaitWindow(EquipmentPanel);
}

} // namespace
