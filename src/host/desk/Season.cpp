/*
 * Divides local time into numbered stretches of equal length from one fixed Monday, and converts
 * local dates to Unix seconds.
 */
#include "host/desk/Season.h"

#include "engine/base/DateText.h"

#include <algorithm>

namespace desk {
namespace {

constexpr std::int64_t SeasonTicks = Season::Days * Date::PerDay;
Date FirstMonday() { return Date::From({2024, 1, 1}); }

} // namespace

Season Season::At(Date date) {
    // Earlier dates count as season 1; 29 January 2024 opens season 2.
    return {1 + static_cast<int>(std::max<std::int64_t>(date.ticks - FirstMonday().ticks, 0) / SeasonTicks)};
}

// The end is the next season's first moment, no longer part of this one.
Date Season::End() const { return {FirstMonday().ticks + number * SeasonTicks}; }

double Season::Progress(Date date) const {
    // After 7 of 28 days, 21 are left: 1 - 21/28 = 0.25.
    return std::clamp(1 - static_cast<double>(End().ticks - date.ticks) / SeasonTicks, 0.0, 1.0);
}

/// The second round is for the hours around a change to or from summer time.
std::int64_t UnixSeconds(Date local) {
    const std::int64_t wanted = local.ticks / Date::PerSecond;
    // The first guess takes local time for universal time. Two hours east of it, the first round
    // takes off 7200 seconds and the second finds nothing to correct.
    std::int64_t seconds = wanted - Date::From({1970, 1, 1}).ticks / Date::PerSecond;
    for (int round = 0; round < 2; ++round)
        seconds += wanted - LocalDate(seconds).ticks / Date::PerSecond;
    return seconds;
}

} // namespace desk
