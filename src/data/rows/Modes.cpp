/*
 * Names the members of rows for the agent's runs, the gamble, the candy defence and the theatres.
 * Notes for authors are listed too, beside the values that play uses.
 */
#include "data/rows/Modes.h"

FIELDS(AgentEntity, id, region, prefab, scene, title, desc, rewardCode, point)
FIELDS(AgentCardEntity, id, name, type, quality, url, value, odds, disposable, relateSet, cardDesc, cardType,
       showOn)
FIELDS(AgentNpcEntity, id, desc, basicHp, basicDamage)
FIELDS(GambleEntity, id, region, prefab, scene, title, desc, rewardCode)
FIELDS(GambleRewardEntity, id, rewardCode, rewardStage, weight)
FIELDS(TowerDefenseEntity, id, region, prefab, scene, title, desc, rewardCode, open, cg)
FIELDS(TheatresEntity, id, region, prefab, scene)
