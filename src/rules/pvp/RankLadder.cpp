/*
 * Places scores on the rungs of the rank table, splits a score change into phases to show, and
 * pays the rank rewards. Collect gathers the rungs that may pay, and Claim drops those already
 * paid.
 */
#include "rules/pvp/RankLadder.h"

#include "app/ui/payloads/Modes.h"
#include "core/GameUtil.h"
#include "data/tables/ConfigManager.h"
#include "engine/files/Preferences.h"
#include "rules/economy/ItemManager.h"
#include "rules/pvp/PvpMgr.h"

namespace {

const auto& Ranks() { return ConfigManager::Instance()->lstPvpRankEntity; }

/// Those of a rank that were not paid yet; from now on they are.
std::string Claim(PvpMode mode, const PvpRankEntity& rank) {
    if (rank.updradeReward.empty() || PvpMgr::CheckLevelUpReward(mode, rank.level))
        return "";
    // Marked at once, so a rung that Collect lists twice pays a single time.
    PvpMgr::SetLevelUpReward(mode, rank.level, true);
    return rank.updradeReward;
}

} // namespace

namespace RankLadder {

int Rungs() { return static_cast<int>(Ranks().size()); }
const PvpRankEntity& RungAt(int index) { return Ranks()[static_cast<std::size_t>(index)]; }
// A score cell of "100-199" gives 100.
int LeastOf(int index) { return GameUtil::ToInt(GameUtil::ToListString(RungAt(index).score, '-').front()); }

int RungOf(int score) {
    int rung = Rungs() - 1;
    // Searches from the top down; a score below every start ends on rung 0.
    while (rung > 0 && score < LeastOf(rung))
        --rung;
    return rung;
}

Climb Climb::Of(int oldScore, int newScore) {
    const int start = RungOf(oldScore), end = RungOf(newScore);
    // Equal scores also end here, which keeps the division below from being by zero.
    if (start == end)
        return {{start, oldScore, newScore, Seconds}};
    const bool climbs = newScore > oldScore;
    // From 80 to 230, with rungs at 0, 100 and 200, the first phase runs from 80 to 100 in 20/150
    // of 3 seconds, 0.4, and the second from 200 to 230 in 2.6. Going down, a rung is left at its
    // own start.
    const int leaves = LeastOf(climbs ? start + 1 : start), enters = LeastOf(climbs ? end : end + 1);
    const float share =
        static_cast<float>(leaves - oldScore) / static_cast<float>(newScore - oldScore) * Seconds;
    return {{start, oldScore, leaves, share}, Phase{end, enters, newScore, Seconds - share}};
}

void Collect(const PVPupPanelItem& match) {
    const int before = RungOf(match.oldScore);
    std::vector<int> paying;
    // An old score of 0 has no earlier rungs to pay.
    for (int rung = 0; match.oldScore > 0 && rung <= before; ++rung)
        paying.push_back(rung);
    if (match.win)
        paying.push_back(RungOf(match.newScore) == before ? before : std::min(before + 1, Rungs() - 1));
    const Preferences::OneFlush together;
    std::string rewards;
    for (const int rung : paying)
        if (const std::string reward = Claim(match.PvpMode, RungAt(rung)); !reward.empty())
            rewards += (rewards.empty() ? "" : ",") + reward;
    if (!rewards.empty())
        ItemManager::Instance()->AddAllReward(rewards, true);
}

} // namespace RankLadder
