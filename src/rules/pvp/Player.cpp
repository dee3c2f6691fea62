/*
 * Names the fields of Player and works out his rate of wins.
 */
#include "rules/pvp/Player.h"

FIELDS(Player, uid, nickname, country, weapon, rankMode, winnum, playnum, score, level, rank, info, equips,
       fightPower, agentMaxScore, agentMaxRound, realWeapon, pvpRepeatWin, pvpEnterPeriod, pvpWinPeriod,
       weeklyCard, racingBestDis, racingCarID)

int Player::GetRateOfWin() const {
    if (pvpEnterPeriod == 0)
        return 0;
    // The cast cuts and does not round: 2 wins in 3 matches give 66.
    const float rate = static_cast<float>(pvpWinPeriod) / static_cast<float>(pvpEnterPeriod) * 100;
    return static_cast<int>(std::clamp(rate, 0.f, 100.f)); // both come from outside
}
