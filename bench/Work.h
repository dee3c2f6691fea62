#pragma once

#include <ctime>

/// Milliseconds for which the processors have worked on it: other programs do not count.
template <class Act> double Work(const Act& act, clockid_t clock = CLOCK_PROCESS_CPUTIME_ID) {
    const auto now = [clock] {
        timespec time{};
        clock_gettime(clock, &time);
        return static_cast<double>(time.tv_sec) * 1e3 + static_cast<double>(time.tv_nsec) * 1e-6;
    };
    const double begin = now();
    act();
    return now() - begin;
}
