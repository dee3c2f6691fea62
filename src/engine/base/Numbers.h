#pragma once

#include <charconv>
#include <cmath>
#include <optional>
#include <string_view>

/// Reads a decimal number, whatever the language of the machine. White space around it and a sign are
/// allowed; anything else, and a number that does not fit, gives nothing. "inf" and "nan" are no numbers.
template <class Number> std::optional<Number> ReadNumber(std::string_view text) {
    constexpr std::string_view blanks = " \t\n\v\f\r";
    text.remove_prefix(std::min(text.find_first_not_of(blanks), text.size()));
    text = text.substr(0, text.find_last_not_of(blanks) + 1);
    if (text.starts_with('+') && !text.starts_with("+-"))
        text.remove_prefix(1);
    Number number{};
    const auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), number);
    if (error != std::errc() || end != text.data() + text.size())
        return std::nullopt;
    if constexpr (std::is_floating_point_v<Number>)
        return std::isfinite(number) ? std::optional(number) : std::nullopt;
    return number;
}
