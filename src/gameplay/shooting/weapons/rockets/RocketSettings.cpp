#include "gameplay/shooting/weapons/rockets/RocketSettings.h"

#include "gameplay/missions/MissionCtrl.h"

FIELDS(MissileSetting, prefab, scale, bornPoint, virtualModelList)
FIELDS(MissileParam, maxVelocity, acceleratedVeocity, rotateSpeed, lockDis, awayDuration, damageRadius,
       panicRadius, lifeTime)

float MissileParam::GetRealDmgRadius() const {
    const MissionCtrl* mission = MissionCtrl::Current();
    return damageRadius + (mission ? mission->GetFightBuffTotal(FightAddition::Type::RocketRadiusUp) : 0);
}
