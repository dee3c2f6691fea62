/*
 * Starts whole games and checks what must hold right after the start: language, music, registered
 * windows, saved records and the answer to a damaged table. The Preferences object is made before
 * the Game, which reads its settings from it; a second Game on the same folder continues where the
 * first one stopped.
 */
#include "app/GameManager.h"
#include "app/audio/AudioManager.h"
#include "app/ui/FairyUIBase.h"
#include "app/ui/Texts.h"
#include "core/PanelName.h"
#include "core/PanelNameCount.h"
#include "data/saves/SaveManager.h"
#include "main/Game.h"
#include "main/TestPackage.h"

#include <gtest/gtest.h>

namespace {

TEST(BootTest, SpeaksTheWantedLanguageInThisRunOnly) {
    Preferences preferences;
    Game game(1, "Start", "Russian");
    game.world.Run(1);
    EXPECT_EQ(Texts::Say("pause_title"), "Пауза");
    EXPECT_NE(GameManager::Instance()->Save().language, "Russian");
}

TEST(BootTest, TheTitleHasMusicUnlessItIsSwitchedOff) {
    Preferences preferences;
    for (const bool isOn : {true, false}) {
        // Has to be written before the Game is made, as the title decides about its music while
        // starting.
        preferences.SetInt("Music_Key", isOn);
        Game game(1);
        game.world.Run(1);
        EXPECT_EQ(AudioManager::Instance()->MusicSource->IsPlaying(), isOn);
    }
}

TEST(BootTest, NoWindowAndNoRecordIsForgotten) {
    using enum PanelName;
    // These values have a name but no window class. A new panel must get a class or be added here.
    const std::set<PanelName> names{FirstPanel,   FitiosPanel,     GuidePlusPanel,
                                    MissionPanel, StartQuitWindow, TembrixWindow};
    const Preferences preferences;
    Game game(1);
    game.world.Run(1);
    for (int value = 0; value < PanelNameCount; ++value) {
        const auto panel = static_cast<PanelName>(value);
        const bool isWindow = !NameOf(panel).empty() && !names.contains(panel);
        // Compares both ways, so a class registered for a value without a name fails too.
        EXPECT_EQ(WindowClasses().contains(panel), isWindow) << NameOf(panel);
    }
    SaveManager::Instance()->SaveAll();
    for (const std::string_view record : SaveManager::Order())
        EXPECT_NE(Preferences::Current().GetText(SaveManager::EntryOf(record)), "") << record;
}

TEST(BootTest, ABrokenTableEndsTheGameBeforeAnythingIsLost) {
    const TemporaryFolder folder;
    // Every call opens the same folder and closes both store and game on return, so only what was
    // saved passes from one call to the next.
    const auto play = [&](const std::function<void(Game&)>& test) {
        const Preferences preferences(folder.path / "preferences");
        Game game(1);
        game.world.Run(1);
        test(game);
    };
    play([](Game&) { GameManager::Instance()->SetLanguage("German"); });
    {
        const LogWatch log;
        // The broken table lasts only as long as this block; the final run reads the real one
        // again.
        const TestPackage package;
        package.Replace("ConfigDatas/Weapon.data", "rust");
        play([](const Game& game) {
            EXPECT_NE(game.Fault().find("Weapon"), std::string::npos) << game.Fault();
        });
        EXPECT_NE(log.Errors().at(0).find("table Weapon"), std::string::npos) << "what follows comes of it";
    }
    // German was chosen before the failed start, so finding it here shows that the failure did not
    // overwrite the save.
    play([](Game&) { EXPECT_EQ(GameManager::Instance()->Language(), "German"); });
}

} // namespace
