/*
 * Plays the leaderboards through their windows: from the boards to a rival's card, to the settings
 * for a new name and flag, and back to see both on the player's row. The board's data comes from
 * the scripted answer "ranks_getR100", which tests slow down or replace. Requests are answered as
 * time runs, so a step that sends one has to wait before its result can be read. Later tests call
 * the managers directly where a window would only be a detour.
 */
#include "app/GameManager.h"
#include "app/ui/FairyUIManager.h"
#include "core/HouseNews.h"
#include "core/PanelName.h"
#include "host/HostService.h"
#include "rules/leaderboards/RankMgr.h"
#include "rules/pvp/PvpMgr.h"
#include "screens/leaderboards/CountryWindow.h"
#include "support/GameTest.h"

namespace {

using namespace std::chrono_literals;
using enum RankMode;

class BoardsRoadTest : public GameTest {
protected:
    static constexpr PanelName Boards = PanelName::NewrankPanel, Card = PanelName::UserDetailWindow,
                               Name = PanelName::RenameWindow, Flags = PanelName::CountryWindow;

    // The mode is set before the window is shown, so that it opens on the wanted board. Tests also
    // call this on a window that is already open.
    void Open(RankMode mode) {
        Windows().SetMode(mode);
        Show(Boards);
        AwaitBoard();
    }
    // The player's own row stands for the whole board: it is missing until the answer has been
    // drawn. A board that doesn't come within the limit of 5 fails here and not in a later check.
    void AwaitBoard() {
        Wait(
            "the board", [] { return Sees(Boards, "com_selfrank"); }, 5);
        Run(0.2); // the manager's own questions are answered, too
    }
    void Upload(RankMode mode, float score) {
        RankMgr::SetRanks(mode, score, 0, RankMgr::GetUserInfo(), "", {});
        Run(0.2);
    }
    // Hands out the script itself and not a copy, so a test can change its delay or text between
    // two requests.
    static HostService::Script& Answer() { return HostService::Current()->scripts["ranks_getR100"]; }
};

TEST_F(BoardsRoadTest, FromTheBoardsToARivalToANameOfHisOwnAndBack) {
    Open(PVP_Solo);
    EXPECT_EQ(TextOf(Boards, "com_selfrank.text_ranknum"), "101");
    EXPECT_TRUE(Sees(Boards, "list_rank[0].gloader_rankbgs") && Sees(Boards, "text_time"));
    // Each tap must clear the old list at once. Without that check AwaitBoard could be content
    // with the rows of the board before.
    for (const char* board :
         {"com_pvprank.btn_nvnpage", "btn_activitypage", "com_activityrank.btn_zombiepage"}) {
        Tap(Boards, board);
        EXPECT_FALSE(Sees(Boards, "list_rank"));
        AwaitBoard();
    }
    Tap(Boards, "btn_pvppage");
    AwaitBoard();

    const std::string rival = TextOf(Boards, "list_rank[1].text_name");
    Tap(Boards, "list_rank[1]");
    AwaitWindow(Card);
    EXPECT_EQ(TextOf(Card, "text_user"), rival);
    EXPECT_TRUE(Child<ui::Holder>(Card, "Ggraph_Mode1").Held());
    Tap(Card, "btn_close");
    AwaitGone(Card);

    Show(PanelName::SetWindow);
    Tap(PanelName::SetWindow, "btn_name");
    // The name holds a markup tag on purpose. It has to come back letter for letter in the
    // settings and on the board, not as bold text.
    Child<ui::TextInput>(Name, "input_name").SetText("Fal[b]con");
    Press("Return");
    AwaitGone(Name);
    EXPECT_EQ(TextOf(PanelName::SetWindow, "text_name"), "Fal[b]con");
    Tap(PanelName::SetWindow, "btn_country");
    Tap(Flags, "list_all[5]");
    Tap(Flags, "btn_ok");
    AwaitGone(Flags);
    Tap(PanelName::SetWindow, "btn_close");
    AwaitGone(PanelName::SetWindow);
    // With 90,000 points the player moves from place 101 to the first row, so his name is looked
    // for in list_rank[0] and his own row now carries the rank picture.
    Upload(PVP_Solo, 90'000);
    Open(PVP_Solo);
    EXPECT_EQ(TextOf(Boards, "list_rank[0].text_name"), "Fal[b]con");
    EXPECT_EQ(TextOf(Boards, "com_selfrank.text_rankpoint"), "90000");
    EXPECT_TRUE(Sees(Boards, "com_selfrank.gloader_rankbgs"));
    // The flag in the player's own row and the one in the list are compared with each other, so
    // the test needs no picture name for the sixth country of the list.
    EXPECT_EQ(Child(Boards, "com_selfrank.gloader_flag").GetIcon(),
              Child(Boards, "list_rank[0].gloader_flag").GetIcon());
    EXPECT_EQ(PvpMgr::GetScore(PvpMode::Solo), 90'000);
}

TEST_F(BoardsRoadTest, AnAnswerForABoardThatWasLeftIsNotDrawn) {
    Open(PVP_Solo);
    // The two requests get different delays. One second after the second tap the 0.5 s answer for
    // the board that was left is in and must draw nothing, while the 1.5 s answer is still out.
    // Another second later the second board stands.
    Answer().seconds = 0.5;
    Tap(Boards, "com_pvprank.btn_nvnpage");
    Answer().seconds = 1.5;
    Tap(Boards, "btn_activitypage");
    Run(1);
    EXPECT_FALSE(Sees(Boards, "list_rank") || Sees(Boards, "com_selfrank"));
    Run(1);
    EXPECT_TRUE(IsOnPage(Boards, "com_selfrank.state", "agent"));
}

TEST_F(BoardsRoadTest, RowsFromOutsideAreDrawnAsFarAsTheyCanBeRead) {
    // Rows that can only partly be read: markup in id and name, a huge score, a negative one, gear
    // that doesn't exist, an info text of a single number. Ranks count from 0, so 700 is drawn as
    // 701, and myRank without a rank becomes a dash.
    Answer().text = R"({"myRank": {"uid": "1", "nickname": "me"}, "nextTime": 1, "data": [
        {"uid": "[b]7", "nickname": "[color=#CA2828]A name that goes on and on and on and on", "rank": 0, "score": 1e99,
         "info": "99_no*such*gear_x_y_z_../../101_1_2_3_4_5_6_nan_none"},
        {"rank": 700, "score": -4, "info": "7"}]})";
    for (const RankMode mode : {PVP_Solo, Racing_Loop}) {
        Open(mode);
        EXPECT_FALSE(Sees(Boards, "text_time")) << "a season that has ended";
        EXPECT_EQ(TextOf(Boards, "com_selfrank.text_ranknum"), "–");
        EXPECT_EQ(TextOf(Boards, "list_rank[1].text_ranknum"), "701");
        EXPECT_EQ(Child<ui::List>(Boards, "list_rank[1].list_reward").Count(), 0);
        Tap(Boards, "list_rank[0]");
        AwaitWindow(Card);
        EXPECT_EQ(TextOf(Card, "text_id"), "Account [b]7");
        Run(0.3);
        Tap(Card, "btn_close");
        AwaitGone(Card);
    }
}

