#include "engine/window/FrameTimer.h"

#include <ctime>
#include <thread>
#include <utility>

namespace window {
namespace {

double Seconds(clockid_t clock) {
    timespec time{};
    clock_gettime(clock, &time);
    return static_cast<double>(time.tv_sec) + 1e-9 * static_cast<double>(time.tv_nsec);
}

/// The monotonic clock stands still while the machine sleeps.
double SecondsAsleep() { return Seconds(CLOCK_BOOTTIME) - Seconds(CLOCK_MONOTONIC); }

} // namespace

FrameTimer::FrameTimer()
    : due_(std::chrono::steady_clock::now()), last_(Seconds(CLOCK_BOOTTIME)), asleep_(SecondsAsleep()) {}

double FrameTimer::Next(int framesPerSecond) {
    using namespace std::chrono;
    std::this_thread::sleep_until(due_);
    due_ = std::max(due_, steady_clock::now() - milliseconds(1)) +
           nanoseconds(seconds(1)) / std::max(1, framesPerSecond);
    const double asleep = SecondsAsleep();
    hasSlept_ = asleep > asleep_ + 0.5;
    asleep_ = asleep;
    const double before = std::exchange(last_, Seconds(CLOCK_BOOTTIME));
    return last_ - before;
}

} // namespace window
