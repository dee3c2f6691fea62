// The window of settings.
#include "app/GameManager.h"
#include "app/audio/AudioManager.h"
#include "app/ui/FairyUIManager.h"
#include "core/HouseNews.h"
#include "core/PanelName.h"
#include "engine/ui/Root.h"
#include "support/GameTest.h"

namespace {

// Works the settings as a player does, by taps, drags and keys, and compares what the window shows
// with what GameManager and AudioManager hold, also after a restart. Open comes in from the start
// screen, so a test that restarts has to call it again. Speak picks a language by its place in the
// list and returns only when CGPanel is gone, since the texts change behind it.
constexpr PanelName Settings = PanelName::SetWindow;

class SetWindowTest : public GameTest {
protected:
    void Open() {
        Tap(PanelName::StartPanel, "btn_set");
        Run(0.6);
    }
    void Speak(int index) {
        Tap(Settings, "list_languages[" + std::to_string(index) + "]");
        AwaitGone(PanelName::CGPanel);
    }
};

TEST_F(SetWindowTest, WhatWasSetOutlastsTheProgram) {
    Open();
    // Both drags run to the end of the slider: 3 for the normal view and 0.2 for the scope.
    Drag(Settings, "com_normal.slider_value", {400, 0});
    Drag(Settings, "com_scope.slider_value", {-400, 0});
    // The language comes last, because its change takes time and the old title must still be
    // readable right after the tap.
    for (const char* button : {"btn_left", "btn_low", "list_languages[4]"})
        Tap(Settings, button);
    EXPECT_EQ(TextOf(Settings, "box.title"), "Settings") << "until the screen is black";
    AwaitGone(PanelName::CGPanel);
    EXPECT_EQ(TextOf(Settings, "box.title"), "Einstellungen");
    Tap(Settings, "btn_music");

    Restart();
    // Fetched after Restart, so the values are those that were loaded again.
    const GameManager& game = *GameManager::Instance();
    EXPECT_TRUE(game.SensitivityNormal() == 3 && game.SensitivityScope() == 0.2f);
    EXPECT_TRUE(AudioManager::Instance()->Sound() && !AudioManager::Instance()->Music());
    EXPECT_EQ(game.PictureQuality(), PictureQualityType::Low);
    Open();
    EXPECT_EQ(TextOf(Settings, "box.title"), "Einstellungen");
    EXPECT_EQ(TextOf(Settings, "com_scope.text_value"), "0.2");
    EXPECT_TRUE(IsOnPage(Settings, "layout", "left") && IsOnPage(Settings, "quality", "low"));
}

TEST_F(SetWindowTest, TheArrowsMoveTheSliders) {
    Open();
    for (const char* key : {"Left", "Left", "Left", "Down", "Down", "Down", "Down"}) // from the languages
        Press(key);
    for (const char* line : {"com_scope", "com_normal"}) {
        const ui::Object& slider = Child(Settings, line + std::string(".slider_value"));
        // The frame sits on a part of the slider, so its parent is compared and not the framed
        // object itself.
        const auto isFramed = [&] {
            const ui::Object* framed = ui::Root::Current().Framed();
            return framed && framed->Parent() == &slider;
        };
        // The limit of nine presses turns an unreachable slider into a failed check instead of an
        // endless loop.
        for (int presses = 0; presses < 9 && !isFramed(); ++presses)
            Press("Up");
        ASSERT_TRUE(isFramed()) << line;
        const auto value = [&] { return std::stof(TextOf(Settings, line + std::string(".text_value"))); };
        const float before = value();
        Press("Right");
        Press("Right");
        // Each press moves the value by 0.1: two to the right give 0.2 more, and one back leaves
        // 0.1.
        EXPECT_FLOAT_EQ(value(), before + 0.2f);
        Press("Left");
        EXPECT_FLOAT_EQ(value(), before + 0.1f);
        EXPECT_TRUE(isFramed());
    }
    // Read before the restart, which closes the window.
    const float shown = std::stof(TextOf(Settings, "com_normal.text_value"));
    Restart();
    EXPECT_FLOAT_EQ(GameManager::Instance()->SensitivityNormal(), shown);
}

TEST_F(SetWindowTest, EachLanguageHasItsPlace) {
    Open();
    // Counting down from 10 to 0 makes each tap a real change of language.
    for (int index = 10; index >= 0; --index) {
        Speak(index);
        EXPECT_EQ(GameManager::Instance()->GetLanguageIndex(), index);
        // Checks both directions: the title is "Tetapan" at place 10 and at no other.
        EXPECT_EQ(TextOf(Settings, "box.title") == "Tetapan", index == 10);
    }
}

TEST_F(SetWindowTest, WhatTheWindowDoesNotOfferShowsAsTheNearest) {
    GameManager& game = *GameManager::Instance();
    // These values go straight to the manager, past the limits of the sliders.
    game.SetGameLayout(7);
    game.SetSensitivityNormal(40);
    game.SetSensitivityScope(-1);
    Give("speaks ko");
    Open();
    EXPECT_TRUE(IsOnPage(Settings, "layout", "left"));
    // Two texts joined: 40 shows as "3.0" and -1 as "0.2".
    EXPECT_EQ(TextOf(Settings, "com_normal.text_value") + TextOf(Settings, "com_scope.text_value"), "3.00.2");
    EXPECT_EQ(Child<ui::List>(Settings, "list_languages").Chosen(), 0);

    game.SetNickName("Plover");
    // The window is already open, so it takes up the new name only through this notice, raised
    // after the name is set.
    EngineNotifications::RaiseChangeNameOrCountry();
    EXPECT_EQ(TextOf(Settings, "text_name"), "Plover");
}

} // namespace
