/*
 * Drives TimeMgr with a simulated clock and with host replies, and reads back the time it tells.
 * The fixture sets local time to 22:15 on 15 May 2026 and counts GotServerTime notifications in
 * settings. TimeMgr is made at the first clock() call and starts from local time, so tests choose
 * when that happens. The later tests cover the date comparisons, the week rule and the time left
 * in the day.
 */
#include "core/TimeMgr.h"
#include "core/HouseNews.h"
#include "engine/base/DateText.h"
#include "engine/files/Preferences.h"
#include "host/HostService.h"

#include <gtest/gtest.h>

namespace {

// Throws on a text that is no date, so a mistyped case fails loudly.
Date At(std::string_view text) { return ReadDate(text).value(); }

class TimeMgrTest : public testing::Test, public Referable {
protected:
    TimeMgrTest() {
        world.clock.date = At("2026-05-15 22:15:00");
        EngineNotifications::GotServerTime.Add({static_cast<TimeMgrTest*>(this), &TimeMgrTest::Hear});
    }

    void Hear() { ++settings; }

    /// With the clock and the host's reply, as text.
    std::string NowAfter(std::string_view reply) {
        HostService::DeliverPackageList(reply);
        return WriteDate(clock().NowTime());
    }
    TimeMgr& clock() { return *TimeMgr::Instance(); }

    World world;
    Preferences preferences;
    int settings = 0;
};

TEST_F(TimeMgrTest, FollowsTheServerAcrossADayWhateverTheTimeScale) {
    EXPECT_EQ(clock().NowTime(), world.clock.date);
    // With the scale at 0 game time stands still, but the second that is run must still count.
    TimeMgr::SetTimeScale(0);
    world.Run(1);
    EXPECT_EQ(settings, 0);
    EXPECT_EQ(WriteDate(clock().NowTime()), "2026-05-15 22:15:01");

    EXPECT_EQ(NowAfter(R"({"datetimes": "2027-01-31 23:59:59"})"), "2027-01-31 23:59:59");
    const Date evening = clock().NowTime();
    world.Run(2);
    EXPECT_EQ(WriteDate(clock().NowTime()), "2027-02-01 00:00:01");
    EXPECT_TRUE(TimeMgr::ContrastTwoDateTime(clock().NowTime(), evening));
    EXPECT_EQ(settings, 1);
}

TEST_F(TimeMgrTest, ATextThatIsNoDateNeverStopsTheClock) {
    // Makes the TimeMgr first, so that it is there for the step and the replies.
    clock();
    world.Step(0.02);
    const LogWatch log;
    EXPECT_EQ(NowAfter(R"({"datetimes": "tomorrow"})"), "2026-05-15 22:15:00")
        << "local time, as it was never set";
    EXPECT_EQ(settings, 1);
    // A T between date and time is taken as well as a space.
    EXPECT_EQ(NowAfter(R"({"datetimes": "2027-01-31T10:00:00"})"), "2027-01-31 10:00:00");
    // 30 February is refused, so the time set by the reply before stays and nobody is notified. Of
    // the three replies so far two were faulty, hence two errors but two notifications: the first
    // fault still settled on local time.
    EXPECT_EQ(NowAfter(R"({"datetimes": "2027-02-30 10:00:00"})"), "2027-01-31 10:00:00") << "keeps its time";
    EXPECT_EQ(settings, 2);
    EXPECT_EQ(log.Errors().size(), 2u);
    EXPECT_EQ(NowAfter("{}"), "2026-05-15 22:15:00") << "no date: local time";
    EXPECT_EQ(settings, 3);
}

TEST_F(TimeMgrTest, TakesLocalTimeWithoutANetwork) {
    HostService::Start().haveInternet = false;
    clock();
    world.Step(0.02);
    EXPECT_EQ(settings, 1);
    // A second step must not notify again, and a reply that comes after local time was settled
    // changes nothing.
    world.Step(0.02);
    EXPECT_EQ(NowAfter(R"({"datetimes": "2027-01-31 23:59:59"})"), "2026-05-15 22:15:00");
    EXPECT_EQ(settings, 1);
}

TEST_F(TimeMgrTest, TellsANewDayAndComparesEachPartOfADateAlone) {
    struct Case {
        const char *now, *stored;
        bool isNewDay, noPartIsSmaller;
    };
    for (const Case& each : {Case{"2026-05-10 00:00:01", "2026-05-10 23:59:59", false, true},
                             Case{"2026-05-01 00:00:00", "2026-04-30 23:59:59", true, false},
                             Case{"2026-05-31 22:00:00", "2026-06-01 05:00:00", true, false}, // a flight west
                             Case{"2026-05-10", "2026-06-05", true, false},
                             Case{"2026-05-10", "2026-06-20", true, true}}) { // the clock was ahead
        // A day is new whenever the calendar date differs, even if the stored one lies later; the
        // hours do not matter.
        EXPECT_EQ(TimeMgr::ContrastTwoDateTime(At(each.now), At(each.stored)), each.isNewDay) << each.now;
        // Asks whether no part of the stored date is smaller than the same part of now. Stored 5
        // June against 10 May gives false, since 5 < 10 although June is later; stored 20 June
        // gives true, as both month and day are larger.
        EXPECT_EQ(TimeMgr::CheckTwoTime(At(each.stored), At(each.now)), each.noPartIsSmaller) << each.now;
    }
}

TEST_F(TimeMgrTest, AWeekGoesFromMondayAtThatTimeToSunday) {
    struct Case {
        const char *base, *target;
        bool isSame;
    };
    // 15 May 2024 is a Wednesday, so its week opens on Monday the 13th at 12:00, the base's own
    // time of day, and closes just before 12:00 on the 20th. Sunday the 19th still belongs to the
    // week begun on the 13th.
    for (const Case& each : {Case{"2024-05-15 12:00:00", "2024-05-13 12:00:00", true},
                             Case{"2024-05-15 12:00:00", "2024-05-13 11:59:59", false},
                             Case{"2024-05-15 12:00:00", "2024-05-20 11:59:59", true},
                             Case{"2024-05-15 12:00:00", "2024-05-20 12:00:00", false},
                             Case{"2024-05-01 12:00:00", "2024-04-29 12:00:00", false},
                             Case{"2024-05-19 12:00:00", "2024-05-13 12:00:00", true}})
        EXPECT_EQ(TimeMgr::InSameWeek(At(each.base), At(each.target)), each.isSame) << each.target;
}

TEST_F(TimeMgrTest, TellsWhatIsLeftOfTheDay) {
    const auto [hours, minutes] = clock().GetNowLastTimeMinute();
    EXPECT_EQ(std::pair(hours, minutes), std::pair(1, 45));
    world.clock.date = At("2026-05-16 00:00:00");
    // Ends the old TimeMgr so that the next clock() makes one that starts from the new date.
    clock().DestroyNow();
    const auto [days, dayHours] = clock().GetNowLastTime();
    EXPECT_EQ(std::pair(days, dayHours), std::pair(1, 0));
}

} // namespace
