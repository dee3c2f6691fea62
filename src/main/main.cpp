/*
 * Starts the game from the command line and turns its end into an exit code. main reads the
 * options, Start sets up what outlives the game, such as preferences and log, and Play builds
 * window, sound, game and renderer and runs the frames. Failures travel as exceptions up to main,
 * which reports them through Fail. The code is 0 for a good end, 1 for a failure and 2 for options
 * that make no sense.
 */
#include "app/ui/FairyUIManager.h"
#include "core/PanelName.h"
#include "engine/base/Log.h"
#include "engine/base/Process.h"
#include "engine/bundles/Bundle.h"
#include "engine/files/Folders.h"
#include "engine/files/Preferences.h"
#include "engine/picture/Renderer.h"
#include "engine/sound/Sounds.h"
#include "engine/window/MainLoop.h"
#include "engine/window/Window.h"
#include "main/Game.h"
#include "main/Options.h"
#include "main/developer/Terminal.h"
#include "main/given/EnterMission.h"

#include <cstdio>
#include <random>

namespace {

/// Throws when there is no such row.
void SkipMenus(Game& game, const std::string& mission) {
    const auto hasStarted = [] {
        return FairyUIManager::HasInstance() &&
               FairyUIManager::Instance()->PanelIsShow(PanelName::StartPanel);
    };
    // The mission can be entered only once the start panel shows. A wait that ends without it, or
    // a fault on the way, becomes an exception.
    if (game.world.RunUntil(hasStarted, 1) && game.Fault().empty())
        EnterMission(mission);
    else
        throw std::runtime_error(game.Fault().empty() ? "a mission needs the scene Start" : game.Fault());
}

void Play(const Options& options) {
    // The order of these locals matters: the renderer uses the game's world and the window, so it
    // is built after them and destroyed before them.
    window::Window window("Still Air", options.size);
    window.SetFullScreen(options.fullScreen);
    const sound::Sounds sounds;
    Game game(options.seed ? *options.seed : std::random_device{}(), options.scene, options.language);
    const picture::Renderer renderer(game.world, {}, [&window] { return window.Pixels(); });
    game.root.BeginDrawing();
    game.kit.atlas.WorkAhead();
    if (!options.mission.empty())
        SkipMenus(game, options.mission);
    if (options.developer)
        game.world.Create("Terminal").Add<Terminal>();
    if (options.seconds > 0)
        game.world.delays.AfterRealSeconds(options.seconds, [&window] { window.Close(); });
    // A fault closes the window, which ends RunFrames; the check after it then turns the fault
    // into an exception.
    game.onFault = [&window] { window.Close(); };
    window::RunFrames(game.world, game.input, window);
    if (!game.Fault().empty())
        throw std::runtime_error(game.Fault());
    game.Close();
}

/// Answers the program's exit code.
int Start(const Options& options) {
    const process::EndSignals signals;
    // Opened before the log, so an exception at this point leaves the log file untouched.
    const Preferences preferences(Folders::Saves() / "preferences");
    Log::OpenFile(Folders::Logs() / "log.txt");
    BundleLoad::waitsForDisk = false;
    std::optional<LogWatch> log;
    // Only a run with a time limit is watched: it answers 1 if errors were logged, though the game
    // itself ended well.
    if (options.seconds > 0)
        log.emplace();
    Play(options);
    return log && !log->Errors().empty();
}

/// On the terminal, and in a window for those who started the game with a click.
int Fail(const std::string& message) {
    std::fprintf(stderr, "%s\n", message.c_str());
    window::Window::Tell("Still Air", message);
    return 1;
}

/// Nothing, and a word to the player, when they make no sense.
std::optional<Options> ReadOptions(std::span<const char* const> words) {
    try {
        return Options::Read(words);
    } catch (const std::invalid_argument& problem) {
        std::fprintf(stderr, "%s\n\n%s", problem.what(), Options::Help);
        return std::nullopt;
    }
}

} // namespace

int main(int count, char** words) {
    process::GuardStreams();
    try {
        // Leaves out the first word, which is the program's own name.
        const std::optional<Options> options = ReadOptions({words + 1, words + count});
        if (!options)
            return 2;
        return options->help ? std::fputs(Options::Help, stdout), 0 : Start(*options);
    } catch (const PreferencesInUse&) {
        return Fail("Still Air is running already.");
    } catch (const std::exception& problem) {
        return Fail(std::string("Still Air cannot go on: ") + problem.what());
    }
}
