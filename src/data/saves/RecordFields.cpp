/*
 * Lets a visitor handle a date as text such as "2024-02-03T04:05:06.0000000". VisitValue offers
 * the written date, and Read parses and checks what the visitor puts in its place.
 */
#include "data/saves/RecordFields.h"

namespace {

std::string Write(Date date) {
    const Date::Parts parts = date.Split();
    std::array<char, 64> text{};
    std::snprintf(text.data(), text.size(), "%04d-%02d-%02dT%02d:%02d:%02d.%07d", parts.year, parts.month,
                  parts.day, parts.hour, parts.minute, parts.second, parts.fraction);
    return text.data();
}

Date Read(const std::string& text) {
    Date::Parts parts;
    int end = 0;
    // "%n" does not count as a field, so six means that all the numbers were read, and `end` is
    // the place after the seconds.
    if (std::sscanf(text.c_str(), "%4d-%2d-%2dT%2d:%2d:%2d%n", &parts.year, &parts.month, &parts.day,
                    &parts.hour, &parts.minute, &parts.second, &end) != 6 ||
        parts.year < 1 || parts.year > 9999)
        throw std::invalid_argument("no date: " + text);
    if (text[static_cast<std::size_t>(end)] == '.') {
        std::string digits = text.substr(static_cast<std::size_t>(end) + 1, 7);
        // Digits count up to the first other character and are then filled to seven: ".25" gives
        // 2500000. Digits after the seventh are dropped.
        digits.resize(std::min(digits.find_first_not_of("0123456789"), digits.size()));
        digits.resize(7, '0');
        parts.fraction = std::stoi(digits);
    }
    const Date date = Date::From(parts);
    // Writing the date again also refuses a missing zero: "2024-2-03" can be scanned but does not
    // match "2024-02-03".
    if (!text.starts_with(Write(date).substr(0, 19))) // the 30th of February
        throw std::invalid_argument("no date: " + text);
    return date;
}

} // namespace

void VisitValue(FieldVisitor& visitor, Date& date) {
    const std::string before = Write(date);
    std::string text = before;
    visitor.Value(text);
    // A visitor that leaves the text alone leaves the date alone, with no parsing.
    if (text != before)
        date = Read(text);
}
