#include "gameplay/shooting/weapons/rockets/RocketSettings.h"

FIELDS(MissileSetting, prefab, scale, bornPoint, virtualModelList)
FIELDS(MissileParam, maxVelocity, acceleratedVeocity, rotateSpeed, lockDis, awayDuration, damageRadius,
       panicRadius, lifeTime)
