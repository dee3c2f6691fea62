/*
 * Checks how a change of score is split into at most two animated climbs, one on the rung left
 * behind and one on the rung reached.
 */
#include "rules/pvp/RankLadder.h"
#include "support/GameTest.h"

namespace {

using RankLadderTest = GameTest;

TEST_F(RankLadderTest, AResultGoesOverOneRungOrTwo) {
    struct Case {
        int from, to;
        int rung, edge;
        float seconds;
        int second = -1;
    };
    // Three seconds are shared out by distance. From 90 to 340 the first part covers 10 of 250
    // points, so it takes 3 * 10 / 250 = 0.12 seconds, and rungs between the two are skipped.
    for (const Case& one : std::initializer_list<Case>{
             {0, 15, 0, 15, 3},
             {90, 110, 0, 100, 1.5f, 1},
             {105, 95, 1, 100, 1.5f, 0},
             {90, 340, 0, 100, 0.12f, 3},
             {3110, 3090, 30, 3090, 3}, // the last rung has no end
             {3010, 2990, 30, 3000, 1.5f, 29},
         }) {
        const RankLadder::Climb climb = RankLadder::Climb::Of(one.from, one.to);
        SCOPED_TRACE(one.from);
        EXPECT_EQ(climb.first.rung, one.rung);
        EXPECT_EQ(climb.first.from, one.from);
        EXPECT_EQ(climb.first.to, one.edge);
        EXPECT_NEAR(climb.first.seconds, one.seconds, 0.001);
        // Without a second climb -1 is compared, which matches the default of the case.
        EXPECT_EQ(climb.second ? climb.second->rung : -1, one.second);
        EXPECT_EQ(climb.second ? climb.second->to : climb.first.to, one.to);
    }
}

} // namespace
