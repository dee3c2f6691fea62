/*
 * Plays the gamble side game from its start windows to its payout, with shots at its boards. The
 * tests first bend the rules, by odds, weapon list or round, so that chance does not decide the
 * outcome; ShootBoard then fires and checks how the round moved on. The run record in
 * GambleManager is the state they share: BeAt rewrites it, and it has to outlive a restart or a
 * quit before the first shot. Prizes shown by the boards add up in won, for comparison with the
 * purse.
 */
#include "core/PanelName.h"
#include "core/settings/VariousTimesManager.h"
#include "gameplay/side/gamble/GambleBase.h"
#include "gameplay/side/gamble/GambleCtrl.h"
#include "gameplay/side/gamble/GambleSpawn.h"
#include "main/Game.h"
#include "rules/arsenal/WeaponManager.h"
#include "rules/economy/ItemManager.h"
#include "rules/side/GambleManager.h"
#include "support/GameTest.h"

namespace {

using enum PanelName;
using enum ItemType;
using namespace std::chrono_literals;

struct GambleTest : GameTest {
    static GambleManager& Rules() { return *GambleManager::Instance(); }
    // It hides GameTest::Run, so letting time pass in this fixture takes the full name. The result
    // is const: a test that wants another round goes through BeAt.
    static const GambleSaveData& Run() { return Rules().Run(); }

    /// Only normal rounds ask for luck.
    static void MakeLucky(bool lucky) {
        // The number works against its name: 0 brings the bomb in a normal round, and the huge
        // value is there to keep it away.
        for (GambleReset& row : Rules().gambleResetList)
            row.FailProb = lucky ? 1'000'000'000 : 0;
    }
    static void BeAt(int round) {
        // Works on a copy of the record, so that only the round and the InGame mark change and the
        // rest, such as costGemTime, is carried over.
        GambleSaveData record = Run();
        record.InGame = true;
        record.curGambleLevel = round;
        Rules().Load(&record);
    }
    void OpenFromMap(PanelName expected) {
        for (const char* tip : {"tip005", "tip007", "tip008", "tip041"})
            VariousTimesManager::Instance()->SetGameTipTimes(tip);
        Show(NewChoosePanel);
        Tap(NewChoosePanel, "btn_gamble");
        AwaitWindow(expected);
    }
    void BeginShooting() {
        Tap(GambleInStartWindow, "btn_start");
        AwaitWindow(GambleFightPanel);
    }
    void ShootBoard(std::size_t place) {
        const GambleSpawn& spawn = *GambleCtrl::Instance->GambleMarkTransformList.at(place);
        // The shot waits until the player may snipe, the round is open and this very board is
        // revealed, so it is not fired at a board that is still folding.
        Wait("a board", [&] {
            return MissionCtrl::IsSniping() && !GambleCtrl::Instance->RoundOver &&
                   spawn.curbase->CurState() == GambleBase::State::Reveal;
        });
        const int round = Run().curGambleLevel;
        ShootAt(spawn.GetPlace().Position() + glm::vec3(0, 1.75f, 0));
        // A good hit at round 40 leads to 41. A bomb at 7 sets NeedReplay and leaves 7, and round
        // 100 has no successor.
        EXPECT_EQ(Run().curGambleLevel, Run().NeedReplay || round == 100 ? round : round + 1);
        if (const auto prize = ItemManager::AnalysisCode(Rules().curEntity))
            if (const auto type = MemberOf<ItemType>(prize->id))
                won[*type] += prize->getCount;
    }

