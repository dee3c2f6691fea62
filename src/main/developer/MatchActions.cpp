#include "gameplay/pvp/PvpMultiCtrl.h"
#include "main/developer/DeveloperAction.h"

namespace {

void EndTeamMatch(bool won) {
    if (PvpMultiCtrl::Instance)
        PvpMultiCtrl::Instance->PvpEndTest(won);
}

} // namespace

DeveloperActions MatchActions() {
    return {
        {"PassPvpMulti", "wins the team match that runs", [] { EndTeamMatch(true); }},
        {"FailPvpMulti", "loses it", [] { EndTeamMatch(false); }},
    };
}