TEST_F(BoardsRoadTest, ASeasonEndsWhileThePlayerIsAway) {
    Open(AGENT_Normal);
    // Sets one value of each kind that a season's end must clear. Read back by kept they add up to
    // 500 + 3 + 1 = 504, the last being the reward flag as a number.
    const auto earn = [this] {
        Upload(AGENT_Normal, 500);
        AgentMgr::SetMaxScoreLoop(500);
        PvpMgr::SetPvpWinCountPeriod(PvpMode::Solo, 3);
        PvpMgr::SetLevelUpReward(PvpMode::Solo, 2, true);
    };
    const auto kept = [] {
        return AgentMgr::MaxScoreLoop() + PvpMgr::GetPvpWinCountPeriod(PvpMode::Solo) +
               PvpMgr::CheckLevelUpReward(PvpMode::Solo, 2);
    };
    earn();
    Restart(28 * 24h);
    Restart(); // by then the new date has lasted
    Open(PVP_Solo);
    EXPECT_EQ(kept(), 0);
    // What is earned after the change belongs to the new season. Opening both boards again must
    // not clear it a second time.
    earn();
    Open(PVP_Solo);
    Open(AGENT_Normal);
    EXPECT_EQ(kept(), 504);
}

TEST_F(BoardsRoadTest, ANameIsTriedBeforeItIsSent) {
    const std::string before = GameManager::Instance()->NickName();
    Show(Name);
    // Tells whether the name got through: either the next window came up or the name window
    // closed. A refusal leaves the name window open with nothing over it, so one opened window
    // serves all four tries.
    const auto tryName = [&](const char* name) {
        Child<ui::TextInput>(Name, "input_name").SetText(name);
        Tap(Name, "btn_ok");
        Run(0.3);
        return Sees(PanelName::BuyBgWindow) || !Sees(Name);
    };
    EXPECT_FALSE(tryName("") || tryName("Bob*7"));
    HostService::Current()->scripts["updateNickName"].text = R"({"status": 0})";
    EXPECT_FALSE(tryName("Bob"));
    HostService::Current()->haveInternet = false;
    EXPECT_FALSE(tryName("Bob"));
    EXPECT_EQ(GameManager::Instance()->NickName(), before);
}

TEST_F(BoardsRoadTest, TheFlagsTellHowTheyWereLeft) {
    GameManager::Instance()->SetCountryId(5);
    int closed = 0, changed = 0;
    struct Listener : Referable {
        int* changed;
        void Changed() { ++*changed; }
    } listener;
    // The local struct can't reach the test's variables by itself, so it counts through a pointer.
    listener.changed = &changed;
    EngineNotifications::ChangeNameOrCountry.Add({&listener, &Listener::Changed});
    // Leaving by either button calls the callback, hence closed is 2, but only btn_ok raises the
    // notification, hence changed is 1. The flag tapped before btn_close is dropped: the second
    // round finds 5 chosen again.
    for (const char* way : {"btn_close", "btn_ok"}) {
        Show(Flags, CountryWindowItem{[&] { ++closed; }});
        EXPECT_EQ(Child<ui::List>(Flags, "list_all").Chosen(), 5);
        // The comparison needs a std::string on one side, for two char pointers would be compared
        // by address.
        if (way == std::string("btn_close"))
            Tap(Flags, "list_all[9]");
        Tap(Flags, way);
        AwaitGone(Flags);
    }
    EXPECT_EQ(GameManager::Instance()->CountryId(), 5);
    EXPECT_EQ(closed, 2);
    EXPECT_EQ(changed, 1);
}

} // namespace
