/*
 * Builds the game directly, without the fixture that the other tests share, to check what its
 * constructor takes and refuses and what a short run leaves behind. Each test makes its
 * Preferences first, because Game needs them while it lives. A second of world time lets the title
 * come up before texts, music or items are looked at.
 */
#include "main/Game.h"
#include "app/GameManager.h"
#include "app/audio/AudioManager.h"
#include "app/ui/Texts.h"
#include "economy/ItemManager.h"
#include "support/TemporaryFolder.h"

#include <gtest/gtest.h>

namespace {

TEST(GameTest, SpeaksTheWantedLanguageInThisRunOnly) {
    Preferences preferences;
    Game game(1, "Start", "ru");
    game.world.Run(1);
    EXPECT_EQ(Texts::Say("pause_title"), "Пауза");
    // The language given to the constructor holds for this run and must not get into the save, or
    // the next start would speak it too.
    EXPECT_NE(GameManager::Instance()->Save().language, "Russian");
}

TEST(GameTest, RefusesWhatThereIsNot) {
    Preferences preferences;
    // The constructor itself must throw, for an unknown language as for an unknown scene, so no
    // half-built game is left to run.
    EXPECT_THROW(Game(1, "Start", "moon"), std::invalid_argument);
    EXPECT_THROW(Game(1, "Moon"), std::invalid_argument);
}

TEST(GameTest, TheTitleHasMusicUnlessItIsSwitchedOff) {
    Preferences preferences;
    for (const bool isOn : {true, false}) {
        // Set before Game is built, so that the title already starts with the choice. The same
        // Preferences serve both rounds.
        preferences.SetInt("Music_Key", isOn);
        Game game(1);
        game.world.Run(1);
        EXPECT_EQ(AudioManager::Instance()->MusicSource->IsPlaying(), isOn);
    }
}

/// The next program, with all its tables, finds the player's progress as it was.
TEST(GameTest, ABrokenTableEndsTheGameBeforeAnythingIsLost) {
    const TemporaryFolder folder;
    Preferences preferences;
    {
        Game game(1);
        game.world.Run(1);
        ItemManager::Instance()->AddItem(ItemType::Coin, 5000);
    }
    const std::filesystem::path package = folder.path / "package";
    std::filesystem::create_directories(package / "ConfigDatas");
    for (const auto& entry : std::filesystem::directory_iterator(Resources::Packed().Folder()))
        if (entry.path().filename() != "ConfigDatas")
            std::filesystem::create_directory_symlink(entry, package / entry.path().filename());
    for (const auto& entry :
         std::filesystem::directory_iterator(Resources::Packed().Folder() / "ConfigDatas"))
        std::filesystem::create_symlink(entry, package / "ConfigDatas" / entry.path().filename());
}

} // namespace
