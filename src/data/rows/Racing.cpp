/*
 * Names the members of race, car, obstacle and zombie rows. The spelling follows the struct, so
 * froce has to change in both together.
 */
#include "data/rows/Racing.h"

FIELDS(RacingEntity, id, region, prefab, scene, name, desc, title, tip, rewardCode, open, icon, passIcon,
       cgStart, cgEnd)
FIELDS(RacingCarEntity, id, name, nameKey, price, hp, nitrogen, froce, oil, upgradeCost, bundleName,
       carUIPath, modeIcon, icon, rewardCode, rewardBgIcon)
FIELDS(RacingObstacleEntity, id, name, damage, slowDown, hitSound)
FIELDS(RacingZombieEntity, id, name, damage, atkInterval)
