/*
 * Checks how the player's figure is dressed, turned, moved and armed. Outfits arrive as strings
 * joined with asterisks, which may be short, unknown or malformed, and must still give a figure
 * with all its parts. The other tests drive one figure through swipes, dances and weapons and read
 * its angle or its animator's state once frames have passed, as changes take time to show.
 */
#include "core/settings/TestNeed.h"
#include "gameplay/actors/figure/EqimentPlayerCtrl.h"
#include "gameplay/missions/cutscenes/PlayerCG.h"
#include "rules/arsenal/gear/GearLooks.h"
#include "support/GameTest.h"
#include "support/Outfit.h"

namespace {

using State = EqimentPlayerCtrl::State;
using FigureTest = GameTest;

EqimentPlayerCtrl& NewFigure() { return *GearLooks::InitPlayer().Get<EqimentPlayerCtrl>(); }

TEST_F(FigureTest, WhateverAnotherPlayerSendsHisFigureIsDressed) {
    constexpr const char* Fixed = "3*104*205*302*414*406";
    // The two functions judge apart: the figure replaces only the pieces it cannot use, while
    // GetEquipFix returns either the whole string as it was or the whole fixed one. So "4*104*499"
    // comes back unchanged although one piece is unknown.
    for (const auto& [sent, outfit, isMended] :
         {std::tuple{"4*0*106*212*302*401", "sailor clerk snowman quayside ", false},
          {"4*104*499", "sailor sailor office office ", false},
          {"4*101*999*377", "sailor office office office ", true},
          {"../Player*-1**99999999999", "office office office office ", true}}) {
        EXPECT_EQ(OutfitOf(GearLooks::GetPlayerSuitPlayer(sent)), outfit) << sent;
        EXPECT_EQ(GearLooks::GetEquipFix(sent), isMended ? Fixed : sent);
    }
    const LogWatch log;
    // With this switched off the lookup of "gear_4" is logged, and the figure must still come out
    // fully dressed.
    TestNeed::Instance()->loadByResource = false;
    EXPECT_EQ(OutfitOf(GearLooks::GetPlayerSuitPlayer("4")), "office office office office ");
    EXPECT_TRUE(log.Has("gear_4"));
}

TEST_F(FigureTest, ItEasesAfterSwipesAcrossAndNotAfterBeingSet) {
    EqimentPlayerCtrl& figure = NewFigure();
    const auto yaw = [&] { return figure.GetPlace().Angles().y; };
    figure.InitRot({0, 90, 0});
    // Going from 90 to 70 fits 1.5 + 2.5 + 6 = 10 at two degrees a unit. The small moves of 0.5
    // and 1.4 and the mostly upright (9, -10) then add nothing.
    for (const glm::vec2 move : {glm::vec2{1.5f, 0}, {2.5f, 1}, {0.5f, 0}, {1.4f, 0}, {9, -10}, {6, 0}})
        figure.Swipe(move);
    // One frame later the angle still stands where InitRot put it; the swipes are worked off over
    // the following frames.
    RunFrames();
    EXPECT_NEAR(yaw(), 90, 0.01);
    RunFrames(4);
    EXPECT_TRUE(yaw() < 89 && yaw() > 71) << yaw();
    Run(1.5);
    EXPECT_NEAR(yaw(), 70, 0.01);
}

TEST_F(FigureTest, EveryDanceEndsInStandingAndAWeaponIsHeld) {
    EqimentPlayerCtrl& figure = NewFigure();
    const auto& animator = *figure.Object().Get<animation::Animator>();
    for (const SeriesType suit : {SeriesType::None, SeriesType::Tembrix, SeriesType::Snowman}) {
        figure.Init(suit);
        figure.DanceEditor();
        Run(1);
        EXPECT_EQ(animator.StateName(), "dance");
        // Nobody stops the dance: the animator has to find its own way back to standing, with the
        // idle that belongs to the suit.
        Wait(
            "the end of the dance", [&] { return animator.StateName() == "idle"; }, 5);
        EXPECT_EQ(figure.CurState(), State::IDLE);
        EXPECT_EQ(animator.Get("IdleID"), static_cast<float>(suit));
    }
    const SceneObject& hand = *figure.Object().Find("Trigger");
    // The empty id still puts one weapon into the hand, but the unknown 999 leaves it empty and
    // the figure idle. A count of one after the second weapon also shows that the first was taken
    // away.
    for (const auto& [weapon, held, state] :
         {std::tuple{"101", 1u, "still"}, {"117", 1u, "still"}, {"", 1u, "still"}, {"999", 0u, "idle"}}) {
        figure.InitWeapon(weapon);
        Run(0.5);
        EXPECT_EQ(hand.ChildCount(), held) << weapon;
        EXPECT_EQ(animator.StateName(), state) << weapon;
    }
}

TEST_F(FigureTest, RobinOfTheFirstCutsceneWearsWhatThePlayerDoes) {
    // The player's outfit is set before the cutscene is cloned, so that Robin finds it when he is
    // dressed.
    Give("wears 13+104");
    SceneObject& cutscene = GetWorld().Clone(GetWorld().templates.Get("cutscenes/Main_01_01_Start"));
    cutscene.Child("The terrace")->SetActive(true);
    RunFrames(2);
    EXPECT_EQ(OutfitOf(cutscene.GetBelow<PlayerCG>(true)->Object()), "post sailor office office ");
}

} // namespace
