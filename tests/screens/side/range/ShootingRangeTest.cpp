/*
 * Plays rounds of the shooting range and checks hits, clock, waves, result windows and pay. One
 * test aims and fires as a player would; elsewhere Strike hits a board that Await has found
 * standing, which makes the outcome certain. TargetCtrl holds the state that the tests read and
 * sometimes set: validHitNum climbs to targetNum for a win, while totalTime runs down and loses
 * the round below zero. Boards leave the range by themselves, so a test that follows one across
 * frames holds it by Ref, which turns false when the board is gone.
 */
#include "app/GameController.h"
#include "app/loading/LoadingSceneManager.h"
#include "core/HouseNews.h"
#include "core/ModeNews.h"
#include "core/PanelName.h"
#include "engine/physics/Collider.h"
#include "engine/ui/Ui.h"
#include "gameplay/shooting/player/PlayerController.h"
#include "gameplay/side/range/TargetCtrl.h"
#include "rules/arsenal/WeaponManager.h"
#include "rules/side/TargetManager.h"
#include "support/GameTest.h"

namespace {

using enum PanelName;
using State = TargetBase::State;

class ShootingRangeTest : public GameTest {
protected:
    void Enter() { StartMission("Target_01_01"); }
    static TargetCtrl& Range() { return *TargetCtrl::Instance; }
    // Made anew at each call, from the places that hold a target just then. The raw pointers own
    // nothing, so they should not be kept while frames run.
    static std::vector<TargetBase*> Boards() {
        std::vector<TargetBase*> boards;
        for (const Ref<TargetSpawn>& place : Range().allSpawnList)
            if (place->Target())
                boards.push_back(place->Target().Get());
        return boards;
    }
    static int CountRight() {
        return static_cast<int>(std::ranges::count(Boards(), Range().targetType, &TargetBase::colour));
    }
    // With right set to false it waits for a standing board of another colour than the one asked
    // for. If several match, the last in the list is returned.
    TargetBase& Await(bool right) {
        TargetBase* found = nullptr;
        Wait("a board that stands", [&] {
            for (TargetBase* board : Boards())
                if (board->CurState() == State::Reveal && (board->colour == Range().targetType) == right)
                    found = board;
            return found != nullptr;
        });
        return *found;
    }
    /// As a bullet does.
    static void Strike(TargetBase& board) {
        board.OnHit(1, {}, board.CurCollider(), 1, {0, 0, 1}, HitPos::Body, HitType::Bullet);
    }
    void WinRound() {
        while (Range().validHitNum < Range().targetNum)
            Strike(Await(true));
    }
    std::string Clock() const { return TextOf(HuodongTipInfoPanel, "text_time"); }
};

TEST_F(ShootingRangeTest, APlayerWithARifleWinsARound) {
    Enter();
    EXPECT_EQ(TextOf(HuodongTipInfoPanel, "text_num"), "00/10");
    const int coins = Count(ItemType::Coin);
    while (MissionCtrl::IsSniping() && Range().validHitNum < Range().targetNum) {
        const Ref<TargetBase> board = &Await(true);
        const int before = Range().validHitNum;
        // The aim follows the centre of the collider in world space as the board moves. Once the
        // board is gone the point falls back to a fixed one, and the second function says that the
        // chase is over.
        Track(
            [&] {
                return board ? board->GetPlace().World().ToWorld(board->CurCollider()->Centre())
                             : glm::vec3(0, 0, 50);
            },
            [&] { return board && board->CurState() == State::Reveal; }, 4);
        if (Range().validHitNum > before) {
            EXPECT_EQ(board->CurState(), State::Hited);
        }
    }
    EXPECT_GT(Range().totalTime, 10) << "there is time to miss a few";
    AwaitWindow(DBSuccessWindow);
    EXPECT_EQ(Count(ItemType::Coin), coins + 7500);
}

TEST_F(ShootingRangeTest, WhoEndsTheProgramBeforeTheResultShowsHasWon) {
    Enter();
    const int coins = Count(ItemType::Coin), rounds = TargetManager::Instance()->FreeRounds();
    WinRound();
    // The pay is booked by the time the mission passes, not when the result window opens, so
    // leaving between the two loses nothing.
    Wait("the end", [] { return Range().CurMissionState() == MissionState::Pass; });
    Restart();
    EXPECT_EQ(Count(ItemType::Coin), coins + 7500);
    EXPECT_EQ(TargetManager::Instance()->FreeRounds(), rounds - 1);
}

TEST_F(ShootingRangeTest, WhoHasWonCannotPauseToBeginAnew) {
    Enter();
    WinRound();
    Press("Escape");
    Run(0.3);
    EXPECT_FALSE(Sees(PauseWindow)) << "he has been paid";
    AwaitWindow(DBSuccessWindow);
}

TEST_F(ShootingRangeTest, OnlyAStandingBoardAnswersAndAWrongOneCostsTime) {
    Enter();
    TargetBase& rising = *Boards().front();
    ASSERT_EQ(rising.CurState(), State::Enter);
    // A board that is still rising must ignore the hit and stay in Enter.
    Strike(rising);
    EXPECT_EQ(rising.CurState(), State::Enter);

    TargetBase& right = Await(true);
    const glm::quat stood = right.GetPlace().Rotation();
    Strike(right);
    // The second strike meets a board already hit; the count of 01/10 below shows that it was not
    // added.
    Strike(right);
    RunFrames();
    EXPECT_NE(right.GetPlace().Rotation(), stood) << "it moves at once";
    const ui::Object& praise = *Child<ui::Group>(FightingPanel, "Com_KillNode").Children().back();
    EXPECT_LT(praise.Position().y + praise.Size().y, 150) << "above the next board";
    EXPECT_EQ(TextOf(HuodongTipInfoPanel, "text_num"), "01/10");

    TargetBase& wrong = Await(false);
    // No frame runs between this reading and the next, so the difference is the penalty of 5
    // alone.
    const float time = Range().totalTime;
    Strike(wrong);
    EXPECT_FLOAT_EQ(Range().totalTime, time - 5);
    EXPECT_EQ(Range().validHitNum, 1);
}

TEST_F(ShootingRangeTest, WavesFollowEachOtherAndAlwaysHoldTheRightColour) {
    Enter();
    for (int wave = 0; wave < 8; ++wave) {
        const std::size_t boards = Boards().size();
        EXPECT_TRUE(boards >= 3 && boards <= 6) << boards;
        EXPECT_GE(CountRight(), 1);
        // Turns false once this wave is cleared away, which tells the next wave from the present
        // one.
        const Ref<TargetBase> first = Boards().front();
        // On even waves the right boards are shot; odd waves are left to go down in their own
        // time. The break keeps the loop from starting on the boards of the next wave.
        while (CountRight() > 0 && wave % 2 == 0) { // the others then go down by themselves
            Strike(Await(true));
            Run(1.1);
            if (!first && Boards().size() >= 3)
                break;
        }
        Wait(
            "the next wave", [&] { return !first && CountRight() > 0; }, 12);
    }
}

TEST_F(ShootingRangeTest, ALostRoundCostsNothingAndBeginsAnew) {
    Enter();
    // 3 less the penalty of 5 is below zero, so one wrong board loses the round.
    Range().totalTime = 3;
    Strike(Await(false));
    EXPECT_LT(Range().totalTime, 0);
    AwaitWindow(DBFailedWindow);
    EXPECT_FALSE(Sees(HuodongTipInfoPanel) || Sees(FightingPanel));
    const int rounds = TargetManager::Instance()->FreeRounds();
    // With no energy left the restart must still work.
    Give("0 energy");
    Tap(DBFailedWindow, "btn_restart", 2);
    AwaitFight();
    EXPECT_EQ(Clock(), "90");
    Run(0.5);
    EXPECT_EQ(TargetManager::Instance()->FreeRounds(), rounds);

    Press("Escape");
    AwaitWindow(PauseWindow);
    EXPECT_EQ(TextOf(PauseWindow, "com_info.text_title"), "Shooting range");
    Run(2);
    // Two seconds pass in the pause, yet the clock must not fall to 87.
    EXPECT_EQ(Clock(), "89") << "the clock stands";
    Tap(PauseWindow, "btn_quit");
    AwaitWindow(ActivityPanel);
}

TEST_F(ShootingRangeTest, TheLentGunIsOfferedUntilItIsRefusedOrBought) {
    Enter();
    const WeaponTrial* lent = Range().GetWeaponTrial();
    ASSERT_TRUE(lent);
    const std::string weapon = std::to_string(lent->id);
    WinRound();
    AwaitWindow(DBSuccessWindow);
    Run(1.5);
    EXPECT_EQ(TextOf(DBSuccessWindow, "list_otherGet[0].text_count"), "+5000");
    EXPECT_EQ(TextOf(DBSuccessWindow, "list_otherGet[1].text_count"), "+2500");
    EXPECT_EQ(TextOf(DBSuccessWindow, "text_get"), "7500");
    EXPECT_FALSE(Sees(WeaponWindow)) << "the result is read first";
    // A player with no diamonds is not shown the offer, as the next test checks. So the purse is
    // filled before the button, emptied to see the purchase refused, and filled again to buy.
    Give("5000 diamonds");
    Tap(DBSuccessWindow, "btn_next", 2);
    AwaitWindow(WeaponWindow);
    Give("0 diamonds");
    Tap(WeaponWindow, "btn_buy");
    Run(1);
    EXPECT_TRUE(Sees(WeaponWindow)) << "he may still find some";
    Give("5000 diamonds");
    Tap(WeaponWindow, "btn_buy");
    AwaitGone(WeaponWindow);
    EXPECT_TRUE(WeaponManager::Instance()->CheckWeaponUnlock(weapon));
    AwaitWindow(GetRewardWindow);
    Tap(GetRewardWindow, "btn_close");
    AwaitWindow(ActivityPanel);
}

TEST_F(ShootingRangeTest, WhoRefusesTheLentGunOrCannotPayItGoesOn) {
    for (const char* purse : {"5000 diamonds", "0 diamonds"}) {
        Enter();
        WinRound();
        AwaitWindow(DBSuccessWindow);
        Give(purse);
        Tap(DBSuccessWindow, "btn_next");
        if (Count(ItemType::Diamond) > 0)
            Tap(WeaponWindow, "btn_close");
        AwaitWindow(ActivityPanel);
        EXPECT_FALSE(Sees(WeaponWindow));
    }
}

TEST_F(ShootingRangeTest, GiftsThatAreLostOrReturnMoveAsNumbers) {
    Enter();
    GameController::Instance()->missionType = MissionType::Tower;
    // 61.9 reads as 61: the display cuts the fraction and does not round.
    Range().missionTime = 61.9f;
    Show(HuodongTipInfoPanel);
    Run(1);
    EXPECT_EQ(TextOf(HuodongTipInfoPanel, "text_gifttime"), "61");
    EXPECT_TRUE(IsOnPage(HuodongTipInfoPanel, "textcolor", "few"));
    const auto& hud = Child<ui::Group>(HuodongTipInfoPanel);
    const std::size_t before = hud.Children().size();
    EngineNotifications::RaiseTowerCostAction(10, false);
    EngineNotifications::RaiseTowerCostAction(20, true);
    EngineNotifications::RaiseChristmasAction({600, 300, 0}, 10);
    // Three notices add four children to the panel, and three seconds later these must have
    // removed themselves.
    EXPECT_EQ(hud.Children().size(), before + 4);
    Run(3);
    EXPECT_EQ(hud.Children().size(), before);
}

} // namespace
