#include "engine/base/Log.h"
#include "engine/files/Bundle.h"
#include "engine/files/Folders.h"
#include "engine/files/Preferences.h"
#include "engine/files/Resources.h"
#include "engine/input/Input.h"
#include "engine/window/MainLoop.h"
#include "engine/window/Window.h"
#include "engine/world/World.h"
#include "main/Options.h"
#include "main/Register.h"

#include <cstdio>
#include <random>

namespace {

void Play(const Options& options) {
    RegisterEverything();
    window::Window window("Still Air", options.size);
    window.SetFullScreen(options.fullScreen);
    World world(options.seed ? *options.seed : std::random_device{}());
    world.clock.date = Date::LocalNow();
    world.templates.readFile = [](const std::string& file) { return Resources::Packed().Read(file); };
    input::Input input(world, input::Actions(Resources::Packed().FileOf("input")));
    if (options.seconds > 0)
        world.delays.AfterRealSeconds(options.seconds, [&window] { window.Close(); });
    world.scenes.Load(options.scene);
    window::RunFrames(world, input, window);
}

/// Answers the program's exit code.
int Start(const Options& options) {
    const Preferences preferences(Folders::Saves() / "preferences");
    Log::OpenFile(Folders::Logs() / "log.txt");
    BundleLoad::waitsForDisk = false;
    std::optional<LogWatch> log;
    if (options.seconds > 0)
        log.emplace();
    Play(options);
    return log && !log->Errors().empty();
}

} // namespace

int main(int count, char** words) {
    Options options;
    try {
        options = Options::Read({words + 1, words + count});
    } catch (const std::invalid_argument& problem) {
        std::fprintf(stderr, "%s\n\n%s", problem.what(), Options::Help);
        return 2;
    }
    if (options.help)
        return std::fputs(Options::Help, stdout), 0;
    try {
        return Start(options);
    } catch (const PreferencesInUse&) {
        std::fputs("Still Air is running already.\n", stderr);
    } catch (const std::exception& problem) {
        std::fprintf(stderr, "Still Air cannot go on: %s\n", problem.what());
    }
    return 1;
}
