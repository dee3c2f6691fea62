/*
 * Gives tests a kit, a world, an input and a root on a screen of 1280 x 720, with helpers that
 * play the fingers and keys. Open defines a description and builds it into the root. Put and Press
 * call KnowAll before the input arrives, so a test about what the player has already seen must use
 * `input` directly.
 */
#pragma once

#include "engine/input/Input.h"
#include "engine/picture/Target.h"
#include "engine/ui/Root.h"
#include "engine/ui/Ui.h"
#include "engine/ui/files/Kit.h"
#include "engine/world/World.h"

#include <gtest/gtest.h>

/// A small world with a root and a player who taps, and has always seen what is there. Everything that is
/// reported lands in `problems`.
class UiTest : public testing::Test {
protected:
    UiTest() {
        // Pixel subtracts from this height of 720, so the two must change together.
        picture::SetScreenSize({1280, 720});
        kit.report = [this](const std::string& problem) { problems.push_back(problem); };
        world.report = kit.report;
    }

    ui::Group& Open(std::string_view text, const std::string& name = "Test/test") {
        kit.Define(name, text);
        return root.Add(ui::Build(name));
    }
    static glm::vec2 Middle(const ui::Object& object) { return object.InRoot().Middle(); }
    void Run(double seconds) {
        // The small remainder keeps rounding from adding a step: Run(0.2) is ten.
        for (; seconds > 1e-6; seconds -= 0.02)
            world.Step(0.02);
    }

    // What a finger does, in points of the root.
    static glm::vec2 Pixel(glm::vec2 point) { return {point.x, 720 - point.y}; }
    void Put(glm::vec2 point, int finger = 1) {
        root.KnowAll();
        input.PutFinger(finger, Pixel(point));
        world.Step(0.02);
    }
    void Move(glm::vec2 point, int finger = 1) {
        input.MoveFinger(finger, Pixel(point));
        world.Step(0.02);
    }
    void Lift(int finger = 1) {
        input.LiftFinger(finger);
        world.Step(0.02);
        world.Step(0.02);
    }
    void Tap(glm::vec2 point) {
        Put(point);
        Lift();
    }
    void Tap(const ui::Object& object) { Tap(Middle(object)); }
    void Press(std::string_view key) {
        root.KnowAll();
        input.Press(key);
        world.Step(0.02);
        input.Release(key);
        world.Step(0.02);
    }

    // The input and the root are built from the members above them, so this order matters.
    World world;
    input::Input input{world, input::Actions(CONTENT "/input.txt")};
    ui::Kit kit{CONTENT};
    ui::Root root{world, input};
    std::vector<std::string> problems;
};

struct Counter : Referable {
    void Count() { ++calls; }
    int calls = 0;
};
