/*
 * Lets a visitor handle a date as text, for writing and reading alike.
 */
#include "data/records/RecordFields.h"

#include "engine/base/DateText.h"

namespace {

// The fraction is padded to seven digits, so 42 becomes ".0000042".
std::string Write(Date date) {
    const Date::Parts parts = date.Split();
    std::array<char, 64> text{};
    std::snprintf(text.data(), text.size(), "%04d-%02d-%02dT%02d:%02d:%02d.%07d", parts.year, parts.month,
                  parts.day, parts.hour, parts.minute, parts.second, parts.fraction);
    return text.data();
}

} // namespace

void VisitValue(FieldVisitor& visitor, Date& date) {
    const std::string before = Write(date);
    std::string text = before;
    visitor.Value(text);
    // A visitor that only writes, or a reader that finds null, leaves the text alone, so nothing
    // is parsed.
    if (text == before)
        return;
    const std::optional<Date> read = ReadDate(text);
    if (!read)
        throw std::invalid_argument("no date: " + text);
    // Assigned only after the text was understood; a bad one throws and leaves the old date.
    date = *read;
}
