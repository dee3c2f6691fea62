/*
 * Keeps one table of modes, looked up by the number of the ActivityType, with the texts and
 * pictures of each, a test of whether it is open and, where it has daily rounds, a function that
 * counts them. Test and count are function pointers, so their answers are fresh at each call
 * although the table is built once. IsReady and Request hand the mode's kind of content on to
 * BundlesManager.
 */
#include "screens/liveops/hub/EventMode.h"

#include "app/bundles/BundlesManager.h"
#include "rules/agent/AgentMgr.h"
#include "rules/progress/Campaign.h"
#include "rules/side/ExMissionMgr.h"
#include "rules/side/TargetManager.h"

namespace {

constexpr int FreeAgentRuns = 3, AgentFilms = 2; ///< a day
// The test is "greater than", so the mode opens when GetMaxUnlockRegion gives 3.
constexpr int RegionsBeforeLoop = 2;

RoundsLeft RangeRounds() {
    const TargetManager& range = *TargetManager::Instance();
    return {range.FreeRounds(), range.FilmRounds()};
}

// Turns counts of use into what is left: 2 free runs used leave 1, and a count above the limit
// gives 0 instead of a negative number.
RoundsLeft AgentRounds() {
    const AgentMgr& agent = *AgentMgr::Instance();
    return {std::max(FreeAgentRuns - agent.agentFreeCount, 0), std::max(AgentFilms - agent.agentADCount, 0)};
}

} // namespace

const EventMode& EventMode::Of(ActivityType type) {
    static const std::array modes{
        EventMode{"", "ui://ixnu9pqkf8eqs1ct", "tip018", [] { return true; }, RangeRounds,
                  BundledContent::Target},
        EventMode{"event_lockedtip", "ui://ixnu9pqkjoo11si4owh", "tip028",
                  [] { return Campaign::IsOpen(Campaign::Door::Runs); }, AgentRounds,
                  BundledContent::AgentNormal},
        EventMode{"event_lockedtip2", "ui://ixnu9pqkoe341si4oq3", "tip030",
                  [] { return AgentMgr::Instance()->GetMaxUnlockRegion() > RegionsBeforeLoop; }, nullptr,
                  BundledContent::AgentLoop},
        EventMode{"event_lockedtip3", "ui://ixnu9pqkoe341si4oq3", "tip036",
                  ExMissionMgr::CheckTheFirstExIsPass, nullptr, BundledContent::Racing},
        EventMode{"chapter_miss", "", "", [] { return false; }, nullptr, {}},
    };
    // The order of the entries has to follow ActivityType. A number past the last entry makes at()
    // throw.
    return modes.at(static_cast<std::size_t>(type));
}

bool EventMode::IsReady(const std::string& id) const {
    return !content || BundlesManager::Instance()->IsReady(*content, id);
}

// Needs a mode that has content. IsReady is true for one without, so a caller that asks it first
// does not come here.
void EventMode::Request(const std::string& id) const { BundlesManager::Instance()->Request(*content, id); }
