/*
 * Checks that callbacks get the right replies from the host, and that a board reply is read with
 * its broken parts left out. The HostBoardsTest cases run twice, once for each way to the host,
 * chosen by the bool parameter. Each case starts several requests, lets Run deliver the replies
 * and compares the order in which the callbacks wrote into one text.
 */
#include "host/HostService.h"
#include "rules/leaderboards/rankmodule/CommonPVPRank.h"
#include "rules/leaderboards/rankmodule/CommonRank.h"
#include "rules/leaderboards/rankmodule/UCommonPVP_AND.h"
#include "rules/leaderboards/rankmodule/UCommonPVP_Editor.h"
#include "rules/leaderboards/rankmodule/arena/ArenaAPI.h"
#include "support/GameTest.h"

namespace {

/// By both ways to the host.
class HostBoardsTest : public GameTest, public testing::WithParamInterface<bool> {
protected:
    // For true the Editor versions are put in before the test body sends anything. Both pointers
    // are static, so the destructor empties them again for the next test.
    HostBoardsTest() {
        if (GetParam()) {
            URankModuleHelper::mCommonPVP = std::make_unique<UCommonPVP_Editor>();
            Arena::ArenaAPI::impl = std::make_unique<Arena::ArenaEditor>();
        }
    }
    ~HostBoardsTest() override {
        URankModuleHelper::mCommonPVP.reset();
        Arena::ArenaAPI::impl.reset();
    }
    static auto& Scripts() { return HostService::Current()->scripts; }
};

INSTANTIATE_TEST_SUITE_P(, HostBoardsTest, testing::Bool());

TEST_P(HostBoardsTest, EachUploadHearsItsOwnReply) {
    std::string heard;
    const auto upload = [&](const char* type, float score) {
        // type is copied into the callback, since the parameter is gone by the time the reply
        // comes.
        CommonRank::Instance().SetRanks(
            type, score, 0, "7_x", "", [&heard, type](float stored, float, const std::string&) {
                heard += std::string(type) + ":" + std::to_string(static_cast<int>(stored)) + " ";
            });
    };
    upload("PVP_Solo", 120);
    upload("AGENT_Normal", 3400);
    // Without a connection the upload fails at once with -1, ahead of the two still waiting. Those
    // must keep their callbacks and be answered later.
    HostService::Current()->haveInternet = false;
    upload("Racing_Loop", 5);
    EXPECT_EQ(heard, "Racing_Loop:-1 ");
    HostService::Current()->haveInternet = true;
    Run(0.2);
    EXPECT_EQ(heard, "Racing_Loop:-1 PVP_Solo:120 AGENT_Normal:3400 ");
}

TEST_P(HostBoardsTest, AReplyThatNeverComesIsNotTakenFromTheNextUpload) {
    std::string heard;
    const auto upload = [&heard](float score) {
        CommonRank::Instance().SetRanks("PVP_Solo", score, "",
                                        [&heard](float stored, float, const std::string&) {
                                            heard += std::to_string(static_cast<int>(stored)) + " ";
                                        });
    };
    Scripts()["ranks_setRanks"].seconds = HostService::Script::Never;
    upload(120);
    // Removes the script that never replies, so that the second upload is answered. The two
    // minutes let the first one run out, which it hears as -1 instead of taking the 340.
    Scripts().clear();
    Skip(std::chrono::minutes(2));
    upload(340);
    Run(0.2);
    EXPECT_EQ(heard, "-1 340 ");
}

TEST_P(HostBoardsTest, EachBoardHearsItsOwnReply) {
    std::string heard;
    const auto hear = [&](const char* who) {
        return [&heard, who](const CommonRankData& board) {
            heard += who + std::to_string(board.ranks.size()) + " ";
        };
    };
    CommonRank& boards = CommonRank::Instance();
    boards.GetRankR100("PVP_Solo", "", hear("all:"));
    boards.GetRanks("PVP_Solo", 7, "", hear("seven:"));
    boards.getNearRanks("PVP_Solo", 2, hear("near:"));
    boards.GetRanks("PVP_Solo", 3, "", hear("three:"));
    Run(0.2);
    // The order is left open, and so is the number of near rows.
    for (const char* answer : {"all:100 ", "seven:7 ", "three:3 ", "near:"})
        EXPECT_NE(heard.find(answer), std::string::npos) << heard;
}

TEST_P(HostBoardsTest, TheArchiveAnswersTheLastOfItsKind) {
    std::string heard;
    const auto hear = [&](const char* who) { return [&heard, who](const std::string&) { heard += who; }; };
    CommonPVPRank& archive = CommonPVPRank::Instance();
    archive.GetPvpArchive("Solo", hear("lost "));
    archive.GetPvpArchive("Solo", hear("archive "));
    archive.getCommonPVPData("greet", {{"to", "all"}}, hear("greet "));
    archive.getCommonPVPData("wave", {}, hear("wave "));
    archive.checkCommonFilter("name", "{}", hear("filter "));
    Arena::ArenaAPI::getArenaList(hear("arena "));
    Run(0.2);
    // Two archive requests share one callback, so the later one hears both replies and "lost"
    // hears none. The greet and wave requests have different names and keep their own.
    EXPECT_EQ(heard, "archive archive greet wave filter arena ");
}

TEST(BoardReplyTest, HoldsWhatCanBeReadOfIt) {
    // A broken field costs only itself: myRank of the wrong kind is left out, "6" is read as a
    // number, and 9e30 is too large for a time and becomes 0. The 17 is no row and is dropped, so
    // two rows remain.
    const CommonRankData board =
        ParseCommonRankData(R"({"myRank": [], "period": "6", "nextTime": 9e30, "data": [
        {"uid": 5, "nickname": null, "rank": 2147483647, "score": "1e99", "info": {"a": 1}},
        17, {"rank": "x", "score": null, "score_ext": "2.5"}]})");
    EXPECT_FALSE(board.myRank);
    EXPECT_EQ(board.period, 6);
    EXPECT_EQ(board.nextSettleTime, 0);
    ASSERT_EQ(board.ranks.size(), 2u);
    EXPECT_EQ(board.ranks[0].uid + board.ranks[0].nickname + board.ranks[0].info, R"(5{"a":1})");
    // The rank is stored one lower, so adding 1 stays within an int.
    EXPECT_EQ(board.ranks[0].rankNum + 1, 2147483647);
    // 1e99 does not fit a float and counts as 0, whereas 3e30 does fit and is cut to the largest
    // int below.
    EXPECT_EQ(board.ranks[0].WholeScore(), 0);
    EXPECT_EQ(board.ranks[1].rankNum, 0);
    EXPECT_EQ(board.ranks[1].score, -1);
    EXPECT_EQ(board.ranks[1].scoreExt, 2.5f);
    EXPECT_EQ((CommonRankItem{.score = 3e30f}.WholeScore()), 2147483647);
    // A reply cut off in the middle is refused as a whole, even the period of 3 that stands before
    // the break.
    EXPECT_EQ(ParseCommonRankData(R"({"period": 3, "da)").period, 0);
}

} // namespace
