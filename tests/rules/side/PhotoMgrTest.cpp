/*
 * Follows the daily photo jobs over restarts and days: when the list changes, which passes count,
 * and what is taken from a stored record. Days pass through Restart with a span of time, and the
 * tests then compare the ids that PhotoMgr lists, in their order.
 */
#include "rules/side/PhotoMgr.h"

#include "core/HouseNews.h"
#include "support/GameTest.h"

#include <set>

namespace {

using namespace std::chrono_literals;

struct PhotoJobsTest : GameTest {
    static PhotoMgr& Jobs() { return *PhotoMgr::Instance(); }
    static std::vector<std::string> List() {
        std::vector<std::string> ids;
        for (const PhotoData& job : Jobs().GetPhotoDataList())
            ids.push_back(job.missionId);
        return ids;
    }
};

using Ids = std::vector<std::string>;
const Ids first{"Photo_01_01", "Photo_01_02", "Photo_01_03"},
    second{"Photo_01_04", "Photo_01_05", "Photo_01_06"};

TEST_F(PhotoJobsTest, TheFirstListStaysUntilAPictureWasTaken) {
    EXPECT_EQ(List(), first);
    // A day alone changes nothing: without a picture taken, the list and the day number stay.
    Restart(24h);
    EXPECT_EQ(List(), first);
    EXPECT_EQ(Jobs().Save().day, 1);

    Jobs().RegisterTouristComplete();
    Jobs().RegisterPass("Photo_01_02");
    Jobs().RegisterPass("Photo_01_05"); // of another day
    Restart(24h);
    EXPECT_EQ(List(), second);
    // The second id is on the new list, but its pass came a day early and was not kept.
    EXPECT_FALSE(Jobs().CheckPass("Photo_01_02") || Jobs().CheckPass("Photo_01_05"));
    EngineNotifications::RaiseGotServerTime(); // the same day
    EXPECT_EQ(Jobs().Save().day, 2);
}

TEST_F(PhotoJobsTest, LaterDaysDrawThreeDifferentJobs) {
    Jobs().RegisterTouristComplete();
    for (int day = 2; day <= 3; ++day)
        Restart(24h);
    const Ids drawn = List();
    EXPECT_EQ(std::set(drawn.begin(), drawn.end()).size(), 3u);
    // A restart on the same day shows the stored list and does not draw again.
    Restart();
    EXPECT_EQ(List(), drawn);
}

TEST_F(PhotoJobsTest, TakesFromARecordWhatMakesSense) {
    PhotoDatas record{4, true, false, 7, "2026-05-13", {}};
    Jobs().Load(&record);
    // The count of 4 is not taken over either: the record is refused as a whole.
    EXPECT_EQ(Jobs().PassTimes(), 0) << "without a list it is no record";
    EngineNotifications::RaiseGotServerTime();
    EXPECT_EQ(List(), first);

    // Of two entries with the same id the first stays, with its pass, and the list may be shorter
    // than three.
    record.lstPhotoData = {{"Photo_01_05", true}, {"Photo_01_05", false}, {"Photo_01_01", false}};
    Jobs().Load(&record);
    EXPECT_EQ(List(), (Ids{"Photo_01_05", "Photo_01_01"}));
    EXPECT_TRUE(Jobs().CheckPass("Photo_01_05"));
    EXPECT_EQ(Jobs().PassTimes(), 4);
}

} // namespace
