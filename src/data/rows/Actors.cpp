/*
 * Lists the fields of the rows for people, their hit shapes, what they carry, scene props and
 * vehicles, so that visitors can reach them by name.
 */
#include "data/rows/Actors.h"

FIELDS(NpcEntity, id, name, prefab, download)
FIELDS(NpcColliderEntity, id, hips, leftUpperLeg, rightUpperLeg, leftLowerLeg, rightLowerLeg, spine,
       leftUpperArm, rightUpperArm, leftLowerArm, rightLowerArm, head, atkCollider)
FIELDS(NpcPropEntity, id, name, prefab, abandon, pvp, equip_1, equip_2, equip_3, equip_4, equip_5, trans_1,
       trans_2)
FIELDS(ScenePropEntity, id, name, category, prefab, hitClip)
FIELDS(VehicleEntity, id, name, category, model, audio, random)
