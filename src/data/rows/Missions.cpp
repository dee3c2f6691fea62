/*
 * Names the members of mission, level, scene, cutscene, wanted-man and shooting-range rows for
 * their field lists. The rows point at one another: a mission names its level, and a level its
 * person and cutscenes.
 */
#include "data/rows/Missions.h"

FIELDS(MissionEntity, id, level, range, damage, stability, clipSize, maxZoom, recomWeapon, equipHealth,
       rewards, freeGPS, upDiscount, cg, wantedManId, open, getSpin, fullPower, getItem, getItemIcon)
FIELDS(LevelEntity, id, name, desc, title, tip, scene, wantedManId, hits, zoom, cgStart, cgEnd, trialWeapon,
       showMission, whichMission, bossName, lockIcon, passIcon, spinAnime, characterModel)
FIELDS(SceneEntity, id, name, bundle)
FIELDS(CGEntity, id, name, desc, addScene, player)
FIELDS(WantedManEntity, id, name, age, occupation, photo, money, preview, desc, npcphoto)
FIELDS(TargetEntity, id, region, prefab, scene, title, desc, rewardCode)
