/*
 * Finds where a run stands and keeps what each level has counted. No position is stored: the
 * current turn is the first with an open level, and the current level is the first open one in it.
 * Setting `complete` on a level is therefore what moves the run on. The pointers handed out lead
 * into the lists and hold only until those change.
 */
#include "rules/agent/AgentRun.h"

#include <algorithm>
#include <utility>

namespace {

template <class List> auto* FirstOpen(List& list, auto isComplete) {
    const auto found = std::ranges::find_if(list, [&](const auto& each) { return !isComplete(each); });
    return found == list.end() ? nullptr : &*found;
}

bool IsLevelComplete(const AgentLevel& level) { return level.complete; }
bool IsTurnComplete(const AgentTurn& turn) { return turn.CheckComplete(); }

} // namespace

void AgentLevel::Count(AgentStatisticsType what, float amount) {
    using enum AgentStatisticsType;
    // Cuts fractions for the counters; damage keeps them.
    const int times = static_cast<int>(amount);
    switch (what) {
    case Damage: damage += amount; break;
    case Kill: kill += times; break;
    case HeadKill: headKill += times; break;
    case PropKill: propKill += times; break;
    case SpecialWeaponKill: specialWeaponKill += times; break;
    case Revive: revive += times; break;
    }
}

float AgentLevel::Counted(AgentStatisticsType what) const {
    using enum AgentStatisticsType;
    switch (what) {
    case Damage: return damage;
    case Kill: return static_cast<float>(kill);
    case HeadKill: return static_cast<float>(headKill);
    case PropKill: return static_cast<float>(propKill);
    case SpecialWeaponKill: return static_cast<float>(specialWeaponKill);
    case Revive: return static_cast<float>(revive);
    }
    return 0;
}

int AgentLevel::Score() const {
    constexpr int Most = 10, ForKill = 30, ForCleverKill = 50;
    const int clever =
        std::min(headKill, Most) + std::min(propKill, Most) + std::min(specialWeaponKill, Most);
    // In the third turn the factor is 12: 10 kills, 4 of them to the head, give (300 + 200) * 12 =
    // 6000 tenths of a point.
    return (std::min(kill, Most) * ForKill + clever * ForCleverKill) * (10 + id / PerTurn);
}

AgentLevel* AgentTurn::GetCurLevel() { return FirstOpen(levelList, IsLevelComplete); }
// A turn without levels counts as complete, so GetCurTurn passes over it.
bool AgentTurn::CheckComplete() const { return std::ranges::all_of(levelList, IsLevelComplete); }
bool AgentTurn::CheckEndLevel() { return !levelList.empty() && GetCurLevel() == &levelList.back(); }

AgentTurn* AgentMission::GetCurTurn() { return FirstOpen(turnList, IsTurnComplete); }
AgentLevel* AgentMission::GetCurLevel() {
    AgentTurn* turn = GetCurTurn();
    return turn ? turn->GetCurLevel() : nullptr;
}
bool AgentMission::CheckEndLevel() {
    // True only while the last level is still open; once it is complete there is no current turn.
    return !turnList.empty() && GetCurTurn() == &turnList.back() && turnList.back().CheckEndLevel();
}
bool AgentMission::CheckComplete() const { return std::ranges::all_of(turnList, IsTurnComplete); }
