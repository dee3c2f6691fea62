#pragma once

#include "engine/base/Event.h"
#include "engine/input/Actions.h"
#include "engine/input/Fingers.h"
#include "engine/input/Keys.h"
#include "engine/input/Typing.h"

#include <optional>
#include <utility>

class World;
struct Clock;

namespace input {

/// What the player does, as it stands in this frame. Knows no device: the window reports what happens, and so
/// does a test or a scripted player. Places are pixels from the bottom left of the window.
class Input : public Referable {
public:
    Input(World& world, Actions actions);
    ~Input() override;
    static Input& Current(); ///< throws when there is none

    std::span<const Touch> Touches() const { return fingers_.Touches(); }

    /// Mouse buttons and wheel act only while the mouse is held, keys only while no text is written. Both
    /// throw std::invalid_argument for an action that the file does not know.
    bool IsPressed(std::string_view action) const; ///< went down in this frame
    bool IsHeld(std::string_view action) const;    ///< is down
    const Actions& GetActions() const { return actions_; }

    /// A held mouse has no pointer and no touch; its motion turns the view. It is free while the window has
    /// no focus, and held again afterwards. Let go, its pointer comes back to where it was, or where
    /// `MovePointer` puts it in the same frame. What its other buttons and its wheel did just before it is
    /// held counts when it is, if it was the last press: a hand is faster than a window that leaves.
    void HoldMouse(bool hold);
    bool HoldsMouse() const { return wantsMouse_ && hasFocus_; }
    bool HasFocus() const { return hasFocus_; }      ///< the player is here, and not in another window
    glm::vec2 Motion() const { return motion_.now; } ///< of the held mouse since the last frame, y up
    glm::vec2 Pointer() const { return pointer_; }   ///< of the free mouse
    float Wheel() const { return wheel_.now; } ///< notches since the last frame, above 0 away from the player

    /// Calls the system's input method, which shows its words beside the caret.
    void BeginText(glm::vec2 caret) { caret_ = caret; }
    void EndText() { caret_.reset(); }
    const std::optional<glm::vec2>& Caret() const { return caret_; } ///< while text is written
    std::span<const Typing> Typed() const { return typed_.now; }     ///< in this frame

    // What happens. It counts from the next frame on.
    void Press(std::string_view key); ///< `MouseLeft` puts finger 0 down while the mouse is free
    void Release(std::string_view key);
    void PutFinger(int finger, glm::vec2 place) { fingers_.Put(finger, place); }
    void MoveFinger(int finger, glm::vec2 place) { fingers_.Move(finger, place); }
    void LiftFinger(int finger) { fingers_.Lift(finger); }
    void MovePointer(glm::vec2 place);
    void MoveMouse(glm::vec2 way); ///< while it is held
    void TurnWheel(float notches);
    void Type(Typing typing);
    void SetFocus(bool hasFocus);

private:
    template <class T> struct Gathered {
        T next{}, now{};
        void BeginFrame() { now = std::exchange(next, T{}); }
    };
    bool Any(std::string_view action, bool Keys::State::*member) const;
    void BeginFrame();
    void ForgetMouse();

    const Clock& clock_;
    Actions actions_;
    Keys keys_;
    Fingers fingers_;
    bool wantsMouse_ = false, hasFocus_ = true;
    std::string early_; ///< the last press, on a free mouse, where it clicks nothing
    double earlyAt_ = -1;
    glm::vec2 pointer_{0};
    Gathered<glm::vec2> motion_;
    Gathered<float> wheel_;
    float notches_ = 0; ///< turned, and not yet a key
    Gathered<std::vector<Typing>> typed_;
    std::optional<glm::vec2> caret_;
};

} // namespace input
