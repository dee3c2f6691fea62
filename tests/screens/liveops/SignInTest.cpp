/*
 * Plays the seven daily gifts through the sign-in windows and checks what each step adds to coins,
 * diamonds, energy and weapons. Days pass by Restart or Skip. A gift is claimed with btn_receive,
 * and a film behind btn_double adds its worth once more, in either order. Coins and diamonds are
 * noted beforehand, so the checks speak of differences.
 */
#include "app/ui/FairyUIManager.h"
#include "core/PanelName.h"
#include "host/HostService.h"
#include "rules/arsenal/WeaponManager.h"
#include "rules/liveops/gifts/SevenDayManager.h"
#include "support/GameTest.h"

namespace {

using namespace std::chrono_literals;

class SignInTest : public GameTest {
protected:
    static constexpr PanelName Window = PanelName::DaySevenPanel;

    static SevenDayManager& Gifts() { return *SevenDayManager::Instance(); }
    void Open() {
        Gifts().SetReset();
        Gifts().BtnClickAction();
        Run(0.6);
    }
    // The reward window of an earlier claim is put away first, so that it does not cover the
    // button. The film's outcome has to be set before the tap that starts the film. The button is
    // tapped twice, and the sums in the tests allow for one doubling.
    void Double(desk::Films::Outcome film = desk::Films::Outcome::Watched) {
        Windows().HidePanelNew(PanelName::GetRewardWindow);
        Run(1);
        HostService::Current()->films.outcome = film;
        Tap(Window, "btn_double", 2);
        Run(0.2);
    }
};

TEST_F(SignInTest, SevenGiftsAndNoEighthHoweverLongOneStaysAway) {
    const int coins = Count(ItemType::Coin), diamonds = Count(ItemType::Diamond);
    for (int day = 1; day <= 7; ++day) {
        EXPECT_TRUE(Gifts().RedPointShow());
        Open();
        EXPECT_TRUE(Gifts().RedPointShow()) << "it still lies there";
        Tap(Window, "btn_receive", 2);
        EXPECT_EQ(Gifts().ReturnSignDay(), day + 1);
        EXPECT_TRUE(Sees(Window, "week.img_" + std::to_string(day) + "day") && !Gifts().RedPointShow());
        // Nine days pass after the third gift, yet the next turn expects day 4: missed days
        // neither skip a gift nor start the row again.
        Restart(day == 3 ? 9 * 24h : 24h);
    }
    Open();
    EXPECT_FALSE(CanTap(Window, "btn_receive") || CanTap(Window, "btn_double"));
    // The 500 coins are the first day's gift; of the 60 diamonds, 20 come on the second day.
    EXPECT_EQ(Count(ItemType::Coin), coins + 500);
    EXPECT_EQ(Count(ItemType::Diamond), diamonds + 60);
    EXPECT_TRUE(WeaponManager::Instance()->CheckWeaponUnlock("110"));
    Press("Escape");
    AwaitGone(Window);
}

TEST_F(SignInTest, WhoOwnsTheRifleOfTheLastDayReadsWhatHeWillGetForIt) {
    const std::string last = "week.btn_7.text_desc";
    Open();
    EXPECT_EQ(TextOf(Window, last), "The rifle Wagtail");
    Press("Escape");
    Give("owns weapon 110");
    Open();
    EXPECT_EQ(TextOf(Window, last), "3600 coins");
    for (int day = 1; day <= 7; ++day) {
        Open();
        Tap(Window, "btn_receive");
        Restart(24h);
    }
    Open();
    EXPECT_EQ(TextOf(Window, last), "The rifle Wagtail") << "it is taken";
}

TEST_F(SignInTest, EnergyWaitsUntilItFits) {
    for (int day = 1; day < 4; ++day) {
        Open();
        Tap(Window, "btn_receive");
        Restart(24h);
    }
    Open();
    // Give sets the amount, it does not add. The fourth gift is 15: with the film first it would
    // be 25 + 30 = 55, which is refused; claimed singly it makes 40; another 15 would again make
    // 55; from 35 the film brings exactly 50, which is accepted.
    Give("25 energy");
    Double(); // 30 would be too much
    EXPECT_EQ(Count(ItemType::Power), 25);
    Tap(Window, "btn_receive");
    EXPECT_EQ(Count(ItemType::Power), 40);
    Double();
    EXPECT_EQ(Count(ItemType::Power), 40);
    Give("35 energy");
    Double();
    EXPECT_EQ(Count(ItemType::Power), 50);
}

TEST_F(SignInTest, AFilmDoublesTheGiftWhicheverComesFirst) {
    const int coins = Count(ItemType::Coin), diamonds = Count(ItemType::Diamond);
    Open();
    Double(desk::Films::Outcome::Failed);
    EXPECT_EQ(Count(ItemType::Coin), coins);
    Double();
    // Calls the claim directly, past the disabled button: the film has already paid both shares, 2
    // * 500, and nothing may be added.
    Gifts().OnClickSignInNew();
    EXPECT_EQ(Count(ItemType::Coin), coins + 1000);
    EXPECT_FALSE(Child(Window, "btn_receive").IsEnabled() || Child(Window, "btn_double").IsEnabled());

    Restart(24h);
    Open();
    Restart(1h); // a look costs nothing
    Open();
    Tap(Window, "btn_receive");
    Double();
    EXPECT_EQ(Count(ItemType::Diamond), diamonds + 40);
    EXPECT_EQ(Gifts().ReturnSignDay(), 3);
    Restart(1h);
    Open();
    EXPECT_FALSE(CanTap(Window, "btn_receive") || CanTap(Window, "btn_double"));
}

TEST_F(SignInTest, TwiceARifleIsTheRifleAndItsWorthInEitherOrder) {
    for (const bool filmFirst : {true, false}) {
        SCOPED_TRACE(filmFirst);
        // Each order needs a game in which the rifle is not yet owned, since the first turn of the
        // loop hands it out.
        Begin({});
        for (int day = 1; day < 7; ++day) {
            Open();
            Tap(Window, "btn_receive");
            Restart(24h);
        }
        const int coins = Count(ItemType::Coin);
        Open();
        if (!filmFirst)
            Tap(Window, "btn_receive");
        Double();
        EXPECT_TRUE(WeaponManager::Instance()->CheckWeaponUnlock("110"));
        EXPECT_EQ(Count(ItemType::Coin), coins + 3600);
    }
}

TEST_F(SignInTest, TheGiftOfANewDayWaitsForWhoStayedUp) {
    const int coins = Count(ItemType::Coin), diamonds = Count(ItemType::Diamond);
    Open();
    Tap(Window, "btn_receive");
    Windows().HidePanelNew(PanelName::GetRewardWindow);
    Run(1);
    Tap(Window, "btn_double");
    // The film was started on the first day, so it pays that day's 500 again. The new day's 20
    // diamonds still have to be claimed, which moves the sign day to 3.
    Skip(24h); // while the film runs
    Run(1);
    EXPECT_EQ(Count(ItemType::Coin), coins + 1000) << "the film was for the first day";
    Windows().HidePanelNew(PanelName::GetRewardWindow);
    Tap(Window, "btn_receive");
    EXPECT_EQ(Count(ItemType::Coin), coins + 1000);
    EXPECT_EQ(Count(ItemType::Diamond), diamonds + 20);
    EXPECT_EQ(Gifts().ReturnSignDay(), 3);
}

TEST_F(SignInTest, TheChristmasWindowGivesAsItCloses) {
    const int coins = Count(ItemType::Coin);
    Open();
    Windows().HidePanelNew(Window);
    // The first close gives the gift and the second finds nothing left, so both turns end with the
    // same sums.
    for (int visit = 0; visit < 2; ++visit) {
        Show(PanelName::ChrisDaySevenPanel);
        EXPECT_FALSE(Sees(PanelName::ChrisDaySevenPanel, "week.btn_1.extra"));
        Windows().HidePanelNew(PanelName::GetRewardWindow);
        Tap(PanelName::ChrisDaySevenPanel, "btn_colse", 2);
        AwaitGone(PanelName::ChrisDaySevenPanel);
        EXPECT_EQ(Count(ItemType::Coin), coins + 500);
        EXPECT_EQ(Gifts().ReturnSignDay(), 2);
    }
}

} // namespace
