#pragma once

#include "engine/base/Date.h"

#include <string>
#include <string_view>

/// How long until then, in a text whose "{0}" to "{3}" are days, hours, minutes and seconds. Nothing is left
/// of what is past.
std::string SayTimeLeft(std::string_view textId, Date end);

/// "3 min", "2 h 15 min"
std::string SayMinutes(int minutes);

/// "07", for the fields of a clock.
inline std::string TwoDigits(int number) { return (number < 10 ? "0" : "") + std::to_string(number); }

/// "02:54:07"
inline std::string HoursToSeconds(int seconds) {
    return TwoDigits(seconds / 3600) + ":" + TwoDigits(seconds / 60 % 60) + ":" + TwoDigits(seconds % 60);
}
