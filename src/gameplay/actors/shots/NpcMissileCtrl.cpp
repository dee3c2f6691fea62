/*
 * Flies a rocket at its target until the first of several ends: its lifetime, nearness, a contact,
 * a bullet or news of the mission. They all run through Explode, whose two flags choose whether
 * the player can be hurt and whether a burst is seen. Init supplies damage, target and flight
 * values; each physics step then homes and flies while moveState holds.
 */
#include "gameplay/actors/shots/NpcMissileCtrl.h"

#include "core/FightNews.h"
#include "core/ModeNews.h"
#include "core/scene/GameObjectUtil.h"
#include "engine/physics/Collider.h"
#include "engine/world/World.h"
#include "gameplay/actors/vehicles/VehicleTriggers.h"
#include "gameplay/missions/MissionCtrl.h"
#include "gameplay/shooting/player/PlayerController.h"
#include "gameplay/shooting/weapons/rockets/MissileCollider.h"

#include <utility>

FIELDS_AFTER(MissileCtrl, NpcMissileCtrl, atkRadius)

void NpcMissileCtrl::OnCreated() {
    Listen(EngineNotifications::AgentPlayerDie, &NpcMissileCtrl::Vanish);
    Listen(EngineNotifications::MissionStateChanged, &NpcMissileCtrl::MissionStateChangedCallback);
}

void NpcMissileCtrl::Init(float damage, SceneObject& target, const MissileParam& param) {
    damage_ = damage;
    missileParam = param;
    targetObj = &target;
    // Drawn once for each Init, so the aim stays steady during the flight while rockets differ
    // from each other.
    targetPos_Offset = {0, GetWorld().random.Range(0.2f, 0.4f), 0};
}

void NpcMissileCtrl::OnPhysicsStep() {
    constexpr float arrived = 0.75f;
    if (!moveState)
        return;
    constexpr auto seconds = static_cast<float>(Clock::PhysicsStep);
    lifeTimer += seconds;
    // Time is checked before nearness, so a rocket that runs out in the very step in which it
    // would arrive does no harm.
    if (lifeTimer >= missileParam.lifeTime)
        return Vanish();
    if (targetObj) {
        // Measured to the target itself, not to the lowered aim. The aim lies at most 0.4 below,
        // so a rocket that gets there is well within 0.75.
        if (GameObjectUtil::ReachTarget(GetPlace().Position(), targetObj->place.Position(), arrived))
            return Explode(true, true);
        HomeOn(targetObj->place.Position() - targetPos_Offset, seconds);
    }
    Fly(seconds);
}

void NpcMissileCtrl::OnContact(const Contact& contact) {
    const SceneObject& other = contact.collider.Object();
    if (other.Get<VehicleUnrelateTrigger>())
        return;
    const auto* playersRocket = other.Get<MissileCollider>();
    // This rocket ends first. Its moveState is then false, so nothing that the other burst sets
    // off can end it a second time.
    Explode(!playersRocket, true);
    if (playersRocket && playersRocket->missileCtrl)
        playersRocket->missileCtrl->Explode(false, true);
}

void NpcMissileCtrl::Explode(bool atk, bool effect) {
    // Lets only the first caller through: two contacts in one step give one burst and one hit.
    if (!std::exchange(moveState, false))
        return;
    const glm::vec3 place = GetPlace().Position();
    const MissionCtrl* mission = MissionCtrl::Current();
    PlayerController* player = mission ? mission->PlayerCtrl() : nullptr;
    // Harm goes to the player of the current mission, not to targetObj; without a mission or a
    // player nobody is hurt.
    if (atk && player && GameObjectUtil::ReachTarget(place, player->GetPlace().Position(), atkRadius))
        player->OnHit(damage_, glm::vec3(0), nullptr, 0, glm::vec3(0), HitPos::Body, HitType::Npc);
    if (effect)
        ShowExplosion(place);
    Object().Destroy();
}

void NpcMissileCtrl::OnHit(float damage, glm::vec3, physics::Collider*, float, glm::vec3, HitPos,
                           HitType hitType) {
    if (damage > 0 && hitType == HitType::Bullet)
        Explode(false, true);
}

physics::Collider* NpcMissileCtrl::CurCollider() const { return Object().Get<physics::Collider>(); }

void NpcMissileCtrl::MissionStateChangedCallback(MissionState old, MissionState current) {
    if (old == MissionState::Sniping && current == MissionState::Pass)
        Explode(false, true);
}
