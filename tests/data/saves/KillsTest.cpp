#include "data/saves/Game.h"
#include "engine/base/Log.h"
#include "support/TemporaryFolder.h"

#include <gtest/gtest.h>

#include <csignal>
#include <fcntl.h>
#include <random>
#include <sys/wait.h>
#include <thread>
#include <unistd.h>

namespace {

/// Plays for ever: counts up in three records, one after the other, and tells each number that is saved.
[[noreturn]] void PlayWithoutEnd(const std::filesystem::path& file, int pipe) {
    Preferences store(file);
    Game game;
    for (int number = game.settings.value;; ++number) {
        game.settings.value = game.photos.value = game.racing.value = number;
        SaveManager::Instance()->Save(game.settings);
        SaveManager::Instance()->Save(game.photos);
        SaveManager::Instance()->Save(game.racing);
        if (write(pipe, &number, sizeof number) != sizeof number)
            _exit(1);
    }
}

/// KILLS in the environment asks for a longer run.
TEST(Saves, SurviveAKillAtAnyMoment) {
    const TemporaryFolder folder;
    const char* wanted = std::getenv("KILLS");
    Random random(std::random_device{}());
    LogWatch log;
    int saved = 0;
    for (int kill = 0; kill < (wanted ? std::atoi(wanted) : 30); ++kill) {
        int ends[2];
        ASSERT_EQ(pipe2(ends, O_CLOEXEC), 0);
        fcntl(ends[1], F_SETPIPE_SZ, 1 << 20);
        const pid_t child = fork();
        if (child == 0)
            PlayWithoutEnd(folder.path / "preferences", ends[1]);
        std::this_thread::sleep_for(std::chrono::microseconds(random.Range(0, 10'000)));
        ::kill(child, SIGKILL);
        waitpid(child, nullptr, 0);
        close(ends[1]);
        while (read(ends[0], &saved, sizeof saved) == sizeof saved) {
        }
        close(ends[0]);
        const Preferences store(folder.path / "preferences");
        const Game game;
        ASSERT_GE(game.racing.value, saved);
        ASSERT_LE(game.racing.value, game.photos.value);
        ASSERT_LE(game.photos.value, game.settings.value);
        ASSERT_LE(game.settings.value, game.racing.value + 1);
    }
    EXPECT_GT(saved, 100);
    EXPECT_EQ(log.Errors(), std::vector<std::string>());
}

} // namespace
