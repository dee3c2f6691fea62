#pragma once

#include "engine/ui/Focus.h"
#include "engine/ui/Presses.h"
#include "engine/ui/Tips.h"
#include "engine/ui/drawing/Screen.h"
#include "engine/ui/objects/Group.h"

#include <optional>

class World;

namespace input {
class Input;
struct Touch;
} // namespace input

namespace ui {

class Scroll;
class Slider;

/// The root of all windows: 1280 x 720 points, and more at the edges of wider or taller screens. Lives across
/// scenes. Windows stand on it, or on layers with an order (`SetOrder`). Takes the touches after `input` and
/// before the frame hooks, so make it after the input.
class Root : public Group {
public:
    Root(World& world, input::Input& input);
    ~Root() override;
    static Root& Current(); ///< throws when there is none
    static bool Exists();

    /// From now on draws into the window, above whoever drew before: call it when the renderer stands and the
    /// context of OpenGL is current. Without it the interface works unseen. Behind an opaque window the
    /// renderer then rests.
    void BeginDrawing();
    void PauseDrawing();                         ///< until the next BeginDrawing; the renderer rests, too
    int DrawCalls() const { return drawCalls_; } ///< of the last frame

    /// A finger and the topmost object under it now, which is the root where there is none. Five slots; an
    /// empty one has the finger -1.
    struct Slot {
        int finger = -1;
        Ref<Object> target;
    };
    const std::array<Slot, 5>& Slots() const { return slots_; }
    Object& At(glm::vec2 point) const;      ///< the topmost object there that takes touches, or this
    Button* UnderEnter() const;             ///< what Enter presses; null for nothing
    std::vector<Button*> Reachable() const; ///< that a finger could press now, the topmost first
    bool IsReachable(const Button& button) const;
    static glm::vec2 WayOf(const Scroll& list); ///< on which it moves: to the right, or down

    // --- What is new, and which presses are meant for it: see Presses
    /// Something new is here. When it `waits`, it takes no press of somebody who presses on and on.
    void Came(Object& what, bool waits = false);
    void Renew(const Object& button);   ///< it means something else now, such as the next price
    bool TakesPress(const Object& hit); ///< of a finger that comes down now
    /// A click while its handlers run, for who has to know how it came about.
    struct Clicking {
        Ref<Object> what;   ///< a button, if there is one
        glm::vec2 place{0}; ///< in points
        Presses::Rest rest; ///< of the hand, this press included
    };
    const std::optional<Clicking>& UnderWay() const { return clicking_; }
    /// Does what a click on it does, as a part of the one that may be under way.
    void ClickAgain(Object& what);
    Signal<Object&, glm::vec2> pressing; ///< a finger or a key presses this, at that point

    // --- For tests and tools
    void Resize(glm::ivec2 pixels);
    glm::ivec2 Pixels() const { return pixels_; }
    const Canvas& Collect();                        ///< everything that shows, as it stands now
    bool HidesWorld();                              ///< something opaque fills the screen
    void KnowAll() { presses_ = {}; }               ///< nothing is new any more
    void Tap(const Object& object);                 ///< as a finger does; hits what stands above it
    Button* Framed() const { return focus_.Get(); } ///< by the arrow keys; null: none

private:
    struct Finger {
        int number = 0;
        Ref<Object> held;             ///< what the touch began on
        std::vector<Ref<Object>> all; ///< that, and everything it stands in
        Ref<Scroll> scrolls;          ///< took the touch over
        bool isOnBar = false;         ///< of what it scrolls
        Ref<Slider> slides;
        glm::vec2 begin{0}, last{0}; ///< points
        double began = 0;            ///< real time of the world
    };
    void ReadInput();
    void ReadKeys();
    void ShowUnseen();
    void Press(Finger& finger, glm::vec2 place);
    void Move(Finger& finger, glm::vec2 place);
    void Lift(Finger& finger, bool clicks);
    void Hold(Finger& finger);
    void Click(Object& object, const Presses::One& press);
    void Reach(Object& object); ///< by a click
    void PressArrow(glm::vec2 way);
    void PressBy(Presses::By key, Button* button);
    void EndFrame();
    void DrawWindows();

    World& world_;
    input::Input& input_;
    glm::ivec2 pixels_{0};
    std::array<Slot, 5> slots_;
    std::array<std::unique_ptr<Finger>, 5> fingers_;
    std::vector<Ref<Scroll>> gliding_;
    glm::vec2 pointer_{0}; ///< of the last frame
    Focus focus_;
    Presses presses_;
    Ref<Button> unseen_; ///< shows that it takes no press yet
    Tips tips_;
    Canvas canvas_;
    std::unique_ptr<Screen> screen_;
    std::uint64_t collected_ = 0;
    std::optional<Clicking> clicking_;
    bool hidesWorld_ = false;
    int drawCalls_ = 0;
};

} // namespace ui
