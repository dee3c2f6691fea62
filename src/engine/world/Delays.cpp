#include "engine/world/Delays.h"

#include "engine/world/Clock.h"

#include <algorithm>
#include <cmath>

void Delays::AfterFrames(float frames, Call call) {
    Add(By::Frame, static_cast<double>(clock_.frame), std::ceil(static_cast<double>(frames)),
        std::move(call));
}

void Delays::AfterSeconds(double gameSeconds, Call call) {
    Add(By::GameTime, clock_.now, gameSeconds, std::move(call));
}

void Delays::AfterRealSeconds(double seconds, Call call) {
    Add(By::RealTime, clock_.realNow, seconds, std::move(call));
}

void Delays::AtFrameEnd(Call call) { waiting_.push_back({By::FrameEnd, 0, std::move(call)}); }

void Delays::Add(By by, double now, double delay, Call call) {
    if (delay > 0)
        waiting_.push_back({by, now + delay, std::move(call)});
    else
        call();
}

bool Delays::IsDue(const Waiting& waiting, bool frameEnd) const {
    switch (waiting.by) {
    case By::Frame: return !frameEnd && waiting.due <= static_cast<double>(clock_.frame);
    case By::GameTime: return !frameEnd && waiting.due <= clock_.now;
    case By::RealTime: return !frameEnd && waiting.due <= clock_.realNow;
    case By::FrameEnd: return frameEnd;
    }
    return false;
}

void Delays::Run(bool frameEnd, const std::function<void(const Call&)>& guard) {
    std::vector<Call> due;
    std::erase_if(waiting_, [&](Waiting& waiting) {
        const bool isDue = IsDue(waiting, frameEnd);
        if (isDue)
            due.push_back(std::move(waiting.call));
        return isDue;
    });
    for (const Call& call : due)
        guard(call);
}
