#pragma once

#include <chrono>

namespace window {

/// Spaces the frames of the main loop.
class FrameTimer {
public:
    FrameTimer();

    /// Waits until the next frame is due and answers the real seconds since the last one, those included
    /// during which the machine slept.
    double Next(int framesPerSecond);
    bool HasSlept() const { return hasSlept_; } ///< the machine, before the last Next

private:
    std::chrono::steady_clock::time_point due_;
    double last_, asleep_;
    bool hasSlept_ = false;
};

} // namespace window
