#pragma once

#include "app/ui/FairyUIManager.h"
#include "core/PanelName.h"
#include "engine/files/Preferences.h"
#include "engine/ui/Ui.h"
#include "main/Game.h"
#include "support/GameTest.h"

/// The real game with nothing on its stage, for a test that builds a small world of its own:
///     auto& npc = world.Create("Guard").Add<NpcController>();
/// It lasts for one run of the program.
class StageTest : public GameTest {
protected:
    explicit StageTest(const Beginning& beginning = {}) : GameTest(beginning) {
        Windows().HidePanelNew(PanelName::StartPanel, {}, true);
        RunFrames();
    }

    World& world = GetWorld();
    input::Input& input = GetGame().input;
    ui::Root& root = GetGame().root;
    Preferences& preferences = Preferences::Current();

private:
    using GameTest::Begin;
    using GameTest::Restart;
    using GameTest::RestartAt;
};
