/*
 * Checks what the agent mode remembers between starts: the free and film-paid starts of a day, and
 * how far the regions are open.
 */
#include "core/TimeMgr.h"
#include "rules/agent/AgentMgr.h"
#include "support/GameTest.h"

namespace {

using namespace std::chrono_literals;

class AgentRecordTest : public GameTest {
protected:
    static AgentMgr& Agent() { return *AgentMgr::Instance(); }
    static std::pair<int, int> Starts() { return {Agent().agentFreeCount, Agent().agentADCount}; }
};

TEST_F(AgentRecordTest, ADayHoldsThreeFreeStartsAndTwoForFilms) {
    // Free starts are used up before those for films. The sixth call finds both at their limit and
    // changes nothing.
    for (const auto& starts : {std::pair(1, 0), {2, 0}, {3, 0}, {3, 1}, {3, 2}, {3, 2}}) {
        Agent().RegisterDailyPlayTimes();
        EXPECT_EQ(Starts(), starts);
    }
    Agent().ShowPanelTime = 1;
    Agent().SaveCount();
    Restart();
    EXPECT_EQ(Starts(), std::pair(3, 2));
    EXPECT_EQ(Agent().ShowPanelTime, 1);
    Restart(24h);
    EXPECT_EQ(Starts(), std::pair(0, 0));
    EXPECT_EQ(Agent().ShowPanelTime, 0);

    // Endless runs do not use up the day's starts.
    Agent().curMode = AgentMgr::Mode::LOOP;
    Agent().RegisterDailyPlayTimes();
    EXPECT_EQ(Starts(), std::pair(0, 0));
}

TEST_F(AgentRecordTest, RegionsOpenInARow) {
    EXPECT_EQ(Agent().GetAgentRegionMax(), 4);
    EXPECT_EQ(Agent().GetNormalElement(5), nullptr);
    // Only passing the furthest open region opens another. Passing 4 while 2 is the furthest
    // leaves it at 2; passing 2 and then 3 opens 3 and 4.
    for (const auto& [passed, open] : {std::pair(0, 1), {1, 2}, {4, 2}, {2, 3}, {3, 4}}) {
        Agent().RegisterRegionPass(passed);
        EXPECT_EQ(Agent().GetMaxUnlockRegion(), open) << passed;
    }
}

} // namespace
