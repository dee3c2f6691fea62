/*
 * Tries out the developers' trial scenes: a gun led through its states by buttons, panels that are
 * shown, hidden and destroyed, and an object that turns, glows and plays a film. The scenes are
 * built from small templates written in the tests, then worked by taps, by direct calls or by
 * terminal commands. Time has to run between an action and its check, because states, turning and
 * film move on with the frames.
 */
#include "core/PanelName.h"
#include "engine/animation/Timeline.h"
#include "engine/picture/things/ModelRenderer.h"
#include "main/developer/Terminal.h"
#include "main/developer/trials/Test_WeaponCtrl.h"
#include "main/developer/trials/TrialPanels.h"
#include "support/StageTest.h"

namespace {

using TrialsTest = StageTest;

TEST_F(TrialsTest, TheBenchLeadsAGunThroughItsStates) {
    using enum Test_WeaponCtrl::State;
    const auto& bench =
        world
            .Clone(world.templates.Load("bench", R"({"components": [{"type": "Test_WeaponCtrl"},
        {"type": "Animator", "machine": "weapon"}], "children": [{"name": "Bone001", "children": [
        {"name": "Bolt"}, {"name": "Magazine"}, {"name": "HandLeft"}, {"name": "HandRight"}]}]})"))
            .Get<Test_WeaponCtrl>();
    RunFrames();
    // Each step names a button, the state right after the tap and the state three seconds later.
    // The steps build on each other: a shot from Idle returns to Idle, but the shot after the
    // scope is opened returns to Open.
    const std::tuple<const char*, Test_WeaponCtrl::State, Test_WeaponCtrl::State> steps[]{
        {"开枪", Fire, Idle},
        {"开镜", Open, Open},
        {"开枪", Fire, Open},
        {"下镜", Idle, Idle},
        {"换弹", Reload, Idle}};
    for (const auto& [button, first, last] : steps) {
        TapAt(root.Get<ui::Button>(button));
        EXPECT_EQ(bench->CurState(), first) << button;
        // A button stays visible when its state is one to rest in, such as Open. During Fire and
        // Reload, which pass by themselves, it is hidden.
        EXPECT_EQ(root.Get<ui::Button>(button).IsVisible(), first == last) << button;
        Run(3);
        EXPECT_EQ(bench->CurState(), last) << button;
    }
}

TEST_F(TrialsTest, APanelIsPooledUntilItIsDestroyed) {
    const auto second = Panel_Mgr::PanelName::Panel_2;
    auto& panels = world.Create("Panels").Add<Panel_Mgr>();
    panels.ShowPanel(second);
    // A Ref turns false when its object is destroyed, which tells a panel that was merely hidden
    // from one that is gone.
    const Ref<SceneObject> panel = panels.Object().Child(0);
    EXPECT_EQ(panel->Child("Gun")->Child(0)->name, "Whimbrel_Shop");
    // With false the panel is switched off but kept, and the next ShowPanel wakes the same object.
    // With true it is destroyed, and showing it again makes a new one, the single child counted
    // below.
    panels.HidePanel(second, false);
    EXPECT_FALSE(panel->IsActive() || root.Get<ui::Button>("104").IsVisible());
    panels.ShowPanel(second);
    EXPECT_TRUE(panel->IsActive() && root.Get<ui::Button>("104").IsVisible());
    panels.HidePanel(second, true);
    EXPECT_FALSE(panel);
    panels.ShowPanel(second);
    EXPECT_EQ(panels.Object().ChildCount(), 1u);

    root.Get<ui::Button>("Panel_1").Click();
    root.Get<ui::Button>("50 times").Click();
    RunFrames();
    EXPECT_EQ(panels.Object().Child("Panel_1/Model")->ChildCount(), 1u);
}

TEST_F(TrialsTest, TurnGlowAndPlay) {
    // Must be loaded before the trial, which refers to it as res:film. It does not start by
    // itself, so if it plays, the command has started it. Its key at five seconds keeps it running
    // past the two that are played.
    world.templates.Load("film", R"({"components": [{"type": "Timeline", "startsAtOnce": false,
        "places": [{"object": [0, 0, 0], "keys": [{"time": 5, "to": [0, 1, 0]}]}]}]})");
    SceneObject& trial = world.Clone(world.templates.Load("trial", R"({"id": "it", "components": [
        {"type": "ModelRenderer"}, {"type": "Test_Rotate", "rotateObj": "@it", "axis": [0, 1, 0]},
        {"type": "Test_FeiNieEr", "renderer": "@it", "_upgradeFeedbackCurve": {"keys": [{"value": 1}]}},
        {"type": "Test_Timeline", "cg_01": "res:film"}]})"));
    // The version goes up when the looks change, so a higher one afterwards proves the glow
    // without comparing colours.
    const std::uint32_t looks = trial.Get<picture::ModelRenderer>()->Version();
    Terminal::Answer("Test_FeiNieEr.Test Test_Timeline.PlayCG");
    Run(2);
    // Two seconds turn it by 20 degrees, ten a second about the upright axis.
    EXPECT_NEAR(trial.place.Local().Angles().y, 20, 0.5);
    EXPECT_GT(trial.Get<picture::ModelRenderer>()->Version(), looks);
    EXPECT_TRUE(trial.GetBelow<animation::Timeline>()->IsPlaying());
}

} // namespace
