#include "engine/window/Reporter.h"

#include "engine/input/Input.h"

#include <SDL.h>

namespace window {
namespace {

/// "Left Shift" is `LeftShift`. Empty for a key that the game does not know.
std::string NameOf(SDL_Scancode code) {
    std::string name = SDL_GetScancodeName(code);
    std::erase(name, ' ');
    return input::IsKey(name) ? name : "";
}

const char* NameOfButton(Uint8 button) {
    switch (button) {
    case SDL_BUTTON_LEFT: return "MouseLeft";
    case SDL_BUTTON_MIDDLE: return "MouseMiddle";
    case SDL_BUTTON_RIGHT: return "MouseRight";
    default: return nullptr;
    }
}

bool Edits(std::string_view key) {
    static constexpr std::array<std::string_view, 9> names = {
        "Backspace", "Delete", "Left", "Right", "Home", "End", "Return", "KeypadEnter", "Escape"};
    return std::ranges::find(names, key) != names.end();
}

} // namespace

void Reporter::Serve(input::Input& input, glm::vec2 size, glm::vec2 pixels) {
    size_ = size;
    pixels_ = pixels;
    mouseSettles_ = holdsMouse_ != input.HoldsMouse();
    if (mouseSettles_) {
        holdsMouse_ = input.HoldsMouse();
        SDL_SetRelativeMouseMode(holdsMouse_ ? SDL_TRUE : SDL_FALSE); // offscreen there is none, and no harm
        if (!holdsMouse_ && input.HasFocus()) {
            const glm::ivec2 place = InWindow(input.Pointer());
            SDL_WarpMouseInWindow(nullptr, place.x, place.y);
        }
    }
    if (caret_ != input.Caret())
        ServeText(input.Caret());
}

void Reporter::ServeText(const std::optional<glm::vec2>& caret) {
    if (caret) {
        const glm::ivec2 place = InWindow(*caret);
        const SDL_Rect rectangle{place.x, place.y, 1, 1};
        SDL_SetTextInputRect(&rectangle);
    }
    if (caret && !caret_)
        SDL_StartTextInput();
    if (!caret)
        SDL_StopTextInput();
    caret_ = caret;
}

glm::ivec2 Reporter::InWindow(glm::vec2 pixel) const {
    return glm::vec2(pixel.x, pixels_.y - pixel.y) * size_ / pixels_;
}

glm::vec2 Reporter::Place(int x, int y) const {
    const glm::vec2 fromTop = glm::vec2(x, y) * pixels_ / size_;
    return {fromTop.x, pixels_.y - fromTop.y};
}

void Reporter::Report(const SDL_Event& event, input::Input& input) {
    switch (event.type) {
    case SDL_KEYDOWN:
    case SDL_KEYUP: ReportKey(event.key, input); break;
    case SDL_TEXTINPUT: input.Type({input::Typing::Kind::Text, event.text.text}); break;
    case SDL_TEXTEDITING: input.Type({input::Typing::Kind::Composing, event.edit.text}); break;
    case SDL_MOUSEMOTION:
        if (!holdsMouse_)
            input.MovePointer(Place(event.motion.x, event.motion.y));
        else if (!mouseSettles_)
            input.MoveMouse({event.motion.xrel, -event.motion.yrel});
        break;
    case SDL_MOUSEBUTTONDOWN:
    case SDL_MOUSEBUTTONUP:
        if (const char* name = NameOfButton(event.button.button)) {
            if (!holdsMouse_)
                input.MovePointer(Place(event.button.x, event.button.y));
            event.type == SDL_MOUSEBUTTONDOWN ? input.Press(name) : input.Release(name);
        }
        break;
    case SDL_MOUSEWHEEL: input.TurnWheel(event.wheel.preciseY); break;
    case SDL_FINGERDOWN:
    case SDL_FINGERMOTION:
    case SDL_FINGERUP: ReportFinger(event.tfinger, input); break;
    case SDL_WINDOWEVENT:
        if (event.window.event == SDL_WINDOWEVENT_FOCUS_GAINED)
            input.SetFocus(true);
        if (event.window.event == SDL_WINDOWEVENT_FOCUS_LOST)
            input.SetFocus(false);
        break;
    default: break;
    }
}

void Reporter::ReportKey(const SDL_KeyboardEvent& key, input::Input& input) const {
    const std::string name = NameOf(key.keysym.scancode);
    if (name.empty())
        return;
    if (key.type == SDL_KEYUP) {
        input.Release(name);
        return;
    }
    if (Edits(name))
        input.Type({input::Typing::Kind::Key, name});
    const SDL_Keycode sign = key.keysym.sym; // beyond ASCII the layout has no Latin letters
    if ((sign == SDLK_a || (sign > 127 && name == "A")) && (key.keysym.mod & KMOD_CTRL))
        input.Type({input::Typing::Kind::Key, "All"});
    if (!key.repeat)
        input.Press(name);
}

void Reporter::ReportFinger(const SDL_TouchFingerEvent& touch, input::Input& input) {
    auto known = std::ranges::find(fingers_, std::optional<std::int64_t>(touch.fingerId));
    if (touch.type == SDL_FINGERDOWN && known == fingers_.end())
        known = std::ranges::find(fingers_, std::optional<std::int64_t>());
    if (known == fingers_.end())
        return; // the fifth one
    const int finger = 1 + static_cast<int>(known - fingers_.begin());
    const glm::vec2 place = glm::vec2(touch.x, 1 - touch.y) * pixels_;
    if (touch.type == SDL_FINGERDOWN) {
        *known = touch.fingerId;
        input.PutFinger(finger, place);
    } else if (touch.type == SDL_FINGERMOTION) {
        input.MoveFinger(finger, place);
    } else {
        known->reset();
        input.LiftFinger(finger);
    }
}

} // namespace window
