/*
 * Reads dates in three forms and writes them back as local time, under time zones set for the
 * test. TimeZone changes the environment of the whole process, so it must live as long as the
 * conversions that depend on it.
 */
#include "engine/base/DateText.h"

#include <gtest/gtest.h>

#include <cstdlib>
#include <ctime>

namespace {

/// This machine's time zone during one test.
struct TimeZone {
    // POSIX counts the hours west of Greenwich, so "XYZ-2" lies two hours ahead and "XYZ5" five
    // behind. The C library takes up the new zone with tzset.
    explicit TimeZone(const char* name) {
        setenv("TZ", name, 1);
        tzset();
    }
    ~TimeZone() {
        unsetenv("TZ");
        tzset();
    }
};

TEST(DateText, ReadsThreeForms) {
    const TimeZone twoHoursAhead("XYZ-2");
    struct Case {
        const char *text, *date;
    };
    // With an offset, the text is first brought to UTC: 08:30:05 at -03:30 is 12:00:05, and two
    // hours ahead 14:00:05. Without one it is already local.
    for (const Case& each :
         {Case{"2026-12-26 08:30:05", "2026-12-26 08:30:05"}, Case{" 2026-12-26 ", "2026-12-26 00:00:00"},
          Case{"2026-12-26T08:30:05.5", "2026-12-26 08:30:05"},
          Case{"2026-12-26T23:30:05Z", "2026-12-27 01:30:05"},
          Case{"2026-12-26T08:30:05.1234567-03:30", "2026-12-26 14:00:05"},
          Case{"0001-01-01 00:00:00", "0001-01-01 00:00:00"}})
        EXPECT_EQ(WriteDate(ReadDate(each.text).value()), each.date) << each.text;
    EXPECT_EQ(ReadDate("2026-12-26T00:00:00.25Z")->ticks % Date::PerSecond, Date::PerSecond / 4);
    for (const char* text :
         {"", "null", "2026-02-30", "2026-13-01", "2026-12-26 24:00:00", "26.12.2026", "2026-12-26x",
          "2026-12-26 08:30:05.", "2026-12-26 08:30:05+1", "0000-01-01", "2026-+2-03", "2026- 2-03"})
        EXPECT_FALSE(ReadDate(text)) << text;
    EXPECT_EQ(WriteDate(LocalDate(0)), "1970-01-01 02:00:00");

    const TimeZone fiveHoursBehind("XYZ5");
    // Five hours earlier would lie before the first year, so this moment stays the empty date
    // instead of being shifted.
    EXPECT_EQ(ReadDate("0001-01-01T00:00:00Z"), Date{}) << "never is never everywhere";
}

} // namespace
