/*
 * Feeds events into SDL's queue and checks what the window makes of them for the input, its own
 * size and the frame loop. Push, Key, Move and Change only queue an event; Frame lets the window
 * hand the queue to the input and then steps the world. The tests with RunFrames leave both to the
 * real loop, so they need something that closes the window, or it would not return.
 */
#include "engine/window/Window.h"

#include "engine/base/Process.h"
#include "engine/input/Input.h"
#include "engine/window/MainLoop.h"
#include "engine/world/World.h"

#include <SDL.h>
#include <gtest/gtest.h>

#include <csignal>
#include <fstream>

using namespace window;

namespace {

/// The events of a player, given to the system's queue.
struct WindowTest : testing::Test {
    World world;
    input::Input input{world, input::Actions(CONTENT "/input.txt")};
    Window window{"Test", {640, 360}};

    static void Push(Uint32 type, auto fill) {
        SDL_Event event{};
        event.type = type;
        fill(event);
        SDL_PushEvent(&event);
    }
    static void Change(SDL_WindowEventID what) {
        Push(SDL_WINDOWEVENT, [what](SDL_Event& event) { event.window.event = what; });
    }
    static void Key(Uint32 type, SDL_Scancode code, Uint16 with = 0) {
        // The key symbol stays 0, so a key can only be known by its place on the keyboard, the
        // scancode.
        Push(type, [&](SDL_Event& event) { event.key.keysym = {code, 0, with, 0}; });
    }
    static void Move(int x, int y, int xWay, int yWay) {
        Push(SDL_MOUSEMOTION, [&](SDL_Event& event) {
            event.motion.x = x;
            event.motion.y = y;
            event.motion.xrel = xWay;
            event.motion.yrel = yWay;
        });
    }
    void Frame() {
        // Listening comes before the step, so the events already count in this frame.
        window.Listen(input);
        world.Step(0.02);
    }
};

} // namespace

TEST_F(WindowTest, PlacesCountFromTheBottomLeftAndKeysGoByTheirPlace) {
    Move(100, 50, 0, 0);
    Push(SDL_FINGERDOWN, [](SDL_Event& event) {
        event.tfinger.fingerId = 77;
        event.tfinger.x = 0.5f;
        event.tfinger.y = 0.25f;
    });
    Key(SDL_KEYDOWN, SDL_SCANCODE_R);
    Frame();
    // SDL counts from the top: 360 - 50 = 310. Fingers come as parts of the window, so 0.5 and
    // 0.25 become 320 and 360 - 90 = 270. The system's finger 77 becomes 1.
    EXPECT_EQ(input.Pointer(), glm::vec2(100, 310));
    ASSERT_EQ(input.Touches().size(), 1u);
    EXPECT_EQ(input.Touches()[0].finger, 1);
    EXPECT_EQ(input.Touches()[0].place, glm::vec2(320, 270));
    EXPECT_TRUE(input.IsPressed("reload"));
}

TEST_F(WindowTest, TheViewDoesNotJumpWhenTheMouseIsTakenOrGivenBack) {
    Frame();
    input.HoldMouse(true);
    Move(320, 180, 220, 130); // the system puts it into the middle
    Frame();
    EXPECT_EQ(input.Motion(), glm::vec2(0));
    Move(320, 180, 5, 3);
    Frame();
    // The first movement after taking the mouse was swallowed, while this one counts, with its
    // height turned round.
    EXPECT_EQ(input.Motion(), glm::vec2(5, -3));

    Change(SDL_WINDOWEVENT_FOCUS_LOST);
    Move(0, 0, -320, -180);
    Frame();
    EXPECT_EQ(input.Motion(), glm::vec2(0));
    EXPECT_FALSE(input.HoldsMouse());
    Frame();
    Change(SDL_WINDOWEVENT_FOCUS_GAINED);
    Frame();
    // A jump as large as the one on leaving; coming back must swallow it in the same way.
    Move(320, 180, 320, 180);
    Frame();
    EXPECT_EQ(input.Motion(), glm::vec2(0));
}

TEST_F(WindowTest, FullScreenComesWithItsKeysAndTheyDoNothingElse) {
    Key(SDL_KEYDOWN, SDL_SCANCODE_F11);
    Frame();
    EXPECT_TRUE(window.IsFullScreen());
    Key(SDL_KEYDOWN, SDL_SCANCODE_RETURN, KMOD_LALT);
    Frame();
    EXPECT_FALSE(window.IsFullScreen());
    // Return with Alt only switches the screen and must not arrive as a confirmation too.
    EXPECT_FALSE(input.IsPressed("confirm"));
}

TEST_F(WindowTest, ThePictureFollowsTheSizeAtOnce) {
    window.SetSize({1000, 500});
    Frame();
    EXPECT_EQ(window.Pixels(), glm::ivec2(1000, 500));
    Move(10, 10, 0, 0);
    Frame();
    // 500 - 10 = 490: the pointer is already counted from the new height.
    EXPECT_EQ(input.Pointer(), glm::vec2(10, 490));
}

TEST_F(WindowTest, FramesGoOnUntilThePlayerClosesTheWindow) {
    struct Closer : Component {
        void OnFrame() override {
            if (GetWorld().clock.frame == 10)
                Push(SDL_QUIT, [](SDL_Event&) {});
        }
    };
    world.Create("Closer").Add<Closer>();
    RunFrames(world, input, window);
    // The closing event is sent during frame 10, and no further frame runs after it.
    EXPECT_EQ(world.clock.frame, 10u);
    EXPECT_GT(world.clock.realNow, 0.1);
}

TEST_F(WindowTest, ASignalClosesTheWindowAsThePlayerDoes) {
    // Has to stand before the signal is raised, since SIGTERM would otherwise end the process. The
    // loop then stops before its first frame.
    const process::EndSignals signals;
    raise(SIGTERM);
    RunFrames(world, input, window);
    EXPECT_EQ(world.clock.frame, 0u);
}

TEST(WindowWithoutADisplay, SaysSoInsteadOfDrawingUnseen) {
    const std::string driver = getenv("SDL_VIDEODRIVER");
    for (const char* name : {"SDL_VIDEODRIVER", "DISPLAY", "WAYLAND_DISPLAY"})
        unsetenv(name);
    EXPECT_THROW(Window("Test", {640, 360}), std::runtime_error);
    // The driver goes back into the environment, both for the window below and for tests that run
    // later.
    setenv("SDL_VIDEODRIVER", driver.c_str(), 1);
    EXPECT_NO_THROW(Window("Test", {640, 360}));
}

TEST_F(WindowTest, MinimisedTheWorldIsPausedAndWithoutTheFocusItPlaysOn) {
    struct Watcher : Component {
        std::string seen;
        void OnFrame() override {
            seen += 'f';
            if (seen == "ff")
                Change(SDL_WINDOWEVENT_FOCUS_LOST);
            if (seen == "fff")
                Change(SDL_WINDOWEVENT_MINIMIZED);
            if (seen == "fffprf")
                Push(SDL_QUIT, [](SDL_Event&) {});
        }
        // No frames run during the pause, so OnFrame could not end it; the window is restored from
        // here. `seen` shows the order: three frames, the last without the focus, then pause,
        // return and one more frame that quits.
        void OnPaused(bool paused) override {
            seen += paused ? 'p' : 'r';
            if (paused)
                Change(SDL_WINDOWEVENT_RESTORED);
        }
    };
    Watcher& watcher = world.Create("Watcher").Add<Watcher>();
    RunFrames(world, input, window);
    EXPECT_EQ(watcher.seen, "fffprf");
}
