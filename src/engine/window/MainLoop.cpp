#include "engine/window/MainLoop.h"

#include "engine/input/Input.h"
#include "engine/window/FrameTimer.h"
#include "engine/window/Window.h"
#include "engine/world/World.h"

namespace window {
namespace {

void WaitWhileMinimised(World& world, input::Input& input, Window& window) {
    if (!window.IsMinimised())
        return;
    world.Pause(true);
    while (window.IsOpen() && window.IsMinimised()) {
        window.WaitForEvent();
        window.Listen(input);
    }
    world.Pause(false);
}

} // namespace

void RunFrames(World& world, input::Input& input, Window& window) {
    FrameTimer timer;
    for (window.Listen(input); window.IsOpen(); window.Listen(input)) {
        WaitWhileMinimised(world, input, window);
        const double seconds = timer.Next(world.clock.targetRate);
        if (timer.HasSlept()) {
            world.Pause(true);
            world.Pause(false);
        }
        world.Step(seconds);
        window.Show();
    }
}

} // namespace window
