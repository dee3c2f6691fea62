// What all tests of the whole game rely on.
#include "app/GameManager.h"
#include "app/ui/FairyUIBase.h"
#include "app/ui/payloads/Messages.h"
#include "core/PanelName.h"
#include "core/TimeMgr.h"
#include "engine/base/DateText.h"
#include "engine/files/Files.h"
#include "engine/ui/Ui.h"
#include "rules/arsenal/WeaponManager.h"
#include "rules/economy/RewardList.h"
#include "rules/progress/MissionsManager.h"
#include "support/GameTest.h"
#include "support/TemporaryFolder.h"

namespace {

using namespace std::chrono_literals;
using enum PanelName;
using ScriptedPlayerTest = GameTest;

TEST_F(ScriptedPlayerTest, AGivenSaveOutlastsARestartButNotANewBeginning) {
    // One string takes several phrases, parted by commas. "passed up to 2-3" covers the whole of
    // chapter 1 as well, up to 1-30.
    Give("passed up to 2-3, 5000 coins, 2 of Ticket, got Item_Diamond_7, holds weapon 102, speaks de");
    Restart();
    const MissionsManager& missions = *MissionsManager::Instance();
    EXPECT_TRUE(missions.CheckMissionPass(1, 30) && missions.CheckMissionPass(2, 3));
    EXPECT_FALSE(missions.CheckMissionPass(2, 4));
    EXPECT_EQ(missions.GetPassMaxChapter(), 2);
    EXPECT_EQ(Count(ItemType::Coin), 5000);
    EXPECT_EQ(Count(ItemType::Ticket), 2);
    // "got" adds to what is there: 30 diamonds that no phrase names and 7 from the reward make 37.
    // An amount sets the count instead, so "3 diamonds" below leaves exactly 3.
    EXPECT_EQ(Count(ItemType::Diamond), 37);
    EXPECT_EQ(WeaponManager::Instance()->GetCurWeaponID(), "102");
    EXPECT_EQ(GameManager::Instance()->Language(), "German");
    Begin({.save = "3 diamonds"});
    EXPECT_EQ(Count(ItemType::Coin), 0);
    EXPECT_EQ(Count(ItemType::Diamond), 3);
}

TEST_F(ScriptedPlayerTest, WhatMakesNoSenseIsRefused) {
    for (const char* phrase :
         {"rich", "many coins", "-1 coins", "1 of Gold", "passed up to 1-31", "passed up to 3",
          "passed Main_99_01", "owns weapon 999", "got Coin", "speaks xx"})
        EXPECT_THROW(Give(phrase), std::invalid_argument) << phrase;
    EXPECT_THROW(LoadMission("Nowhere"), std::invalid_argument);
    // The exception comes from ChildAt, which Sees asks just when the window is shown. Without the
    // start panel on the screen the answer would be a plain false.
    EXPECT_THROW(Sees(StartPanel, "btn_nothing"), std::runtime_error);
}

TEST_F(ScriptedPlayerTest, AFailedTestSaysWhatItGot) {
    const RewardList rewards = "Item_Coin_500,Weapon_102_1";
    EXPECT_EQ(testing::PrintToString(rewards), "{ Item_Coin_500, Weapon_102_1 }");
    EXPECT_EQ(testing::PrintToString(*ReadDate("2026-12-26 08:30:00")), "2026-12-26 08:30:00");
    EXPECT_EQ(testing::PrintToString(MissionFailType::TargetArrived), "TargetArrived");
    EXPECT_EQ(testing::PrintToString(PlayerView::Third), "1");
}

TEST_F(ScriptedPlayerTest, TheResultOfAFightIsNotInTheWayOfTheNext) {
    Give("passed up to 1-11");
    StartMission("Main_01_02");
    Win();
    // Without this wait the check at the end could hold simply because the window had not come
    // yet.
    AwaitWindow(SuccessWindow);
    StartMission("Gamble_01_01");
    EXPECT_FALSE(Sees(SuccessWindow));
}

TEST_F(ScriptedPlayerTest, TheDateMovesForMachineAndServer) {
    const auto expectDay = [](const char* day) {
        EXPECT_EQ(WriteDay(GetWorld().clock.date), day);
        EXPECT_EQ(WriteDay(TimeMgr::Instance()->NowTime()), day);
    };
    // The game begins on 2026-05-13: a day makes it the 14th, and two more over a restart the
    // 16th. RestartAt takes a date instead of a distance.
    Skip(24h);
    expectDay("2026-05-14");
    Restart(48h);
    expectDay("2026-05-16");
    RestartAt("2026-10-31");
    expectDay("2026-10-31");
}

TEST_F(ScriptedPlayerTest, ReachesACellThatIsOutOfSight) {
    Show(GetRewardWindow, GetRewardWindowItem{.listGetRewardItems = {{GetRewardType::Item, "Coin", 5}}});
    auto& list = WindowOf(GetRewardWindow).mainUI->Add<ui::List>("list_long");
    list.SetItem("Common/ListRow");
    list.SetSize({400, 300});
    list.SetVirtual();
    int pressed = -1;
    // The index is copied, since the parameter is gone when the press comes; pressed lives on and
    // is taken by reference.
    list.SetRenderer([&](int index, ui::Group& cell) { cell.clicked.Set([&, index] { pressed = index; }); });
    list.SetCount(50);
    // Looking up the path scrolls the list to row 41 before the press.
    Tap(GetRewardWindow, "list_long[41]");
    EXPECT_EQ(pressed, 41);
    EXPECT_FALSE(CanTap(GetRewardWindow, "list_long[50]"));
    const float offset = list.Offset();
    // The finger goes down by 100 and draws the content with it, so the offset shrinks.
    Drag(GetRewardWindow, "list_long", {0, 100});
    EXPECT_LT(list.Offset(), offset - 50);
}

TEST_F(ScriptedPlayerTest, SavesWhatTheScreenShows) {
    const TemporaryFolder folder;
    const auto picture = [&](const char* name) {
        SavePicture(folder.path / name, {640, 360});
        // If no picture was saved, value() throws and the test fails here.
        return ReadFile((folder.path / name).string()).value();
    };
    const std::string title = picture("title.png");
    StartMission("Main_01_02");
    const std::string fight = picture("fight.png");
    EXPECT_GT(std::min(title.size(), fight.size()), 20'000u); // a blank one takes a few thousand bytes
    EXPECT_NE(title, fight);
}

} // namespace
