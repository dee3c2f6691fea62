/*
 * Reports a drag from press to release, and the wheel; a drag goes on over windows, too, as they
 * are looked for only while mousePressStatus_ is false.
 */
#include "gameplay/shooting/cameras/MouseTouchController.h"

#include "engine/input/Input.h"
#include "engine/ui/Root.h"

namespace {

constexpr int MouseFinger = 0;

bool IsOverWindow(glm::vec2 pointer) {
    if (!ui::Root::Exists())
        return false;
    const ui::Root& stage = ui::Root::Current();
    return &stage.At(stage.FromScreen({pointer.x, static_cast<float>(stage.Pixels().y) - pointer.y})) !=
           &stage;
}

} // namespace

void MouseTouchController::OnFrame() {
    const input::Input& input = input::Input::Current();
    if (!mousePressStatus_ && IsOverWindow(input.Pointer()))
        return;
    const auto touch = std::ranges::find(input.Touches(), MouseFinger, &input::Touch::finger);
    const input::Phase phase = touch == input.Touches().end() ? input::Phase::Cancelled : touch->phase;
    if (phase == input::Phase::Began) {
        mousePressStatus_ = true;
        TellBegin();
    } else if (mousePressStatus_ && (phase == input::Phase::Ended || phase == input::Phase::Cancelled)) {
        mousePressStatus_ = false;
        TellEnd();
    }
    // Still pressed means that the touch was found: a missing one counts as Cancelled and has just
    // ended the drag, so `touch` is not the end of the list here.
    if (mousePressStatus_)
        TellMove(touch->way);
    TellScale(input.Wheel());
}
