/*
 * Carries a launched rocket from Init to its end. Init must come first, as it supplies the weapon,
 * the flight values and the target. Then each physics step ages the rocket, turns it if it has a
 * target, and moves it. Colliders call RegisterHited and HurtDirectly before Explode, which passes
 * the hit list on to the blast and destroys the object.
 */
#include "gameplay/shooting/weapons/rockets/MissileCtrl.h"

#include "app/ModeRules.h"
#include "app/audio/AudioManager.h"
#include "app/effects/EffectManager.h"
#include "core/CoroutineHelper.h"
#include "engine/world/World.h"
#include "gameplay/missions/MissionCtrl.h"

#include <utility>

FIELDS(MissileCtrl, type, model, modelRotateSpeed, explodeScale, explodeForce)

void MissileCtrl::Init(std::shared_ptr<WeaponData> weapon, const MissileParam& param, SceneObject* target,
                       glm::vec3 point) {
    weapon_ = std::move(weapon);
    missileParam = param;
    targetObj = target;
    targetPos = point;
    // A share of 1 is the whole turn at once. With a target the launch heading stays, and HomeOn
    // bends it later.
    if (!target)
        TurnTo(point, 1); // a launcher that kicks looks up
}

void MissileCtrl::OnPhysicsStep() {
    if (!moveState)
        return;
    constexpr auto seconds = static_cast<float>(Clock::PhysicsStep);
    lifeTimer += seconds;
    // An expired rocket vanishes without harm or effect. The return keeps it from moving after its
    // end.
    if (lifeTimer >= missileParam.lifeTime)
        return Explode(false, false);
    if (LockMode())
        HomeOn(targetObj->place.Position(), seconds);
    Fly(seconds);
}

void MissileCtrl::HomeOn(glm::vec3 point, float seconds) {
    constexpr float hard = 90;
    targetPos = point;
    const bool isNear = glm::distance(GetPlace().Position(), targetPos) <= missileParam.lockDis;
    // The share applies to what is left of the turn, so turning slows as the rocket lines up: with
    // rotateSpeed 3, a step of 0.02 seconds closes 6% of the rest.
    if (lifeTimer > missileParam.awayDuration)
        TurnTo(targetPos, (isNear ? hard : missileParam.rotateSpeed) * seconds);
}

void MissileCtrl::TurnTo(glm::vec3 point, float share) {
    if (const auto towards = Transform::Looking(point - GetPlace().Position()))
        GetPlace().SetRotation(Between(GetPlace().Rotation(), *towards, share));
}

void MissileCtrl::Fly(float seconds) {
    // The limit is tested before adding, so speed may end up to one step's gain above it: with
    // steps of 0.02 seconds and the default 200, it climbs by 4 and stops at 36, not 35.
    if (curVelocity < missileParam.maxVelocity)
        curVelocity += seconds * missileParam.acceleratedVeocity;
    GetPlace().SetPosition(GetPlace().Position() + GetPlace().Forward() * curVelocity * seconds);
    // Length of the path, not distance from the start; IsAway compares it.
    flown_ += curVelocity * seconds;
    if (model)
        model->place.Turn({0, 0, -modelRotateSpeed * seconds});
}

void MissileCtrl::HurtDirectly(NpcController& npc, glm::vec3 from, glm::vec3 point) const {
    // The radius is 0 because the victim is already known. The force is a fixed 60, whatever
    // explodeForce says.
    Blast{from, 0, 60, HitType::RPG, weapon_}.Hurt(npc, point);
}

void MissileCtrl::Explode(bool atk, bool effect) {
    // Two colliders may report in the same step; only the first call gets through.
    if (std::exchange(hasExploded_, true))
        return;
    moveState = false;
    const glm::vec3 place = GetPlace().Position();
    if (atk && ModeRules::Current().isShotFelt) {
        // Whoever was hit directly is already in hited_, and each of the three calls gets that
        // same list.
        const Blast blast{place, missileParam.GetRealDmgRadius(), explodeForce, HitType::RPG, weapon_};
        blast.HurtPeople(hited_);
        blast.HurtVehicles(hited_);
        blast.BreakThings(hited_);
    }
    if (effect) {
        if (MissionCtrl* mission = MissionCtrl::Current())
            mission->CreatePanic(place, missileParam.panicRadius, PanicLevel::Level_3);
        ShowExplosion(place);
    }
    Object().Destroy();
}

void MissileCtrl::ShowExplosion(glm::vec3 place) const {
    constexpr float lowAir = 2, overGround = 0.1f;
    const auto show = [&](std::string_view id, glm::vec3 at) {
        EffectManager::Instance()->PlayEffect(id, nullptr, at, glm::vec3(0), explodeScale, 3);
    };
    AudioManager::Instance()->PlaySound3D(GameSound::YoutongBomb, place);
    if (type == RPGMissileType::Common)
        return show("139", place);
    // The position is captured by value, because the rocket is destroyed long before the 0.3
    // seconds are over.
    CoroutineHelper::StartYieldWaitSecondsCallback(
        0.3f, [place] { AudioManager::Instance()->PlaySound3D(GameSound::HalloWeenRPGSound, place); });
    // Height picks the effect, up to 2 for the first one, and is raised to at least 0.1: a hit at
    // -1 shows the first effect at 0.1.
    show(place.y <= lowAir ? "145" : "146", {place.x, std::max(overGround, place.y), place.z});
}
