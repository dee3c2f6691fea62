/*
 * Takes a player through the lobby: waiting for a match, sending results, the end of a season, the
 * shop and the ladder of ranks. What the host answers, and how late, is set by scripts under the
 * name of the request; clearing them brings back the usual answers. The fixture opens the lobby
 * before each test begins, so a test that restarts the game and wants the lobby again calls Enter.
 * Most ticket checks count from the 8 that the save holds.
 */
#include "app/GameController.h"
#include "app/loading/LoadingSceneManager.h"
#include "app/ui/payloads/Modes.h"
#include "core/PanelName.h"
#include "core/settings/VariousTimesManager.h"
#include "data/rows/Pvp.h"
#include "engine/ui/controls/List.h"
#include "host/HostService.h"
#include "rules/pvp/PvpMgr.h"
#include "rules/pvp/PvpShopManager.h"
#include "support/GameTest.h"

namespace {

using namespace std::chrono_literals;
using enum PanelName;

class LobbyTest : public GameTest {
protected:
    // Tokens start at 0, so later checks can name plain amounts instead of differences.
    LobbyTest() : GameTest({.save = "passed up to 2-3, 8 of Ticket, 0 of Token"}) { Enter(); }

    void Enter() {
        for (const char* tip : {"tip024", "tip027"})
            VariousTimesManager::Instance()->SetGameTipTimes(tip);
        Show(PVPPanel);
        Run(0.5);
    }
    // Looked up anew at each call, because tests clear the scripts and a kept reference would not
    // outlive that.
    static HostService::Script& Board() { return HostService::Current()->scripts["ranks_getR100"]; }
    static const PvpEntity* Arena() { return GameController::Instance()->CurPvpEntity(); }
    // Start is tapped twice, yet one wait opens and one ticket goes: 8 becomes 7.
    void StartDuel() {
        Tap(PVPPanel, "btn_danren");
        Tap(PVPPanel, "btn_start", 2);
        AwaitWindow(PvpMatchingWindow);
    }
};

TEST_F(LobbyTest, AWaitTakesOneTicketAndGivesItBackOnce) {
    StartDuel();
    EXPECT_EQ(Count(ItemType::Ticket), 7);
    // Tapped twice as well: the ticket must come back once, making 8 and not 9.
    Tap(PvpMatchingWindow, "btn_close", 2);
    AwaitGone(PvpMatchingWindow);
    EXPECT_EQ(Count(ItemType::Ticket), 8);

    // The answer would need 40 seconds. Within 31 the wait has to give up by itself and return the
    // ticket.
    Board().seconds = 40; // the host sleeps
    StartDuel();
    Run(31);
    EXPECT_FALSE(Sees(PvpMatchingWindow));
    EXPECT_EQ(Count(ItemType::Ticket), 8);

    StartDuel();
    // The first restart returns the ticket of the broken wait; the second must not return it
    // again.
    for (int start = 0; start < 2; ++start) { // he closes the game meanwhile
        Restart();
        RunFrames(2);
        EXPECT_EQ(Count(ItemType::Ticket), 8);
    }
}

TEST_F(LobbyTest, AListThatComesAfterTheCancelStartsNothing) {
    // The list is asked for somewhere in the first 15 seconds, so its answer falls between 16 and
    // 31: after the cancel, and within the 33 seconds played here.
    Board().seconds = 16; // longer than any wait lasts before it asks
    StartDuel();
    Run(15);
    Tap(PvpMatchingWindow, "btn_close");
    Run(18);
    EXPECT_EQ(Arena(), nullptr);
    EXPECT_FALSE(LoadingSceneManager::IsLoading());
    EXPECT_EQ(PvpMgr::PvpEnterCount(), 0);

    Board().seconds = 0.05;
    StartDuel();
    Wait(
        "the match", [] { return Arena() != nullptr; }, 20);
    EXPECT_EQ(Arena()->mode, static_cast<int>(PvpMode::Solo));
    EXPECT_EQ(Count(ItemType::Ticket), 7);
    EXPECT_EQ(PvpMgr::PvpEnterCount(), 1);
    // An ASSERT, because the next line reads the first entry and must not be reached with an empty
    // list.
    ASSERT_EQ(PvpMgr::Instance()->pvpPlayerList.size(), 1u);
    EXPECT_EQ(PvpMgr::Instance()->pvpPlayerList[0]->level, 1) << "the first match is an easy one";
}

TEST_F(LobbyTest, WhoLeavesAMatchBeforeItBeginsCanBeginAnother) {
    StartDuel();
    Wait(
        "the match", [] { return Sees(PvpMissionBiefingPanel); }, 60);
    // The match is left while its briefing still shows, so it costs nothing: the ticket is back,
    // and StartDuel at the end checks by its own wait that another can begin.
    Minimise(1s);
    AwaitWindow(PvpDisconnectedWindow);
    Run(0.6);
    Tap(PvpDisconnectedWindow, "btn_close", 2);
    AwaitWindow(PVPPanel);
    EXPECT_EQ(Count(ItemType::Ticket), 8);
    Run(1);
    StartDuel();
}

TEST_F(LobbyTest, OnlyAConfirmedResultCounts) {
    int stored = 0;
    // Returns the score after half a second, in which the host can answer. The callback counts the
    // results that were stored.
    const auto upload = [&](int change) {
        PvpMgr::UploadScore(change, PvpMode::Solo, [&] { ++stored; });
        Run(0.5);
        return PvpMgr::GetScore(PvpMode::Solo);
    };
    EXPECT_EQ(upload(40), 40);
    // This answer confirms nothing, so the score stays at 40 instead of rising to 80 and the
    // callback is not called.
    HostService::Current()->scripts["ranks_setRanks"].text = "{}";
    EXPECT_EQ(upload(40), 40);
    HostService::Current()->scripts.clear();
    // 40 - 90 stops at 0. This one is confirmed, so stored ends at 2: the first upload and this
    // one.
    EXPECT_EQ(upload(-90), 0);
    EXPECT_EQ(stored, 2);
}

TEST_F(LobbyTest, ASeasonEndsWhileTheLobbyStandsOpen) {
    constexpr const char* Score = "btn_danren.standing.text_rank";
    PvpMgr::UploadScore(40, PvpMode::Solo, {});
    Run(0.5);
    EXPECT_EQ(TextOf(PVPPanel, Score), "40");
    EXPECT_FALSE(PvpMgr::CheckPvpTimeEnd(PvpMode::Solo));
    // A reward taken and a purchase made leave marks in the old season, so that their removal can
    // be seen afterwards.
    PvpMgr::SetLevelUpReward(PvpMode::Solo, 1, true);
    PvpShopManager::SetBuyCountById("2");
    Skip(6 * 24h);
    // Skip has moved the clock, but the lobby has not yet run. It closes the season in the time
    // played next, after which the same question is answered with false.
    EXPECT_TRUE(PvpMgr::CheckPvpTimeEnd(PvpMode::Solo));
    Run(1.5);
    EXPECT_EQ(TextOf(PVPPanel, Score), "0");
    EXPECT_FALSE(PvpMgr::CheckPvpTimeEnd(PvpMode::Solo));
    EXPECT_FALSE(PvpMgr::CheckLevelUpReward(PvpMode::Solo, 1));
    EXPECT_EQ(PvpShopManager::GetBuyCountById("2"), 0);
    // Counts from the new season's 0, giving 30 and not 40 + 30.
    PvpMgr::UploadScore(30, PvpMode::Solo, {}); // of a match that began before
    Run(0.5);
    EXPECT_EQ(PvpMgr::GetScore(PvpMode::Solo), 30);
}

TEST_F(LobbyTest, ABoardThatIsSilentSaysSoAndCanBeAskedAgain) {
    // The fixture has already opened the lobby with the usual answers. It has to be left and the
    // script set before Enter, so that the first asking after the restart meets it.
    Tap(PVPPanel, "btn_return");
    Restart();
    Board().text = "";
    Enter();
    EXPECT_TRUE(Sees(PVPPanel, "btn_duoren.standing.btn_unlink"));
    HostService::Current()->scripts.clear();
    Tap(PVPPanel, "btn_duoren.standing.btn_unlink");
    Run(0.5);
    EXPECT_TRUE(Sees(PVPPanel, "btn_duoren.standing.text_rank"));
}

TEST_F(LobbyTest, TokensBuyTheSameTwiceAtTwoPrices) {
    Give("900 of Token, 0 energy");
    Tap(PVPPanel, "btn_pvpshop");
    // Confirming twice must buy once. The prices climb: 900 - 300 = 600, then 600 - 350 = 250,
    // which is too little for the next 400. Each purchase brings 10 energy.
    const auto buy = [&] {
        Tap(PvpShopPanel, "list_all[0].btn_buy");
        Tap(PvpShopBuyTipWindow, "btn_yes", 2);
        Tap(GetRewardWindow, "btn_close");
        AwaitGone(GetRewardWindow);
    };
    buy();
    EXPECT_EQ(Count(ItemType::Token), 600);
    buy();
    EXPECT_EQ(Count(ItemType::Token), 250);
    EXPECT_EQ(Count(ItemType::Power), 20);
    Tap(PvpShopPanel, "list_all[0].btn_buy");
    EXPECT_FALSE(Sees(PvpShopBuyTipWindow)) << "400 are asked now";
    Tap(PvpShopPanel, "btn_close");
    EXPECT_TRUE(Sees(PVPPanel));
}

TEST_F(LobbyTest, TheLadderPaysOnceAndLeadsBack) {
    // The score is stored before the window is shown, as after a real match. The next button
    // appears when the counting is over, and rewards are checked from then on.
    const auto climb = [&](int from, int to) {
        PvpMgr::SetScore(to, PvpMode::Solo);
        Show(PVPupPanel, PVPupPanelItem{.isPvpOver = true,
                                        .PvpMode = PvpMode::Solo,
                                        .oldScore = from,
                                        .newScore = to,
                                        .addScore = to - from,
                                        .win = to > from});
        Wait(
            "the end of the count", [] { return Sees(PVPupPanel, "btn_next"); }, 5);
    };
    climb(0, 15);
    EXPECT_EQ(Count(ItemType::Token), 150);
    Tap(GetRewardWindow, "btn_close");
    AwaitGone(GetRewardWindow);
    // The climb passes several ranks, but at first just the second is marked as paid. The fourth
    // follows once the ladder has been opened from the lobby.
    climb(90, 340); // the rungs between pay when the ladder is next drawn
    EXPECT_EQ(Count(ItemType::Token), 150);
    EXPECT_TRUE(PvpMgr::CheckLevelUpReward(PvpMode::Solo, 2));
    EXPECT_FALSE(PvpMgr::CheckLevelUpReward(PvpMode::Solo, 3));
    Tap(GetRewardWindow, "btn_close");
    AwaitGone(GetRewardWindow);
    Tap(PVPupPanel, "btn_next", 2);
    AwaitWindow(PVPPanel);
    Run(1);
    Tap(PVPPanel, "btn_danren.standing.btn_info");
    EXPECT_TRUE(PvpMgr::CheckLevelUpReward(PvpMode::Solo, 4));
}

TEST_F(LobbyTest, TheLadderSaysWhatTheResultSaid) {
    // The score stops at 0 while addScore keeps the full change, so a loss at 0 still has to read
    // -4. Nothing is stored here; the window gets the numbers from its payload alone.
    const auto climb = [&](int from, int change) {
        const int to = std::max(0, from + change);
        Show(PVPupPanel, PVPupPanelItem{.isPvpOver = true,
                                        .PvpMode = PvpMode::Solo,
                                        .oldScore = from,
                                        .newScore = to,
                                        .addScore = change,
                                        .win = change > 0});
        Wait(
            "the end of the count", [] { return Sees(PVPupPanel, "btn_next"); }, 5);
    };
    climb(0, -4);
    EXPECT_EQ(TextOf(PVPupPanel, "list_info[0].com_my.lable_add"), "-4");
    EXPECT_TRUE(IsOnPage(PVPupPanel, "list_info[0].result", "lost"));
    EXPECT_FALSE(Sees(GetRewardWindow));
    // 150 + 60 = 210 stands in the third row, and the three ranks up to there are listed together
    // in one reward window.
    climb(150, 60); // the ranks until then have not paid yet
    EXPECT_EQ(TextOf(PVPupPanel, "list_info[2].com_my.lable_add"), "+60");
    EXPECT_EQ(Child<ui::List>(GetRewardWindow, "btn_close.List_GetAll").Count(), 3);
}

} // namespace