    // Starts empty for each test, as GoogleTest builds a new fixture every time; a kind that was
    // never won reads as 0.
    std::map<ItemType, int> won;
};

TEST_F(GambleTest, ARunToTheLastRoundWithTwoBombsPaysWhatItsBoardsHaveShown) {
    Give("passed up to 1-11, 500 diamonds");
    const int coins = Count(Coin), tokens = Count(Token);
    OpenFromMap(GambleOutStartWindow);
    Tap(GambleOutStartWindow, "btn_start", 2);
    BeginShooting();
    ShootBoard(2);
    // From here the rounds go: bomb at 98, sure hit to 99, bomb at 99, sure hit to 100, last
    // board.
    Rules().SetTest(); // on to round 98

    MakeLucky(false);
    ShootBoard(0);
    Press("Escape");
    EXPECT_FALSE(Sees(GambleQuitWindow)); // that would save the prizes from the bomb
    AwaitWindow(GambleLoseWindow);
    Restart();
    OpenFromMap(GambleLoseWindow);
    Tap(GambleLoseWindow, "btn_continue", 2);
    // The first continue costs 60, from 500 to 440, and the second 90, from 440 to 350. The later
    // sum also shows that the restart below does not make him pay the first one twice.
    EXPECT_EQ(Count(Diamond), 440);
    Restart(); // before the window has closed

    OpenFromMap(GambleOutStartWindow);
    Tap(GambleOutStartWindow, "btn_start");
    BeginShooting();
    MakeLucky(false);
    ShootBoard(1); // the first after a continue is sure
    ShootBoard(1);
    AwaitWindow(GambleLoseWindow);
    Tap(GambleLoseWindow, "btn_continue");
    EXPECT_EQ(Count(Diamond), 350);
    ShootBoard(3);
    ShootBoard(3);
    AwaitWindow(GambleLoseWindow);
    EXPECT_EQ(Count(Coin), coins + won[Coin]);
    EXPECT_EQ(Count(Token), tokens + won[Token]);
    // Reaching the last round returns the price of both continues twice over: 2 * (60 + 90) = 300,
    // on top of the 350 left and any diamonds won.
    EXPECT_EQ(Count(Diamond), 350 + won[Diamond] + 2 * (60 + 90));
    Tap(GambleLoseWindow, "btn_getit");
    AwaitWindow(GetRewardWindow);
    Wait("the map", [this] {
        Press("Return");
        return Sees(NewChoosePanel);
    });
    EXPECT_FALSE(Run().InGame);
}

TEST_F(GambleTest, WhoLeavesInTimeKeepsHisPrizesAndWhoGivesUpLosesThem) {
    for (const bool leavesInTime : {true, false}) {
        Begin({.save = "passed up to 1-3"});
        const int coins = Count(Coin);
        const LogWatch log;
        // With tokens and diamonds ruled out, the first board is expected to pay coins: the 500
        // counted below.
        Rules().Tokenporb = Rules().DiamondProb = 0;
        LoadMission("Gamble_01_01");
        BeginShooting();
        ShootBoard(0);
        if (leavesInTime) {
            Press("Escape");
            Tap(GambleQuitWindow, "btn_quit", 2);
            for (int press = 0; press < 20 && !Sees(NewChoosePanel); ++press) {
                GameTest::Run(0.7); // who goes on pressing presses nothing
                Press("Return");
            }
            AwaitWindow(NewChoosePanel);
        } else {
            MakeLucky(false);
            BeAt(7);
            ShootBoard(0);
            Tap(GambleLoseWindow, "btn_giveup");
            Wait("the question", [this] { return CanTap(GambleQuitConfirmWindow, "btn_cancel"); });
            EXPECT_EQ(TextOf(GambleQuitConfirmWindow, "text_choose"), "You lose all of this.")
                << "he paid nothing";
            Press("Escape"); // harmless
            AwaitGone(GambleQuitConfirmWindow);
            Tap(GambleLoseWindow, "btn_giveup");
            Tap(GambleQuitConfirmWindow, "btn_confirm");
            AwaitWindow(NewChoosePanel);
        }
        EXPECT_EQ(Count(Coin), coins + (leavesInTime ? 500 : 0));
        EXPECT_EQ(std::ranges::count_if(log.Lines(),
                                        [](const LogLine& line) {
                                            return line.text.find("Gamble_EndLevel") != line.text.npos;
                                        }),
                  1);
        EXPECT_FALSE(Run().InGame);
    }
}

TEST_F(GambleTest, ARunThatWasPaidForWaitsForItsFirstShot) {
    Give("passed up to 1-11, 100 diamonds");
    // Uses up the first entry, so that this one costs diamonds.
    Rules().SaveFirstJoin();
    OpenFromMap(GambleOutStartWindow);
    Tap(GambleOutStartWindow, "btn_continue");
    const int diamonds = Count(Diamond);
    EXPECT_LT(diamonds, 100);
    AwaitWindow(GambleInStartWindow);
    Restart();
    OpenFromMap(GambleOutStartWindow);
    Tap(GambleOutStartWindow, "btn_start");
    BeginShooting();
    Wait("the pause", [this] { // after the tip of the first visit
        Press("Escape");
        return Sees(GambleQuitWindow);
    });
    // He quits before a shot, and the entry he paid for must stay open: the map offers to resume,
    // and the purse is unchanged.
    Tap(GambleQuitWindow, "btn_quit");
    AwaitWindow(NewChoosePanel);
    Tap(NewChoosePanel, "btn_gamble");
    AwaitWindow(GambleOutStartWindow);
    EXPECT_TRUE(IsOnPage(GambleOutStartWindow, "enterType", "resume"));
    EXPECT_EQ(Count(Diamond), diamonds);
}

/// In any frame between a hit and the next board.
TEST_F(GambleTest, APauseHoldsWhateverTheBoardsWereAboutToDo) {
    Give("passed up to 1-3");
    BeAt(40);
    // One weapon on the list and no other prize leave the board of round 40 nothing but this
    // weapon to give.
    Rules().gambleWeaponList = {{"110", 1}};
    Rules().CashProb = Rules().Tokenporb = Rules().DiamondProb = 0;
    LoadMission("Gamble_01_01");
    BeginShooting();
    const auto pause = [this] {
        Press("Escape");
        AwaitWindow(GambleQuitWindow);
        RunFrames(30);
        EXPECT_FALSE(Sees(Com_GambleGetGun));
        Tap(GambleQuitWindow, "btn_continue");
        AwaitGone(GambleQuitWindow);
    };
    // At 60 frames a second 0.8 s is 48 frames, so 43 to 47 put the pause just before the window
    // is due. ShootBoard may use up frames too, hence the break when the window is already there.
    for (int frame = 43; frame < 48; ++frame) { // the window of a weapon opens after 0.8 s
        SCOPED_TRACE(frame);
        BeAt(40);
        ShootBoard(0);
        RunFrames(frame);
        if (Sees(Com_GambleGetGun))
            break;
        pause();
        AwaitWindow(Com_GambleGetGun);
        AwaitGone(Com_GambleGetGun);
    }
    Rules().CashProb = 1;
    // Half a second is 30 frames by the same count, so 26 to 30 pause right around the end of the
    // fold.
    for (int frame = 26; frame < 31; ++frame) { // boards fold for half a second
        SCOPED_TRACE(frame);
        BeAt(1);
        ShootBoard(0);
        const GambleBase& board = *GambleCtrl::Instance->GambleMarkTransformList.front()->curbase;
        Wait("the fold", [&] { return board.CurState() == GambleBase::State::Revert; });
        RunFrames(frame);
        pause();
    }
    // One more hit proves that boards still come after the last pause.
    ShootBoard(0);
}

TEST_F(GambleTest, WhoIsShortOfDiamondsPaysNothingAndAFilmAnswersTheFirstBomb) {
    Give("passed up to 1-11, 0 diamonds");
    Rules().SaveFirstJoin();
    OpenFromMap(GambleOutStartWindow);
    EXPECT_TRUE(IsOnPage(GambleOutStartWindow, "enterType", "diamonds"));
    Tap(GambleOutStartWindow, "btn_continue", 2);
    EXPECT_EQ(Run().costGemTime, 0);

    LoadMission("Gamble_01_01");
    BeginShooting();
    ShootBoard(0);
    GetGame().input.SetFocus(false);
    AwaitWindow(GambleQuitWindow);
    GetGame().input.SetFocus(true);
    Tap(GambleQuitWindow, "btn_continue");
    for (const bool isFirst : {true, false}) {
        MakeLucky(false);
        BeAt(7);
        ShootBoard(2);
        AwaitWindow(GambleLoseWindow);
        Tap(GambleLoseWindow, "btn_continue");
        // With no diamonds the continue is refused and the bomb stands, whether or not a film is
        // offered.
        EXPECT_TRUE(Run().NeedReplay);
        EXPECT_EQ(Sees(GambleLoseWindow, "btn_freecontinue"), isFirst);
        if (isFirst) {
            Tap(GambleLoseWindow, "btn_freecontinue");
            WatchFilm();
            EXPECT_FALSE(Run().NeedReplay);
            ShootBoard(2); // sure
        }
    }
}

TEST_F(GambleTest, AResumedRunShowsWhereItStandsAndAnOwnedWeaponAsCoins) {
    Give("passed up to 1-3, owns weapon 110");
    BeAt(40);
    Rules().gambleWeaponList = {{"110", 1}};
    Rules().CashProb = Rules().Tokenporb = Rules().DiamondProb = 0;
    LoadMission("Gamble_01_01");
    BeginShooting();
    const auto reads = [](const std::string& path) { return TextOf(GambleFightPanel, path); };
    // The cell com_1 holds the current round and the later ones count up from it, so com_6 shows
    // 40 + 5 = 45.
    EXPECT_EQ(reads("com_roundchoose.text_roundnumber"), "40");
    EXPECT_EQ(reads("com_loopround.com_1.text_roundnumber"), "40");
    EXPECT_EQ(reads("com_loopround.com_6.text_roundnumber"), "45");
    EXPECT_EQ(reads("text_next"), "50");

    ShootBoard(1);
    AwaitWindow(Com_GambleGetGun);
    AwaitGone(Com_GambleGetGun);
    // Weapon 110 is already owned, so its worth in coins goes to the counter and the gun count
    // stays 0.
    const std::string coins = std::to_string(Rules().GetRewardTypeNum(Coin));
    Wait("the counter", [&] { return reads("list_reward[0].text_count") == coins; });
    EXPECT_EQ(reads("com_loopround.com_1.text_roundnumber"), "41");
    EXPECT_EQ(reads("text_guncount"), "0");
}

} // namespace
