#pragma once

#include <functional>
#include <vector>

struct Clock;

/// Calls that come later. They belong to nobody: each runs although its starter is gone, and none can be
/// taken back, so capture Refs and ask them. None runs in the frame in which it was asked for, except with
/// zero or less (or "not a number"): then it runs before the order returns.
class Delays {
public:
    using Call = std::function<void()>;

    explicit Delays(const Clock& clock) : clock_(clock) {}

    void AfterFrames(float frames, Call call); ///< a part of a frame counts as a whole one
    void AfterSeconds(double gameSeconds, Call call);
    void AfterRealSeconds(double seconds, Call call);
    void AtFrameEnd(Call call); ///< when this frame's picture is drawn, or would be

    void Run(bool frameEnd, const std::function<void(const Call&)>& guard);

private:
    enum class By { Frame, GameTime, RealTime, FrameEnd };
    struct Waiting {
        By by;
        double due;
        Call call;
    };
    void Add(By by, double now, double delay, Call call);
    bool IsDue(const Waiting& waiting, bool frameEnd) const;

    const Clock& clock_;
    std::vector<Waiting> waiting_; ///< in the order in which they were asked for
};
