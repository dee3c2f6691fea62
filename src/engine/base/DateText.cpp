#include "engine/base/DateText.h"

#include <array>
#include <cstdio>
#include <ctime>

namespace {

constexpr std::int64_t secondsBefore1970 = 62'135'596'800;

/// Takes ".25" off the front; steps of 100 ns, or nothing when there is a point without digits.
std::optional<std::int32_t> TakeFraction(std::string_view& rest) {
    if (!rest.starts_with('.'))
        return 0;
    rest.remove_prefix(1);
    std::string digits(rest.substr(0, rest.find_first_not_of("0123456789")));
    rest.remove_prefix(digits.size());
    if (digits.empty())
        return std::nullopt;
    digits.resize(7, '0');
    return std::stoi(digits);
}

/// "Z" or "+01:00", in seconds.
std::optional<int> ReadZone(const std::string& text) {
    int hours = 0, minutes = 0, length = 0;
    if (text == "Z")
        return 0;
    if (text.size() != 6 || std::sscanf(text.c_str() + 1, "%2d:%2d%n", &hours, &minutes, &length) != 2 ||
        length != 5 || (text[0] != '+' && text[0] != '-'))
        return std::nullopt;
    return (hours * 60 + minutes) * (text[0] == '+' ? 60 : -60);
}

} // namespace

std::string WriteDate(Date date) {
    const Date::Parts parts = date.Split();
    std::array<char, 80> text{};
    std::snprintf(text.data(), text.size(), "%04d-%02d-%02d %02d:%02d:%02d", parts.year, parts.month,
                  parts.day, parts.hour, parts.minute, parts.second);
    return text.data();
}

std::string WriteDay(Date date) { return WriteDate(date).substr(0, 10); }

std::optional<Date> ReadDate(std::string_view text) {
    constexpr std::string_view blanks = " \t\n\v\f\r";
    text.remove_prefix(std::min(text.find_first_not_of(blanks), text.size()));
    std::string whole(text.substr(0, text.find_last_not_of(blanks) + 1));
    if (whole.size() == 10)
        whole += " 00:00:00";
    if (whole.size() < 19)
        return std::nullopt;
    if (whole[10] == 'T')
        whole[10] = ' ';

    Date::Parts parts;
    std::string_view rest = std::string_view(whole).substr(19);
    const std::optional<std::int32_t> fraction = TakeFraction(rest);
    if (std::sscanf(whole.c_str(), "%4d-%2d-%2d %2d:%2d:%2d", &parts.year, &parts.month, &parts.day,
                    &parts.hour, &parts.minute, &parts.second) != 6 ||
        parts.year < 1 || !fraction)
        return std::nullopt;
    parts.fraction = *fraction;
    const Date date = Date::From(parts);
    if (WriteDate(date) != whole.substr(0, 19)) // a sign or blank among the digits, or the 30th of February
        return std::nullopt;
    if (rest.empty())
        return date;
    const std::optional<int> zone = ReadZone(std::string(rest));
    if (!zone)
        return std::nullopt;
    Date local = LocalDate(date.ticks / Date::PerSecond - *zone - secondsBefore1970);
    local.ticks += parts.fraction;
    return std::max(local, Date{}); // west of the zone, "never" would lie before the year 1
}

Date LocalDate(std::int64_t unixSeconds) {
    const std::time_t moment = unixSeconds;
    std::tm local{};
    localtime_r(&moment, &local);
    return {(secondsBefore1970 + unixSeconds + local.tm_gmtoff) * Date::PerSecond};
}
