/*
 * Feeds raw key, mouse, touch and typing events to an Input, steps the world, and checks what the
 * new frame reports. Events only show up after a step, so a test puts them in first, calls Frame
 * or NextTouches, and then asks. The touches of a frame are written as one string, which lets a
 * single comparison cover finger, phase and order. The last two tests need no Input: they check
 * the errors of a faulty key file and the short names of keys.
 */
#include "engine/input/Input.h"
#include "engine/world/World.h"

#include <gtest/gtest.h>

#include <fstream>

using namespace input;

namespace {

struct InputTest : testing::Test {
    World world;
    Input input{world, Actions(CONTENT "/input.txt")};

    void Frame() { world.Step(0.02); }

    /// One letter a touch, with its finger and way.
    std::string Touches() const {
        std::string text;
        for (const Touch& touch : input.Touches()) {
            // The number of the phase picks the letter, so the string must keep the order of the
            // enumerators of Phase.
            text += "bmrec"[static_cast<int>(touch.phase)] + std::to_string(touch.finger);
            if (touch.phase == Phase::Moved)
                text += ":" + std::to_string(std::lround(touch.way.x)) + "," +
                        std::to_string(std::lround(touch.way.y));
            text += ' ';
        }
        return text;
    }
    std::string NextTouches() {
        Frame();
        return Touches();
    }
};

} // namespace

// A frame shows one phase per finger, and what is left waits for the next. Finger 2 goes down, up
// and down again before the first frame and so shows b, e, b over three. Finger 1 begins first;
// its two moves then arrive as one way, (30,0) + (0,-10) = (30,-10).
TEST_F(InputTest, NothingIsLostOfAFingerBetweenTwoFrames) {
    input.PutFinger(1, {100, 100});
    input.MoveFinger(1, {130, 100});
    input.MoveFinger(1, {130, 90});
    input.PutFinger(2, {0, 0});
    input.LiftFinger(2);
    input.PutFinger(2, {5, 5});
    EXPECT_EQ(NextTouches(), "b1 b2 ");
    EXPECT_EQ(NextTouches(), "m1:30,-10 e2 ");
    EXPECT_EQ(NextTouches(), "r1 b2 ");
    input.LiftFinger(1);
    EXPECT_EQ(NextTouches(), "e1 r2 ");
    EXPECT_EQ(NextTouches(), "r2 ");
}

TEST_F(InputTest, AKeyTappedBetweenTwoFramesWasPressed) {
    input.Press("R");
    input.Release("R");
    Frame();
    // The press must outlive the release that came before the frame, though the key no longer
    // counts as held.
    EXPECT_TRUE(input.IsPressed("reload"));
    EXPECT_FALSE(input.IsHeld("reload"));
    Frame();
    EXPECT_FALSE(input.IsPressed("reload"));
    EXPECT_THROW(input.IsPressed("fly"), std::invalid_argument);
}

// While the mouse is free, a click is finger 0 at the pointer's place and neither fires nor turns
// the view. Holding the mouse cancels that touch.
TEST_F(InputTest, TheMouseIsAFingerUntilTheGameHoldsIt) {
    input.MovePointer({40, 50});
    input.Press("MouseLeft");
    input.MoveMouse({9, 9});
    Frame();
    EXPECT_EQ(Touches(), "b0 ");
    EXPECT_EQ(input.Touches()[0].place, glm::vec2(40, 50));
    EXPECT_FALSE(input.IsPressed("fire"));
    EXPECT_EQ(input.Motion(), glm::vec2(0));

    input.HoldMouse(true);
    EXPECT_EQ(NextTouches(), "c0 ");
    // The release belongs to a press that has already become a cancelled touch, so it must not
    // disturb the new press of the same button.
    input.Release("MouseLeft"); // of the click that began the fight
    input.Press("MouseLeft");
    input.MoveMouse({4, 0});
    input.MoveMouse({3, -2});
    input.TurnWheel(1);
    EXPECT_EQ(NextTouches(), "");
    EXPECT_TRUE(input.IsPressed("fire") && input.IsPressed("zoomIn"));
    // The motions of a frame add up, (4,0) + (3,-2), and are gone in the next.
    EXPECT_EQ(input.Motion(), glm::vec2(7, -2));
    Frame();
    EXPECT_TRUE(input.IsHeld("fire"));
    EXPECT_EQ(input.Motion(), glm::vec2(0));
}

