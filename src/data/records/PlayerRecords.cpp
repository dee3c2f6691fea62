/*
 * Lists the fields through which settings, items, missions and photo missions are written to saves
 * and read back.
 */
#include "data/records/PlayerRecords.h"

FIELDS(GameData, language, sensitivityNormal, sensitivityScope, countryId, gameLayout, pictureQuality)
FIELDS(ItemData, id, count, value)
FIELDS(ItemDatas, lstItemData)
FIELDS(MissionData, missionId, experience, pass, show)
FIELDS(MissionDatas, lstMissionData)
FIELDS(PhotoData, missionId, pass)
FIELDS(PhotoDatas, passTimes, tourist, tourist2, day, updateTime, lstPhotoData)
