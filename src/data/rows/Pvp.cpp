/*
 * Names the members of rows for arenas, computer players, ladder steps, the token shop and
 * leaderboard prizes. The lists take the members' own spelling, so a name such as updradeReward
 * has to change here and in the struct together.
 */
#include "data/rows/Pvp.h"

FIELDS(PvpEntity, id, region, prefab, mode, scene)
FIELDS(PvpAIEntity, id, mode, camp, level, damage, hp, seekDurationMin, seekDurationMax, reSeekDurationMin,
       reSeekDurationMax, atkInterval, strikeBackOdds, strikeBackInterval, weapons, equip)
FIELDS(PvpRankEntity, id, level, category, name, iconUrl, score, playerHp, aiSolo, aiMulti, resultSolo,
       resultMulti, updradeReward, updradeRewardIcon, updradeRewardBg, seasonReward, soloBasicReward,
       multiBasicReward, soloRankReward, multiRankReward)
FIELDS(PvpShopEntity, id, tip, category, exchangeTimes, price, code, name, desc, icon, bgUrl)
FIELDS(RankEntity, id, ranking, pvpReward, agentReward, racingReward)
