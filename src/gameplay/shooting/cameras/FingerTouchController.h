#pragma once

#include "gameplay/shooting/cameras/TouchController.h"

#include <optional>

namespace input {
class Input;
}

/// One finger that came down on the bare scene, not on a button; or the motion of the held mouse, which is a
/// drag without a press: it begins with the motion after a rest and ends with the next rest.
class FingerTouchController : public TouchController {
public:
    static constexpr float rate = 20;        ///< pixels for one unit of a drag
    static constexpr float mouseRest = 0.1f; ///< seconds without motion that end the mouse's drag

    void OnFrame() override;

private:
    void FollowMouse(glm::vec2 way);
    void FindTouch(const input::Input& input);
    void FollowTouch(const input::Touch* touch);

    std::optional<int> finger_; ///< that is followed
    bool mouseMoves_ = false;
    float rested_ = 0; ///< seconds of real time
};
