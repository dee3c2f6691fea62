// What a player reads after a fight, and what the pause does to it.
#include "core/PanelName.h"
#include "screens/fight/MissionFixture.h"

namespace {

using enum PanelName;

// The fixture keeps one staged mission behind the tests. They set its counters or fail type, show
// a result window and read the text off that window, so the values have to be in place before
// Show.
class ResultsTest : public MissionTest {
protected:
    ResultsTest() { StageMission(); }

    static std::string Total() { return TextOf(SuccessWindow, "text_get"); }
    // Counts visible cells, not all children, because the tests watch the lines appear one by one.
    static int Lines() {
        return static_cast<int>(
            std::ranges::count_if(Child<ui::List>(SuccessWindow, "list_otherGet").Children(),
                                  [](const auto& line) { return line->IsVisible(); }));
    }
    // The fail type is set before the window is shown, and the text is read 0.7 s later. Each call
    // stands for one more loss, so calling it twice in a row gives the wording of a repeated loss.
    std::string ReasonOf(MissionFailType type) {
        mission->JudgeCtrl()->CurFailType = type;
        Show(FailedWindow);
        Run(0.7);
        return TextOf(FailedWindow, "text_failure");
    }
    static int Coins() { return ItemManager::Instance()->GetItem(ItemType::Coin); }
};

TEST_F(ResultsTest, TheTotalIsPaidAtOnceAndCountsUpWithItsLines) {
    mission->HeadKillNum = 2;
    mission->PropKillNum = 1;
    const int before = Coins();
    Show(SuccessWindow);
    // The whole sum, 180 + 90 + 60 + 10 = 340, is in the purse as soon as the window shows, while
    // just one line is visible. The count that follows is display alone, so leaving early must
    // cost the player nothing.
    EXPECT_EQ(Coins(), before + 180 + 90 + 60 + 10);
    EXPECT_EQ(Lines(), 1);
    Run(0.3);
    const int soon = std::stoi(Total());
    // At 0.3 s the number is on its way from 180 to 180 + 90 = 270. The strict bounds fail both
    // for a number that jumps and for one that has not started.
    EXPECT_TRUE(soon > 180 && soon < 270) << soon;
    Run(0.4);
    EXPECT_EQ(Lines(), 2);
    Run(0.6);
    EXPECT_EQ(Lines(), 3);
    Run(0.8);
    EXPECT_EQ(Total(), "+340");
    // Cells count from 0, so this is the second line of the list.
    EXPECT_EQ(Child<ui::List>(SuccessWindow, "list_otherGet").Cell(1)->Get<ui::Text>("text_count").GetText(),
              "+60");
}

TEST_F(ResultsTest, AVictoryThatComesSoonAfterAnotherCountsAnew) {
    Show(SuccessWindow);
    Run(0.7); // one line is still to come
    StageMission("Main_01_03");
    Show(SuccessWindow);
    EXPECT_EQ(Lines(), 1);
    // 1.1 s have passed since the first victory was shown, so a timer left over from it would have
    // added its next line by now. The new count is not due for a second line yet.
    Run(0.4);
    EXPECT_EQ(Lines(), 1) << "that was a line of the victory before";
    Run(2);
    EXPECT_EQ(Total(), "+330");
}

TEST_F(ResultsTest, EachLossIsExplainedAndLaterOnesGiveTheHintToo) {
    const std::string hint = "The bullet goes on behind him. Fire while he stands and the street is empty.";
    struct Case {
        MissionFailType type;
        std::string says;
    };
    using enum MissionFailType;
    // The first Case is spelled out because the type of the list is deduced from it; the bare
    // braces after it could not supply one.
    for (const Case& each : {Case{BulletsExhausted, hint},
                             {MissionTimeout, "Time ran out."},
                             {TargetKilledNotByAccident, "It was meant to look like an accident."},
                             {TargetDied, "You were to keep that one safe."},
                             {TargetArrived, "Your target got away."},
                             {NonTargetDied, "Nobody asked for that one."},
                             {PlayerDied, "They found you first."},
                             {PlayerKilledTarget, "Nobody asked for that one."}}) {
        // With the play count at zero the next loss is the first one again, whatever the row
        // before left behind.
        preferences.SetInt("KEY_PLAYCOUNTMain_01_02", 0);
        EXPECT_EQ(ReasonOf(each.type), each.says);
        // Nothing happens between the two calls, so the first showing itself must make the second
        // a later loss. A timeout then reads "Time ran out.", a line break and the hint. Where the
        // reason is the hint already, it must not appear twice.
        EXPECT_EQ(ReasonOf(each.type), each.says == hint ? hint : each.says + "\n" + hint);
    }
    const auto firstReason = [&] {
        preferences.SetInt("KEY_PLAYCOUNTMain_01_02", 0);
        return ReasonOf(TargetArrived);
    };
    mission->arrivalHarms = true;
    mission->failElements = {{TargetArrived, {}}};
    EXPECT_EQ(firstReason(), "They were quicker than you.") << "he did not get away: he did his harm";
    // The flag goes off again so that the same words must now come from the pass condition and not
    // from the harm tested above.
    mission->arrivalHarms = false;
    mission->passElements = {{MissionPassType::TargetsArrive, {}}};
    EXPECT_EQ(firstReason(), "They were quicker than you.") << "nobody was a target";
}

TEST_F(ResultsTest, ALostMissionIsTriedAgainUntilThereIsAWayBack) {
    const auto isOffered = [](const char* button) { return Sees(FailedWindow, button); };
    Show(FailedWindow);
    EXPECT_TRUE(isOffered("btn_restart") && isOffered("Guide_Hand"));
    // Both buttons have to be missing: either one alone makes the condition true and fails the
    // check.
    EXPECT_FALSE(isOffered("btn_quit") || isOffered("btn_shengji"));
    MissionsManager::Instance()->RegisterMainPass("Main_01_03");
    MissionsManager::Instance()->RegisterMainPass("Main_01_04");
    // The window is shown anew after the passes are registered, and what it offers is checked on
    // this second showing.
    Show(FailedWindow);
    EXPECT_TRUE(isOffered("btn_restart") && isOffered("btn_quit"));
    EXPECT_FALSE(isOffered("Guide_Hand"));
    EXPECT_TRUE(isOffered("btn_shengji"));
}

TEST_F(ResultsTest, ThePauseMovesWhileGameTimeStandsStill) {
    // Sniping comes first so that the pause has a state to return to; the continue button is
    // expected to bring back exactly that one.
    mission->SetCurMissionState(MissionState::Sniping);
    mission->SetCurMissionState(MissionState::Paused);
    EXPECT_EQ(world.clock.scale, 0);
    EXPECT_EQ(TextOf(PauseWindow, "com_info.text_title"), "Evening Post");
    EXPECT_EQ(TextOf(PauseWindow, "com_info.lab_com").substr(0, 10), "Pim Sorrel");
    // The clock scale is 0 here, so the box can reach full alpha only if the window moves by a
    // time that the pause does not stop.
    Run(0.6);
    EXPECT_EQ(Child(PauseWindow, "box").Alpha(), 1);
    TapAt(Child(PauseWindow, "btn_continue"));
    EXPECT_EQ(mission->CurMissionState(), MissionState::Sniping);
    EXPECT_EQ(world.clock.scale, 1);

    mission->SetCurMissionState(MissionState::Paused); // while the window still leaves
    // One second is enough for the interrupted departure to run out. If it were still alive, it
    // would hide the window or leave the box faded although the game is paused again.
    Run(1);
    EXPECT_TRUE(Sees(PauseWindow));
    EXPECT_EQ(Child(PauseWindow, "box").Alpha(), 1);
    // Both taps come with no frame run between them, so the second meets a window that has already
    // been answered. It must not turn a continue into a quit.
    root.Tap(Child(PauseWindow, "btn_continue"));
    root.Tap(Child(PauseWindow, "btn_quit"));
    EXPECT_EQ(mission->CurMissionState(), MissionState::Sniping) << "the first button decides";
    Run(1);
    EXPECT_FALSE(Sees(PauseWindow));
    mission->SetCurMissionState(MissionState::Paused);
    // Two frames are far less than the 0.6 s given to the first pause, so Escape has to work
    // before the window has finished opening.
    RunFrames(2);
    Press("Escape");
    EXPECT_EQ(mission->CurMissionState(), MissionState::Sniping) << "he knows that window by now";
}

} // namespace
