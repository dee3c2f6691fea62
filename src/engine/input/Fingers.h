#pragma once

#include "engine/input/Touch.h"

#include <span>
#include <vector>

namespace input {

/// Turns what fingers do into one touch a finger and frame. Nothing gets lost between two frames: a tap
/// begins in one frame and ends in the next.
class Fingers {
public:
    std::span<const Touch> Touches() const { return touches_; } ///< in the order in which they came down

    void Put(int finger, glm::vec2 place);
    void Move(int finger, glm::vec2 place);
    void Lift(int finger);
    void Cancel(int finger);
    void CancelAll();
    void BeginFrame();

private:
    bool Apply(const Touch& change);

    std::vector<Touch> touches_;
    std::vector<Touch> changes_; ///< wait for their frame, `way` unused
};

} // namespace input
