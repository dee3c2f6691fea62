// A hand on mouse and keys, when something comes over its fight.
#include "core/PanelName.h"
#include "core/Types.h"
#include "gameplay/missions/MissionCtrl.h"
#include "gameplay/shooting/player/PlayerController.h"
#include "gameplay/shooting/weapons/WeaponController.h"
#include "main/Game.h"
#include "support/GameTest.h"

namespace {

using enum PanelName;
using HandTest = GameTest;

TEST_F(HandTest, APauseAnswersTheFirstClickWheneverItComes) {
    Give("passed up to 2-1");
    StartMission("Main_02_02");
    RunFrames(2);
    // From a click with no wait at all to one long after the window has settled. The same fight is
    // paused four times.
    for (const double wait : {0.0, 0.05, 0.3, 1.0}) {
        Press("Escape");
        Run(wait);
        ASSERT_TRUE(Sees(PauseWindow)) << wait;
        TapAt(Child(PauseWindow, "btn_continue"));
        EXPECT_TRUE(MissionCtrl::IsSniping()) << wait;
        Run(0.1);
    }
}

TEST_F(HandTest, ThePressThatFollowsStartAtOnceIsNotLost) {
    Give("passed up to 2-1");
    // The first delays fall into the time in which the briefing is still leaving, so the press
    // comes before the fight has begun and must be kept for it.
    for (const double later : {0.02, 0.1, 0.25, 0.4}) {
        SCOPED_TRACE(later);
        LoadMission("Main_01_10");
        Wait("the briefing", [this] { return CanTap(MissionBiefingPanel, "btn_start"); });
        Tap(MissionBiefingPanel, "btn_start");
        Run(later);
        Press("MouseRight", 0.08);
        Wait(
            "the scope", [] { return MissionCtrl::IsSniping() && MissionCtrl::Weapon()->IsOpen(); }, 1.5);
    }
}

TEST_F(HandTest, WhoGoesOnFiringAtAnyPaceBuysNothingAndIsAnsweredWhereThePriceStands) {
    Give("passed up to 4-12, 900 diamonds, 20 energy, holds weapon 110");
    StartMission("Agent_01_01");
    for (const double pace : {0.2, 0.9, 1.4}) {
        const int before = Count(ItemType::Diamond);
        // The hit is part of the condition, so it is dealt again at each look until he is down.
        Wait("his fall", [] {
            MissionCtrl::Player()->OnHit(1e6f, {}, nullptr, 0, {}, HitPos::Body, HitType::Npc);
            return !MissionCtrl::Player()->IsAlive();
        });
        // Eight seconds hold about forty presses at 0.2, nine at 0.9 and six at 1.4. They go on
        // while the window of the defeat appears, and none may count as a press on its button.
        for (double seconds = 0; seconds < 8; seconds += pace)
            Press("MouseLeft", pace - 0.02);
        EXPECT_EQ(Count(ItemType::Diamond), before) << pace;
        Run(0.5);
        ASSERT_TRUE(CanTap(AgentFailedWindow, "btn_rediamond")) << pace;
        TapAt(Child(AgentFailedWindow, "btn_rediamond"));
        // The press on the price does buy, so the count is read anew for each pace. The fight must
        // be running again before he can fall once more.
        EXPECT_LT(Count(ItemType::Diamond), before) << pace;
        AwaitFight();
    }
}

} // namespace
