// What the player does in a fight: trigger, clip, zoom and pause, with buttons, mouse and keys.
#include "screens/fight/FightFixture.h"

#include "core/FightNews.h"
#include "core/PanelName.h"
#include "engine/picture/overlays/Scope.h"

namespace {

TEST_F(FightTest, TriggerAndReloadAreSeenInTheClip) {
    BeginFight();
    // Taken from the weapon and not from the list, so that the first check compares two sources.
    const int full = Weapon().CurClipSize();
    EXPECT_EQ(Rounds(), full);
    Press("R");
    EXPECT_FALSE(Weapon().IsReloading()) << "the clip is full";

    Press("MouseLeft");
    EXPECT_EQ(Rounds(), full - 1);
    // One list shows the rounds left and falls with the shot, the other shows the size of the clip
    // and stays.
    EXPECT_EQ(Get<ui::List>("list_clip").Count(), full);
    Run(2);
    Press("R");
    // Two waits, because a look at the end alone could pass before the reload has even begun.
    ASSERT_TRUE(world.RunUntil([&] { return Weapon().InReload(); }, 3));
    ASSERT_TRUE(world.RunUntil([&] { return !Weapon().IsReloading(); }, 8));
    EXPECT_EQ(Rounds(), full);

    mission->CardEquiped = std::make_shared<FightAddition>(FightAddition::Type::InfiniteBullets, 1.f);
    Press("MouseLeft");
    // Without this check an unchanged clip could also mean that no shot was fired.
    EXPECT_TRUE(Weapon().IsFire());
    EXPECT_EQ(Rounds(), full);
}

TEST_F(FightTest, WheelAndRightButtonTurnTheZoomOfTheWindow) {
    BeginFight();
    auto& zoom = Get<ui::Slider>("slider_gun");
    // Below the 20 degrees that the right button aims for, so the wheel still has room to zoom in.
    player->playerCameraCtrl()->minFOV = 15; // by a good scope
    Press("MouseRight");
    // The slider jumps at once, while the weapon needs some time to reach the scope, so the mode
    // is waited for.
    const float fitting = zoom.Value();
    ASSERT_TRUE(world.RunUntil([&] { return Weapon().Mode() == AimMode::Scope; }, 3));
    const picture::Camera& eye = *player->playerCamera;
    EXPECT_NEAR(eye.fieldOfView, 20, 1) << "enough to tell people apart on the other side of a square";
    EXPECT_TRUE(eye.Object().Get<picture::Scope>()->IsActive());
    EXPECT_FALSE(Shows("aim"));
    const float wide = eye.fieldOfView;
    Press("WheelUp");
    EXPECT_LT(eye.fieldOfView, wide);
    Press("MouseRight");
    EXPECT_EQ(zoom.Value(), 0);
    // The slider is already at 0 here, and this turn must not spoil the remembered zoom.
    Press("WheelDown");
    ASSERT_TRUE(world.RunUntil([&] { return Weapon().Mode() == AimMode::Normal; }, 3));
    EXPECT_FALSE(eye.Object().Get<picture::Scope>()->IsActive());
    Press("MouseRight");
    // One turn of the wheel had added 10 before the scope was closed. If the button had opened it
    // at 40, it would come back at 50.
    EXPECT_EQ(zoom.Value(), fitting + 10) << "as far as it was open";
}

TEST_F(FightTest, KeysAreCalledInTheLanguageOfThePlayer) {
    BeginFight();
    // The map sorts its keys, so "de" comes first and "en" after it. The window stays open
    // meanwhile, so its labels have to follow each change.
    for (const auto& [language, names] : std::map<std::string, std::array<const char*, 3>>{
             {"en", {"LMB", "Wheel", "R"}}, {"de", {"LMT", "Mausrad", "R"}}}) {
        Give("speaks " + language);
        EXPECT_EQ(Get<ui::Object>("btn_shoot.key").GetText(), names[0]);
        EXPECT_EQ(Get<ui::Object>("slider_gun.wheel").GetText(), names[1]);
        EXPECT_EQ(Get<ui::Object>("btn_reload.key").GetText(), names[2]);
    }
}

TEST_F(FightTest, WhatIsHiddenDoesNotAnswerKeys) {
    BeginFight();
    const int full = Rounds();
    Hud().HideOther(false);
    Press("Space");
    Press("WheelUp");
    EXPECT_EQ(Rounds(), full);
    EXPECT_EQ(Get<ui::Slider>("slider_gun").Value(), 0);
}

TEST_F(FightTest, EscapeAMinimisedWindowAndAnotherOnePauseTheFight) {
    BeginFight();
    // BeginFight records only the first level as won. Escape has to pause even without the button.
    EXPECT_FALSE(Shows("btn_pause")) << "before 1-3 is won";
    EXPECT_TRUE(input.HoldsMouse());
    Press("Escape");
    EXPECT_EQ(mission->CurMissionState(), MissionState::Paused);
    EXPECT_FALSE(input.HoldsMouse());

    // The key goes down before the state changes, and the step comes after. So the window meets a
    // fresh Escape in a fight that is running again.
    input.Press("Escape"); // lets the fight go on, and must not stop it again
    mission->SetCurMissionState(MissionState::Sniping);
    world.Step(0.02);
    EXPECT_EQ(mission->CurMissionState(), MissionState::Sniping);
    world.Step(0.02);
    EXPECT_TRUE(input.HoldsMouse());

    world.Pause(true);
    EXPECT_EQ(mission->CurMissionState(), MissionState::Paused);
    world.Pause(false);

    // Back to a running fight, or the check after the lost focus would only see the old pause.
    mission->SetCurMissionState(MissionState::Sniping);
    input.SetFocus(false);
    world.Step(0.02);
    EXPECT_EQ(mission->CurMissionState(), MissionState::Paused);

    mission->SetCurMissionState(MissionState::KillCam);
    EXPECT_FALSE(Windows().PanelIsShow(PanelName::FightingPanel));
    // Only a running fight can be paused. The kill camera keeps its state.
    MissionCtrl::Pause();
    EXPECT_EQ(mission->CurMissionState(), MissionState::KillCam);
}

TEST_F(FightTest, ShowsWhatBelongsToTheMode) {
    // Needed for the pause button in the main mode, which is hidden without this win.
    MissionsManager::Instance()->RegisterMainPass("Main_01_03");
    struct Case {
        MissionType mode;
        bool pause, title;
        int tab;
    };
    BeginFight();
    // The order of the rows matters: Special stands twice, and the tab is still 0 after its first
    // show and 1 after the second.
    for (const Case& each : {Case{MissionType::Main, true, true, 0},
                             {MissionType::Special, true, true, 0},
                             {MissionType::Special, true, true, 1},
                             {MissionType::Pvp, false, false, 1},
                             {MissionType::Target, true, false, 1},
                             {MissionType::Tower, true, false, 5}}) {
        // Only the mode changes and the mission stays, so the window must read the mode each time
        // it is shown.
        GameController::Instance()->missionType = each.mode;
        ShowHud();
        EXPECT_EQ(Shows("btn_pause"), each.pause) << NameOf(each.mode);
        EXPECT_EQ(Shows("text_name"), each.title) << NameOf(each.mode);
        EXPECT_EQ(Windows().PassIndex, each.tab) << NameOf(each.mode);
    }
}

TEST_F(FightTest, AShotKicksTheScope) {
    BeginFight();
    Press("MouseRight");
    ASSERT_TRUE(world.RunUntil([&] { return Weapon().Mode() == AimMode::Scope; }, 3));
    // The notification alone is raised, so the kick is tested without a real shot.
    EngineNotifications::RaiseWeaponShootAnimation();
    Run(0.1);
    const picture::Scope& glass = *player->playerCamera->Object().Get<picture::Scope>();
    EXPECT_GT(glass.scale, 1.1f);
    EXPECT_GE(std::abs(glass.turn), 2.f);
    Run(0.5);
    // Compared exactly: the kick has to land on its resting values and not just come near them.
    EXPECT_EQ(glass.scale, 1);
    EXPECT_EQ(glass.turn, 0);
}

// --- The guide of the first level

TEST_F(FightTest, ANewcomerGetsTheControlsOneAfterTheOther) {
    BeginAsNewcomer();
    // Joins the numbers of all visible bubbles, so "2" also means that no other is shown, and an
    // empty text means none.
    const auto bubbles = [] {
        std::string shown;
        for (const char* number : {"1", "2", "3", "4", "5", "6"})
            shown += Shows("Com_guide" + std::string(number)) ? number : "";
        return shown;
    };
    const int full = Rounds();
    EXPECT_EQ(bubbles(), "1");
    // Neither press may hurry the guide or cost a round. The count is compared with full further
    // down.
    Press("MouseLeft");
    Press("MouseRight");
    Run(5);
    EXPECT_EQ(bubbles(), "2");
    Run(3);
    EXPECT_EQ(bubbles(), "3");
    EXPECT_TRUE(Shows("slider_gun"));
    EXPECT_FALSE(Shows("btn_shoot") || Shows("n73") || Shows("list_bullet"));
    // Two turns of the wheel are too few and the third is enough, so the step asks for a certain
    // zoom and not for any movement.
    Press("WheelUp");
    Press("WheelUp");
    EXPECT_EQ(bubbles(), "3") << "not far enough";
    Press("WheelUp");
    EXPECT_EQ(bubbles(), "4");
    // The trigger is not there yet, so this press is free. The same press costs a round once
    // bubble 5 is up.
    Press("MouseLeft");
    EXPECT_EQ(Rounds(), full);
    Run(2);
    EXPECT_EQ(bubbles(), "5");
    EXPECT_TRUE(Shows("btn_shoot") && Shows("btn_reload") && Shows("n73"));
    Press("MouseLeft");
    EXPECT_EQ(Rounds(), full - 1);

    // Showing the window again starts the guide from the beginning. Eight seconds lead to bubble 3
    // as before, and one press of the right button does what took three turns of the wheel.
    ShowHud(); // after a camera or a restart
    EXPECT_EQ(bubbles(), "1");
    Run(8);
    Press("MouseRight");
    EXPECT_EQ(bubbles(), "4");
    Hud().HideOther(false); // the fight is decided
    // Longer than the two seconds from bubble 4 to 5, so a step that was still waiting would show
    // itself here.
    Run(3);
    EXPECT_EQ(bubbles(), "");
    EXPECT_FALSE(Shows("btn_shoot"));
}

} // namespace
