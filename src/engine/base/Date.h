#pragma once

#include <compare>
#include <cstdint>

/// A moment of the calendar, counted in steps of 100 ns since the beginning of the year 1, in no time zone of
/// its own. The default, the first moment of the year 1, stands for "never".
struct Date {
    static constexpr std::int64_t PerSecond = 10'000'000;
    static constexpr std::int64_t PerDay = PerSecond * 86'400;

    std::int64_t ticks = 0;

    struct Parts {
        int year = 1, month = 1, day = 1, hour = 0, minute = 0, second = 0;
        std::int32_t fraction = 0; ///< steps of 100 ns
    };

    /// Parts outside their usual range carry over: day 32 of January is the first of February.
    static Date From(const Parts& parts);
    static Date LocalNow(); ///< the wall clock of this machine in its time zone
    Parts Split() const;

    Date AddSeconds(double seconds) const;
    Date AddDays(int days) const { return {ticks + days * PerDay}; }
    Date Midnight() const { return {ticks - ticks % PerDay}; }
    int DayOfWeek() const { return static_cast<int>((ticks / PerDay + 1) % 7); } ///< 0 is Sunday
    double SecondsSince(Date earlier) const;

    auto operator<=>(const Date&) const = default;
};
