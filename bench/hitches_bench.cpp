// Frames that take longer than those around them, as ratios: the first of a window with a large picture, a
// van that stops and starts at night, and holders of many sizes.
#include "engine/files/Resources.h"
#include "engine/input/Input.h"
#include "engine/picture/Camera.h"
#include "engine/picture/Renderer.h"
#include "engine/picture/light/SceneLight.h"
#include "engine/picture/things/ModelRenderer.h"
#include "engine/ui/Root.h"
#include "engine/ui/Ui.h"
#include "engine/ui/files/Kit.h"
#include "engine/window/Window.h"
#include "engine/world/World.h"

#include <cstdio>
#include <epoxy/gl.h>
#include <thread>

namespace {

double Median(std::vector<double> times) {
    std::ranges::sort(times);
    return times[times.size() / 2];
}

class Stage {
public:
    Stage() {
        kit.SetTextSource(ui::ReadTextFiles({CONTENT "/tables/Language"}));
        root.BeginDrawing();
    }

    /// Milliseconds of each.
    std::vector<double> Frames(
        int count, const std::function<void()>& before = [] {}) {
        std::vector<double> times;
        for (int i = 0; i < count; ++i) {
            before();
            const auto begin = std::chrono::steady_clock::now();
            world.Step(1.0 / 60);
            glFinish();
            const std::chrono::duration<double, std::milli> time = std::chrono::steady_clock::now() - begin;
            times.push_back(time.count());
        }
        return times;
    }
    SceneObject& Model(const std::string& name) {
        SceneObject& object = world.Create(name);
        object.Add<picture::ModelRenderer>().SetModel(name);
        return object;
    }

    const Resources content{CONTENT};
    World world;
    input::Input input{world, input::Actions(CONTENT "/input.txt")};
    window::Window window{"bench", {1280, 720}};
    picture::Renderer renderer{world, picture::Quality::Levels().at(2), [this] { return window.Pixels(); }};
    ui::Kit kit{CONTENT};
    ui::Root root{world, input};
};

void MeasureFirstShow() {
    Stage stage;
    stage.kit.atlas.WorkAhead();
    stage.root.Add(ui::Build("Common/Panel")); // the driver has drawn windows before
    stage.Frames(10, ui::Changed);
    std::this_thread::sleep_for(std::chrono::seconds(10)); // the title stands
    stage.root.Clear();
    stage.root.Add(ui::Build("Common/CommonBgPanel"));
    const std::vector<double> times = stage.Frames(60, ui::Changed);
    std::printf("first show: first frame %.1f x, longest %.1f x the usual %.1f ms\n",
                times[0] / Median(times), std::ranges::max(times) / Median(times), Median(times));
}

void MeasureVan() {
    Stage stage;
    stage.Model("land/square");
    stage.world.Create("Light").Add<picture::SceneLight>().SetTime("night");
    Place& eye = stage.world.Create("Eye").Add<picture::Camera>().GetPlace();
    eye.SetPosition({3, 14.6f, -58});
    eye.LookAt({0, 1, 0});
    Place& van = stage.Model("street/van").place;
    van.SetPosition({7, 0, -30});
    const auto drive = [&van] { van.Move({0.05f, 0, 0}); };
    stage.Frames(5);
    std::vector<double> starts, stops;
    for (int i = 0; i < 3; ++i) {
        const std::vector<double> driving = stage.Frames(9, drive);
        starts.push_back(driving[0] / Median(driving));
        stage.Frames(55);
        const std::vector<double> resting = stage.Frames(9); // in the fifth it joins the still world
        stops.push_back(std::max(resting[3], resting[4]) / Median(resting));
    }
    std::printf("a van at night: starts %.1f x, stops %.1f x\n", Median(starts), Median(stops));
}

double HoldersTime(int count, int step) {
    Stage stage;
    SceneObject& figure = stage.Model("people/courier");
    std::string file = "this fill\n";
    for (int i = 0; i < count; ++i)
        file += "holder" + std::to_string(i) + " holder t0 w300 l" + std::to_string(i * 100) + " h" +
                std::to_string(400 + i * step) + "\n";
    stage.kit.Define("Bench/holders", file);
    for (const auto& holder : stage.root.Add(ui::Build("Bench/holders")).Children())
        dynamic_cast<ui::Holder&>(*holder).Hold(figure);
    return Median(stage.Frames(31));
}

} // namespace

int main() {
    setenv("SDL_VIDEODRIVER", "offscreen", 0);
    MeasureFirstShow();
    MeasureVan();
    std::printf("nine holders of nine sizes: %.1f x those of one\n", HoldersTime(9, 1) / HoldersTime(9, 0));
}
