// The real game from its start into the first fight: how long the player waits, and how long frames take
// there.
//     LP_NUM_THREADS=8 build/release/bench/road_bench
#include "app/GameController.h"
#include "app/loading/LoadingSceneManager.h"
#include "app/ui/FairyUIManager.h"
#include "core/PanelName.h"
#include "data/rows/Missions.h"
#include "data/tables/ConfigManager.h"
#include "engine/files/Preferences.h"
#include "engine/picture/Renderer.h"
#include "engine/sound/Sounds.h"
#include "engine/ui/Ui.h"
#include "engine/window/FrameTimer.h"
#include "engine/window/Window.h"
#include "gameplay/missions/MissionCtrl.h"
#include "gameplay/shooting/weapons/WeaponController.h"
#include "main/Game.h"

#include <algorithm>
#include <chrono>
#include <cstdio>
#include <stdexcept>

namespace {

// Holds for each wait by itself. It is tested between frames, so it cannot break off a single
// frame that hangs.
constexpr double LongestWait = 120'000; ///< milliseconds

using Stopwatch = std::chrono::steady_clock;
double Since(Stopwatch::time_point begin) {
    return std::chrono::duration<double, std::milli>(Stopwatch::now() - begin).count();
}

bool IsShown(PanelName window) {
    // Asks for the manager first, so the answer is simply no as long as there is none.
    return FairyUIManager::HasInstance() && FairyUIManager::Instance()->PanelIsShow(window);
}

/// A player who presses every button as soon as it can be pressed.
class Road {
public:
    explicit Road(Stopwatch::time_point begin) : begin_(begin) { game_.root.BeginDrawing(); }

    /// Runs until `done`, and says how long the way there and its frames took.
    void Until(const char* what, const std::function<bool()>& done) {
        const Stopwatch::time_point from = Stopwatch::now();
        std::vector<double> frames;
        while (!done()) {
            if (Since(from) > LongestWait)
                throw std::runtime_error(std::string("waited in vain for ") + what);
            frames.push_back(Frame());
        }
        if (frames.empty())
            return;
        std::ranges::sort(frames);
        // The last two numbers are the longest and the second longest frame; if there was just one
        // frame, both are that one. The first number counts from the start of the program, the
        // second from the start of this wait.
        std::printf("%7.0f ms: %s after %.0f ms and %zu frames; median %.1f ms, longest %.1f %.1f ms\n",
                    Since(begin_), what, Since(from), frames.size(), frames[frames.size() / 2],
                    frames[frames.size() - 1],
                    frames[frames.size() - std::min<std::size_t>(2, frames.size())]);
    }
    void For(const char* what, int count) {
        // The count is tested and lowered once before each frame: with 2 the answers are no, no,
        // yes, which makes two frames.
        Until(what, [&] { return count-- == 0; });
    }
    void Press(PanelName window, const char* name) {
        Until(name, [&] {
            const ui::Object* button = Button(window, name);
            return button && game_.root.TakesPress(*button); // what has just come takes none
        });
        // No frame has run since the test, so the button is still there. What the tap brings about
        // shows in the frames of the next wait.
        game_.root.Tap(*Button(window, name));
    }
    void Key(const char* key) {
        game_.input.Press(key);
        // The frame between press and release lets the game see the key held down. It goes into no
        // measurement.
        Frame();
        game_.input.Release(key);
    }
    const ui::Object* Button(PanelName window, const char* name) const {
        const ui::Group* group = IsShown(window) ? FairyUIManager::Instance()->GetPanelObj(window) : nullptr;
        const ui::Object* button = group ? group->Find(name) : nullptr;
        if (!button || !button->IsOnScreen())
            return nullptr;
        // Looks at what lies on top in the middle of the button and climbs from there through the
        // parents. A label or picture inside the button leads back to it; a window that covers it
        // does not, and the climb ends with null.
        const ui::Object* hit = &game_.root.At(button->ToRoot(button->Size() / 2.f));
        while (hit && hit != button)
            hit = hit->Parent();
        return hit;
    }

private:
    double Frame() {
        const double seconds = timer_.Next(game_.world.clock.targetRate);
        // Starts after the timer has given its answer, so whatever time Next takes is not part of
        // the frame.
        const Stopwatch::time_point start = Stopwatch::now();
        window_.Listen(game_.input);
        game_.world.Step(seconds);
        window_.Show();
        return Since(start);
    }

    Stopwatch::time_point begin_;
    // First the window, then the game, then the renderer that needs both; they go in the opposite
    // order, the renderer before the world it draws.
    window::Window window_{"Still Air", {1280, 720}};
    const sound::Sounds sounds_;
    Game game_{1};
    const picture::Renderer renderer_{game_.world, {}, [this] { return window_.Pixels(); }};
    window::FrameTimer timer_;
};

} // namespace

int main() {
    const Preferences preferences; // of a new player
    // The clock starts before the Road is built, so opening the window and setting up the game
    // count as waiting.
    Road road(Stopwatch::now());
    // Says no when first asked and yes after that, which makes exactly one frame.
    road.Until("first picture", [first = true]() mutable { return !std::exchange(first, false); });
    road.Until("title", [] { return IsShown(PanelName::StartPanel); });
    road.Press(PanelName::StartPanel, "btn_start");
    // Waits for the window to come before waiting for it to go; otherwise "gone" would be true
    // before loading has begun.
    road.Until("loading window", [] { return IsShown(PanelName::LoadingPanel); });
    road.Until("loading window gone", [] { return !IsShown(PanelName::LoadingPanel); });
    road.Until("fight", [&] { return MissionCtrl::IsSniping() && IsShown(PanelName::FightingPanel); });
    road.For("at the hip", 120);
    // Button gives null while something covers the slider, so this waits until it can really be
    // touched.
    road.Until("zoom", [&] { return road.Button(PanelName::FightingPanel, "slider_gun") != nullptr; });
    road.Key("MouseRight");
    road.For("scope opens", 60);
    road.For("through the scope", 120);
    // The next mission is chosen before the scene is loaded again; then the same two waits follow
    // as for the first one.
    GameController::Instance()->SetCurMissionEntity(ConfigManager::Instance()->GetMissionEntity(1, 2));
    LoadingSceneManager::LoadScene();
    road.Until("loading window", [] { return IsShown(PanelName::LoadingPanel); });
    road.Until("next level", [] { return !IsShown(PanelName::LoadingPanel); });
}