TEST_F(InputTest, WhatIsPressedLastBeforeTheMouseIsHeldCountsThen) {
    // Clicks the right button and then next while the mouse is free, waits, holds the mouse, and
    // tells whether the first frame after that reports the scope. Only the last click counts:
    // MouseLeft after MouseRight leaves nothing for the scope.
    const auto isObeyed = [this](std::string_view next, double before) {
        input.HoldMouse(false);
        for (const std::string_view key : {std::string_view("MouseRight"), next}) {
            input.Press(key);
            input.Release(key);
        }
        world.Step(before);
        EXPECT_FALSE(input.IsPressed("scope"));
        input.HoldMouse(true);
        Frame();
        const bool answer = input.IsPressed("scope");
        Frame();
        // A remembered press counts for one frame only and never as held.
        EXPECT_FALSE(input.IsPressed("scope") || input.IsHeld("scope"));
        return answer;
    };
    EXPECT_TRUE(isObeyed("MouseRight", 0.3));
    EXPECT_FALSE(isObeyed("MouseRight", 3)) << "it was forgotten";
    EXPECT_FALSE(isObeyed("MouseLeft", 0.3)) << "it was not meant for the fight";
}

TEST_F(InputTest, TheSmallStepsOfATouchpadMakeOneNotch) {
    input.HoldMouse(true);
    std::string zooms;
    for (int i = 0; i < 9; ++i) {
        input.TurnWheel(0.25f);
        Frame();
        EXPECT_EQ(input.Wheel(), 0.25f);
        zooms += input.IsPressed("zoomIn") ? 'z' : '.';
    }
    // Four steps of 0.25 make a whole notch, so the fourth and the eighth frame zoom, while Wheel
    // gives the raw step every time.
    EXPECT_EQ(zooms, "...z...z.");
}

TEST_F(InputTest, WithoutTheFocusNothingIsHeldAndTheViewStandsStill) {
    input.HoldMouse(true);
    input.Press("MouseLeft");
    input.PutFinger(1, {1, 1});
    Frame();
    input.MoveMouse({500, 0});
    input.SetFocus(false);
    // Motion from before the loss of focus and from after it must both vanish, or the view would
    // jump.
    input.MoveMouse({500, 0});
    Frame();
    EXPECT_FALSE(input.HoldsMouse() || input.IsHeld("fire"));
    EXPECT_EQ(Touches(), "c1 ");
    EXPECT_EQ(input.Motion(), glm::vec2(0));
    input.SetFocus(true);
    // The wish to hold the mouse outlasts the loss of focus; nobody asks for it again.
    EXPECT_TRUE(input.HoldsMouse());
}

TEST_F(InputTest, KeysWriteWhileTextIsWanted) {
    input.Type({Typing::Kind::Text, "too early"});
    input.BeginText({10, 10});
    input.Press("R");
    input.Type({Typing::Kind::Text, "r"});
    input.Type({Typing::Kind::Key, "Backspace"});
    Frame();
    EXPECT_FALSE(input.IsPressed("reload"));
    // Two entries, as the text typed before BeginText is dropped.
    ASSERT_EQ(input.Typed().size(), 2u);
    EXPECT_EQ(input.Typed()[1].text, "Backspace");
    Frame();
    EXPECT_TRUE(input.Typed().empty());
}

TEST(ActionsTest, AMistakeIsNamedWithFileAndLine) {
    const std::string file = testing::TempDir() + "keys.txt";
    for (const auto& [text, reason] :
         std::map<std::string, std::string>{{"fire Spcae", "keys.txt:1: no key is called 'Spcae'"},
                                            {"fire Space\nfire R", "keys.txt:2: a second 'fire'"},
                                            {"# keys\n\nfire # none", "keys.txt:3: 'fire' has no key"}}) {
        // The temporary stream closes at the end of the statement, so the file is complete before
        // Actions reads it.
        std::ofstream(file) << text;
        try {
            Actions{file};
            ADD_FAILURE() << text;
        } catch (const std::runtime_error& error) {
            EXPECT_NE(std::string(error.what()).find(reason), std::string::npos) << error.what();
        }
    }
}

TEST(KeysTest, ACapSaysWhatStandsOnTheKey) {
    for (const auto& [key, cap] : std::map<std::string, std::string>{
             {"MouseRight", "RMB"}, {"LeftShift", "Shift"}, {"Left", "Left"}, {"Escape", "Esc"}, {"R", "R"}})
        EXPECT_EQ(KeyCap(key), cap);
}
