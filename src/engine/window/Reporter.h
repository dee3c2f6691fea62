#pragma once

#include <glm/vec2.hpp>

#include <array>
#include <cstdint>
#include <optional>

union SDL_Event;
struct SDL_KeyboardEvent;
struct SDL_TouchFingerEvent;

namespace input {
class Input;
}

namespace window {

/// Tells the game's input in its own words what the system reports.
class Reporter {
public:
    /// Takes the mouse and opens the system's input method, or the reverse, as `input` wants it. `size` is
    /// that of the window in the system's measure, `pixels` what it has to draw into.
    void Serve(input::Input& input, glm::vec2 size, glm::vec2 pixels);
    void Report(const SDL_Event& event, input::Input& input);

private:
    void ReportKey(const SDL_KeyboardEvent& key, input::Input& input) const;
    void ReportFinger(const SDL_TouchFingerEvent& touch, input::Input& input);
    void ServeText(const std::optional<glm::vec2>& caret);
    glm::vec2 Place(int x, int y) const;        ///< of the system, in pixels from the bottom left
    glm::ivec2 InWindow(glm::vec2 pixel) const; ///< the other way round

    glm::vec2 size_{1}, pixels_{1};
    bool holdsMouse_ = false;
    bool mouseSettles_ = false; ///< its motion comes from the change, not from the player
    std::optional<glm::vec2> caret_;
    std::array<std::optional<std::int64_t>, 4> fingers_; ///< by the system's numbers
};

} // namespace window
