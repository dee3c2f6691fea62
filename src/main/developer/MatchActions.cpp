/*
 * Gives the terminal its orders for ending a team match and for showing the ladder panel with
 * made-up scores.
 */
#include "app/ui/FairyUIManager.h"
#include "app/ui/payloads/Modes.h"
#include "core/PanelName.h"
#include "gameplay/pvp/PvpMultiCtrl.h"
#include "main/developer/DeveloperAction.h"
#include "rules/pvp/RankLadder.h"

namespace {

void EndTeamMatch(bool won) {
    // Instance is null when no team match runs, and the order then does nothing.
    if (PvpMultiCtrl::Instance)
        PvpMultiCtrl::Instance->PvpEndTest(won);
}

void ShowLostDuel() {
    // The three scores have to agree: 3000 before, 2960 after, -40 as the change. The rung is
    // looked up for the score before the loss, and the panel gets its address, not a copy.
    constexpr int before = 3000, lost = 40;
    FairyUIManager::Instance()->ShowPanelNew(
        PanelName::PVPupPanel,
        PVPupPanelItem{.isPvpOver = true,
                       .oldScore = before,
                       .newScore = before - lost,
                       .addScore = -lost,
                       .pvpRankEntity = &RankLadder::RungAt(RankLadder::RungOf(before))});
}

} // namespace

DeveloperActions MatchActions() {
    return {
        {"PassPvpMulti", "wins the team match that runs", [] { EndTeamMatch(true); }},
        {"FailPvpMulti", "loses it", [] { EndTeamMatch(false); }},
        {"ShowPvpUp", "shows the ladder after a lost duel that left its last rung", ShowLostDuel},
    };
}
