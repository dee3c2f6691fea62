#include "data/saves/Game.h"
#include "engine/base/Log.h"
#include "support/Killing.h"
#include "support/TemporaryFolder.h"

#include <gtest/gtest.h>

namespace {

/// Plays for ever: counts up in three records, one after the other, and tells each number that is saved.
[[noreturn]] void PlayWithoutEnd(const std::filesystem::path& file, const Killing::Tell& tell) {
    Preferences store(file);
    Game game;
    for (int number = game.racing.value + 1;; ++number) {
        game.settings.value = game.photos.value = game.racing.value = number;
        SaveManager::Instance()->Save(game.settings);
        SaveManager::Instance()->Save(game.photos);
        SaveManager::Instance()->Save(game.racing);
        tell(number);
    }
}

/// KILLS in the environment asks for a longer run.
TEST(Saves, SurviveAKillAtAnyMoment) {
    const TemporaryFolder folder;
    const char* wanted = std::getenv("KILLS");
    Killing killing;
    LogWatch log;
    for (int kill = 0; kill < (wanted ? std::atoi(wanted) : 30); ++kill) {
        killing.Run([&](const Killing::Tell& tell) { PlayWithoutEnd(folder.path / "preferences", tell); });
        const Preferences store(folder.path / "preferences");
        const Game game;
        ASSERT_GE(game.racing.value, killing.told);
        ASSERT_LE(game.racing.value, game.photos.value);
        ASSERT_LE(game.photos.value, game.settings.value);
        ASSERT_LE(game.settings.value, game.racing.value + 1);
    }
    EXPECT_GT(killing.told, 0);
    EXPECT_EQ(log.Errors(), std::vector<std::string>());
}

} // namespace
