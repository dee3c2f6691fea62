// What players wait for outside of missions: the title, a window, a change of scenes.
#include "app/GameController.h"
#include "app/loading/LoadingController.h"
#include "app/loading/LoadingSceneManager.h"
#include "app/ui/FairyUIManager.h"
#include "data/tables/ConfigManager.h"
#include "engine/base/Log.h"
#include "engine/files/Preferences.h"
#include "engine/picture/Renderer.h"
#include "engine/sound/Sounds.h"
#include "engine/window/Window.h"
#include "main/Game.h"

#include <malloc.h>

#include <chrono>
#include <cstdio>

namespace {

using Stopwatch = std::chrono::steady_clock;
// Wall time in milliseconds. The clock is steady, so setting the system's time during a run cannot
// bend the result.
double Since(Stopwatch::time_point begin) {
    return std::chrono::duration<double, std::milli>(Stopwatch::now() - begin).count();
}

/// Of this thread: without what the driver paints in place of a graphics card, and whatever else runs here.
double WorkDone() {
    // Whole seconds and the remaining nanoseconds are brought to milliseconds apart: 2 s and
    // 500,000,000 ns give 2000 + 500 = 2500.
    timespec time{};
    clock_gettime(CLOCK_THREAD_CPUTIME_ID, &time);
    return static_cast<double>(time.tv_sec) * 1e3 + static_cast<double>(time.tv_nsec) / 1e6;
}

/// A new window takes touches after half a second. Budget of both: 2000 ms.
void MeasureStart(Stopwatch::time_point begin) {
    // The renderer's function holds a reference to the window. Locals go in reverse order, so the
    // renderer is gone before the game and the window are.
    window::Window window("Still Air", {1280, 720});
    const sound::Sounds sounds;
    Game game(1);
    const picture::Renderer renderer(game.world, {}, [&window] { return window.Pixels(); });
    game.root.BeginDrawing();
    const auto frame = [&] {
        const double start = WorkDone();
        window.Listen(game.input);
        game.world.Step(1.0 / 60);
        window.Show();
        return WorkDone() - start;
    };
    // HasInstance comes first because the manager may not exist yet during the first frames.
    while (!FairyUIManager::HasInstance() || !FairyUIManager::Instance()->PanelIsShow(PanelName::StartPanel))
        frame();
    std::printf("start to title %.0f ms, and 500 ms until it can be pressed\n", Since(begin));

    // Runs 60 frames, one second of game time, and keeps the costliest, since a single slow frame
    // would vanish in an average.
    const auto longest = [&frame] {
        double most = 0;
        for (int i = 0; i < 60; ++i)
            most = std::max(most, frame());
        return most;
    };
    // Each frame adds a sixtieth of its time, so the sum is already the mean.
    double usual = 0;
    for (int i = 0; i < 60; ++i)
        usual += frame() / 60;
    FairyUIManager& windows = *FairyUIManager::Instance();
    windows.HidePanelNew(PanelName::StartPanel);
    windows.ShowPanelNew(PanelName::CommonBgPanel);
    // The result is dropped on purpose: this second takes up what opening the background costs, so
    // that the next one measures it at rest.
    longest();
    GetRewardWindowItem item;
    item.listGetRewardItems.resize(14, {GetRewardType::Item, "Coin", 100});
    const double before = longest();
    windows.ShowGetRewardWindow(item);
    std::printf(
        "a frame of the title %.1f ms; over the menus' background a window of 100 objects opens with a "
        "longest frame of %.1f ms, against %.1f ms before\n",
        usual, longest(), before);
}

// A switch is over when no LoadingController is left in the world.
void Switch(World& world, bool intoMission) {
    if (intoMission)
        LoadingSceneManager::LoadScene();
    else
        LoadingSceneManager::LoadUI(PanelName::StartPanel);
    world.RunUntil([&] { return world.FindAll<LoadingController>().empty(); });
}

/// Title to a bare mission scene and back. Budget: no growth after the tenth time, no error.
void MeasureSwitches() {
    const LogWatch log;
    Game game(1);
    game.world.Run(1);
    GameController& controller = *GameController::Instance();
    // Setting the mission also looks up its level row, which the next line reads through
    // CurLevelEntity.
    controller.SetCurMissionEntity(ConfigManager::Instance()->GetMissionEntity(1, 2));
    const std::string scene = "scenes/" + controller.CurLevelEntity()->scene + ".json",
                      level = "/" + controller.CurMissionEntity()->level + ".json";
    // The chosen scene is read from the empty one, its level becomes a single MainController, and
    // other files go to the former reader, which is captured before it is replaced. The captures
    // are copies because the game, which keeps this function, is destroyed after the two strings.
    game.world.templates.readFile = [=, read = game.world.templates.readFile](const std::string& file) {
        return file == scene           ? read("scenes/Empty.json")
               : file.ends_with(level) ? R"({"components": [{"type": "MainController"}]})"
                                       : read(file);
    };
    std::size_t afterTen = 0;
    const Stopwatch::time_point begin = Stopwatch::now();
    // Each pass switches there and back, so 200 passes make the 400 switches that the time is
    // divided by.
    for (int i = 0; i < 200; ++i) {
        Switch(game.world, true);
        Switch(game.world, false);
        // The tenth pass has the index 9. The bytes in use by then are the mark that the figure
        // after 200 passes is held against.
        if (i == 9)
            afterTen = mallinfo2().uordblks;
    }
    std::printf("a switch %.1f ms of work; after 10 times %.1f MB, after 200 %.1f MB; %zu errors\n",
                Since(begin) / 400, static_cast<double>(afterTen) / 1e6,
                static_cast<double>(mallinfo2().uordblks) / 1e6, log.Errors().size());
}

} // namespace

int main() {
    // Taken before the preferences, so that reading them counts as part of the start.
    const Stopwatch::time_point begin = Stopwatch::now();
    const Preferences preferences;
    MeasureStart(begin);
    MeasureSwitches();
}
