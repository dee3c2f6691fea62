#include "engine/base/Date.h"

#include <chrono>
#include <cmath>
#include <ctime>

using namespace std::chrono;

namespace {
constexpr sys_days yearOne = sys_days{year{1} / 1 / 1};
}

Date Date::From(const Parts& parts) {
    const year_month month = year{parts.year} / std::chrono::month{1} + months{parts.month - 1};
    const std::int64_t days = (sys_days{month / 1} - yearOne).count() + parts.day - 1;
    const std::int64_t seconds = ((days * 24 + parts.hour) * 60 + parts.minute) * 60 + parts.second;
    return {seconds * PerSecond + parts.fraction};
}

Date Date::LocalNow() {
    const auto now = system_clock::now();
    const std::time_t seconds = system_clock::to_time_t(floor<std::chrono::seconds>(now));
    std::tm local{};
    localtime_r(&seconds, &local);
    const auto fraction = (now - floor<std::chrono::seconds>(now)) / nanoseconds{100};
    return From({local.tm_year + 1900, local.tm_mon + 1, local.tm_mday, local.tm_hour, local.tm_min,
                 local.tm_sec, static_cast<std::int32_t>(fraction)});
}

Date::Parts Date::Split() const {
    const year_month_day date{yearOne + days{ticks / PerDay}};
    const std::int64_t rest = ticks % PerDay, seconds = rest / PerSecond;
    return {static_cast<int>(date.year()),
            static_cast<int>(static_cast<unsigned>(date.month())),
            static_cast<int>(static_cast<unsigned>(date.day())),
            static_cast<int>(seconds / 3600),
            static_cast<int>(seconds / 60 % 60),
            static_cast<int>(seconds % 60),
            static_cast<std::int32_t>(rest % PerSecond)};
}

Date Date::AddSeconds(double seconds) const { return {ticks + std::llround(seconds * PerSecond)}; }

double Date::SecondsSince(Date earlier) const {
    return static_cast<double>(ticks - earlier.ticks) / static_cast<double>(PerSecond);
}
