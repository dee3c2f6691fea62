#include "rules/pvp/Player.h"

FIELDS(Player, uid, nickname, country, weapon, rankMode, winnum, playnum, score, level, rank, info, equips,
       fightPower, agentMaxScore, agentMaxRound, realWeapon, pvpRepeatWin, pvpEnterPeriod, pvpWinPeriod,
       weeklyCard, racingBestDis, racingCarID)

int Player::GetRateOfWin() const {
    if (pvpEnterPeriod == 0)
        return 0;
    return static_cast<int>(static_cast<float>(pvpWinPeriod) / static_cast<float>(pvpEnterPeriod) * 100);
}
