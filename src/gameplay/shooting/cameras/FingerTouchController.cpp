/*
 * Turns touches and mouse motion into the begin, move and end of a drag. Each frame handles the
 * mouse first, then looks for a new finger while none is held, and follows a held one at once, so
 * that its Began is still seen. Mouse and finger keep separate states.
 */
#include "gameplay/shooting/cameras/FingerTouchController.h"

#include "engine/input/Input.h"
#include "engine/ui/Root.h"
#include "engine/world/World.h"

namespace {

/// Where no window element lies under the finger.
bool IsOnScene(int finger) {
    if (!ui::Root::Exists())
        return true;
    const ui::Root& stage = ui::Root::Current();
    // A slot that has the root itself as its target means that no element was met; a finger
    // without a slot does not count as on the scene.
    return std::ranges::any_of(stage.Slots(), [&](const ui::Root::Slot& slot) {
        return slot.finger == finger && slot.target.Get() == &stage;
    });
}

const input::Touch* Find(const input::Input& input, int finger) {
    const auto found = std::ranges::find(input.Touches(), finger, &input::Touch::finger);
    return found == input.Touches().end() ? nullptr : &*found;
}

} // namespace

void FingerTouchController::OnFrame() {
    const input::Input& input = input::Input::Current();
    FollowMouse(input.Motion());
    if (!finger_)
        FindTouch(input);
    if (finger_)
        FollowTouch(Find(input, *finger_));
}

void FingerTouchController::FollowMouse(glm::vec2 way) {
    if (way != glm::vec2(0)) {
        if (!std::exchange(mouseMoves_, true))
            TellBegin();
        rested_ = 0;
        TellMove(way / rate);
    } else if (mouseMoves_) {
        // Frames without motion add up: with 0.03 seconds each, the fourth makes 0.12, no longer
        // below 0.1, and the drag ends.
        rested_ += GetWorld().clock.realDelta;
        mouseMoves_ = rested_ < mouseRest;
        if (!mouseMoves_)
            TellEnd();
    }
}

/// Only the first finger that comes down in a frame can begin a drag.
void FingerTouchController::FindTouch(const input::Input& input) {
    const auto began = std::ranges::find(input.Touches(), input::Phase::Began, &input::Touch::phase);
    if (began != input.Touches().end() && IsOnScene(began->finger))
        finger_ = began->finger;
}

void FingerTouchController::FollowTouch(const input::Touch* touch) {
    using enum input::Phase;
    // A finger that is missing from the list counts as cancelled, or finger_ would stay taken and
    // no other could begin.
    const input::Phase phase = touch ? touch->phase : Cancelled;
    if (phase == Began) {
        TellBegin();
    } else if (phase == Moved) {
        TellMove(touch->way / rate);
    } else if (phase == Ended || phase == Cancelled) {
        finger_.reset();
        TellEnd();
    }
}
