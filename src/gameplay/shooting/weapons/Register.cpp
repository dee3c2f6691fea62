/*
 * Ties the names used in content to the classes of weapons, weak points and rockets. A name has to
 * stay as it is while content uses it, even if the class is renamed.
 */
#include "gameplay/shooting/weapons/Register.h"

#include "gameplay/shooting/weapons/ShotgunCtrl.h"
#include "gameplay/shooting/weapons/SniperSpreadCtrl.h"
#include "gameplay/shooting/weapons/VitalPartCtrl.h"
#include "gameplay/shooting/weapons/rockets/Missile.h"
#include "gameplay/shooting/weapons/rockets/MissileCollider.h"
#include "gameplay/shooting/weapons/rockets/MissileCtrl.h"
#include "gameplay/shooting/weapons/rockets/PoolManager.h"
#include "gameplay/shooting/weapons/rockets/RPGCtrl.h"

void RegisterWeapons() {
    RegisterComponent<WeaponController>("WeaponController");
    // This and ShotgunCtrl derive from WeaponController but need names of their own, so that
    // content can choose their behaviour.
    RegisterComponent<SniperSpreadCtrl>("SniperSpreadCtrl");
    RegisterComponent<ShotgunCtrl>("ShotgunCtrl");
    RegisterComponent<RPGCtrl>("RPGCtrl");
    RegisterComponent<VitalPartCtrl>("VitalPartCtrl");
    RegisterComponent<MissileCtrl>("MissileCtrl");
    RegisterComponent<MissileCollider>("MissileCollider");
    RegisterComponent<PoolManager>("PoolManager");
    RegisterComponent<Missile>("Missile");
}
