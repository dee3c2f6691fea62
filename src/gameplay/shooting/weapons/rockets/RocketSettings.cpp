/*
 * Names the authored fields of both rocket structs and works out the damage radius, which depends
 * on the running mission.
 */
#include "gameplay/shooting/weapons/rockets/RocketSettings.h"

#include "core/DebugUtil.h"
#include "gameplay/missions/MissionCtrl.h"

FIELDS(MissileSetting, prefab, scale, bornPoint, virtualModelList)
FIELDS(MissileParam, maxVelocity, acceleratedVeocity, rotateSpeed, lockDis, awayDuration, damageRadius,
       panicRadius, lifeTime)

float MissileParam::GetRealDmgRadius() const {
    const MissionCtrl* mission = MissionCtrl::Current();
    // The bonus is added in metres, not multiplied: 10 with a bonus of 2 gives 12. Without a
    // mission it is 0.
    const float more = mission ? mission->GetFightBuffTotal(FightAddition::Type::RocketRadiusUp) : 0;
    DebugUtil::Log("火箭筒伤害范围:" + std::to_string(damageRadius + more) + "(" + std::to_string(more) +
                   ")");
    return damageRadius + more;
}
