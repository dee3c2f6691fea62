#pragma once

class World;

namespace input {
class Input;
}

namespace window {

class Window;

/// Frames at the rate that the world's clock aims at, until the window is closed. While the window is asleep
/// the world is paused and gets no frames; without the focus it plays on, and what should wait for the player
/// asks `Input::HasFocus`.
void RunFrames(World& world, input::Input& input, Window& window);

} // namespace window
