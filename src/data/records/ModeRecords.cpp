/*
 * Lists the saved fields of the shooting range, gamble, agent, tower and racing records. A new
 * member must be named here as well as in its struct, or the visitors pass it by and it is not
 * saved.
 */
#include "data/records/ModeRecords.h"

FIELDS(TargetSaveData, targetCount, targetCount_VIP, targetCount_AD, firstLoginTimeForDay)
FIELDS(GambleSaveData, firstJoin, watchAdTime, costGemTime, lastJoinTime, InGame, curGambleLevel,
       rewardCodeList, RestartTime, RestartCostDiamond, WinningTime, NeedReplay, FailRestart, FirstWin,
       curType)
FIELDS(AgentSaveData, agentFreeCount, agentADCount, firstLoginTimeForDay, ShowPanelTime)
FIELDS(TowerData, playTimes, prevPlayDate, todayCandyNum, todayMoneyNum, firstTimeDay, showAdsTime)
FIELDS(RacingData, missionId, pass)
FIELDS(RacingDatas, bestDis, bestScore, lstRacingData)
FIELDS(RacingCarData, id, unlock, level)
FIELDS(RacingCarDatas, curId, lstRacingCarData)
