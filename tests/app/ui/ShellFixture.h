/*
 * Sets up the windows of the game for tests that tap on them. The constructor fixes the screen
 * size, registers the dialogs and loads tables and saves before the window manager is first used;
 * tests then open panels, tap and run the world in small steps.
 */
#pragma once

#include "app/GameController.h"
#include "app/GameManager.h"
#include "app/audio/AudioManager.h"
#include "app/ui/FairyUIManager.h"
#include "data/saves/SaveManager.h"
#include "data/tables/ConfigManager.h"
#include "data/tables/TestTables.h"
#include "engine/base/Log.h"
#include "engine/files/Preferences.h"
#include "engine/input/Input.h"
#include "engine/picture/Target.h"
#include "engine/ui/Root.h"
#include "engine/ui/Ui.h"
#include "engine/ui/files/Kit.h"
#include "screens/common/dialogs/Register.h"

#include <gtest/gtest.h>

/// The windows of the game, with its tables and a player who taps, in an empty world.
class ShellTest : public testing::Test {
protected:
    ShellTest() {
        picture::SetScreenSize({1280, 720});
        RegisterCommonDialogs();
        ConfigManager::Instance()->Load();
        // The managers that take part in saving are named before Load, so that they get their
        // data.
        SaveManager::Instance()->Init({GameManager::Instance()});
        SaveManager::Instance()->Load();
        GameManager::Instance()->SetLanguage("English");
        AudioManager::Instance()->SetSound(false); // there are no clips
        windows();
        Run(0.02);
    }

    static FairyUIManager& windows() { return *FairyUIManager::Instance(); }
    // The panel has to be open, as the pointer is used unchecked.
    template <class Window> static Window& Get(PanelName panel) { return *windows().GetPanel<Window>(panel); }
    static ui::Group& Component(PanelName panel) { return *windows().GetPanelObj(panel); }
    static bool IsShown(PanelName panel) { return windows().PanelIsShow(panel); }

    void Run(double seconds) { world.Run(seconds, 0.02); }
    void Tap(glm::vec2 point) {
        // Windows count from the top and fingers from the bottom, so y = 20 becomes 700 on the
        // screen of 720. The finger stays down for two steps, long enough to be noticed.
        input.PutFinger(1, {point.x, 720 - point.y});
        Run(0.04);
        input.LiftFinger(1);
        Run(0.04);
    }
    void Tap(const ui::Object& object) { Tap(object.InRoot().Middle()); }

    // The order matters: input is built on the world and the root on both, and they are destroyed
    // the other way round.
    PackedTables tables;
    Preferences preferences;
    World world;
    input::Input input{world, input::Actions(CONTENT "/input.txt")};
    ui::Kit kit{CONTENT};
    ui::Root root{world, input};
};
