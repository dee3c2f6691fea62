#pragma once

#include "engine/window/Reporter.h"

#include <memory>
#include <string>

struct SDL_Window;

namespace picture {
class Passes;
}

namespace window {

/// The game's window with its OpenGL 3.3 context, which is current from the constructor on. One at a time;
/// main thread only. The player resizes it and goes full screen with F11 or Alt+Enter: whoever draws asks
/// `Pixels` in every frame.
class Window {
public:
    /// Throws std::runtime_error that says what is missing when there is no display or no OpenGL 3.3.
    Window(const std::string& title, glm::ivec2 size);
    ~Window();
    Window(const Window&) = delete;
    Window& operator=(const Window&) = delete;

    void SetSize(glm::ivec2 size);
    glm::ivec2 Pixels() const; ///< to draw into; more than the size on a display with fine pixels
    bool IsFullScreen() const;
    void SetFullScreen(bool isFull);

    /// Reports to `input` what has happened since the last call, and gives it the mouse and the system's
    /// input method as it wants them.
    void Listen(input::Input& input);
    void Show(); ///< what was drawn; waits for the display where it can

    bool IsOpen() const { return isOpen_; } ///< until the player, the game or a signal closes it
    void Close() { isOpen_ = false; }
    bool IsMinimised() const { return isMinimised_; }
    static float DotsPerInch(); ///< of the first display; 96 when it does not say
    void WaitForEvent() const;  ///< at most 0.1 s
    /// In a small window of the system, with or without a window of ours; waits until the player closes it.
    static void Tell(const std::string& title, const std::string& message);

private:
    bool TakesForItself(const union SDL_Event& event);

    struct Library {
        Library();
        ~Library();
    } library_;
    SDL_Window* window_;
    void* context_ = nullptr;
    std::unique_ptr<picture::Passes> passes_;
    Reporter reporter_;
    bool isOpen_ = true, isMinimised_ = false;
};

} // namespace window
