/*
 * Names the members of pass, seven-day, event hub, odd-job, extra-map and task rows. The id of an
 * odd job is listed like the others, though it is a link to a mission row.
 */
#include "data/rows/Progress.h"

FIELDS(PermitEntity, id, point, normalReward, specialReward, normalIcon, specialIcon, rewardbg)
FIELDS(SevenDayEntity, id, code, url)
FIELDS(ActivityEntity, id, bgUrl, activityTitleIcon, titleBG, title, titleDesc, windowTitleUrl, windowDescUrl,
       windowDesc, weaponIcon, costIcon, costType, costCount, reward, Ce)
FIELDS(SidetaskEntity, id, unlockMissionId, missionType, taskReward)
FIELDS(ExMissionEntity, id, missionId, missionType, taskReward)
FIELDS(TaskEntity, id, name, times)
