/*
 * Creates tracers and rockets and keeps hold of them until ClearPool. CreateBullet checks the
 * limit, takes an inactive tracer from the pool of its target and type or clones one, and sets its
 * two ends. Both rocket methods go through Launch, which clones the prefab and notes it in
 * flying_, then give the flight component its values with Init. Rockets destroy themselves, so
 * flying_ may hold empty references.
 */
#include "gameplay/shooting/weapons/rockets/PoolManager.h"

#include "core/DebugUtil.h"
#include "core/scene/GameObjectUtil.h"
#include "gameplay/actors/shots/NpcMissileCtrl.h"

FIELDS(PoolManager, Bullet2Player, Bullet2Npc)

// --- Tracers

void PoolManager::CreateBullet(NpcBulletTarget target, NpcBulletType type, glm::vec3 start, glm::vec3 end,
                               std::function<void()> arrived) {
    // Must come before GetBullet, which would otherwise add a clone. With five rifle tracers on
    // their way to the player, a sixth is dropped.
    if (GetBulletVisableCount(target, type) >= GetBulletsMaxLimit(target, type))
        return;
    GetBullet(target, type)
        .Get<NpcBullet>()
        ->Init(GetBulletBornPos(target, start, end), GetBulletEndPos(target, type, end), std::move(arrived));
}

int PoolManager::GetBulletVisableCount(NpcBulletTarget target, NpcBulletType type) {
    // Active means in flight here: an inactive tracer is free for GetBullet to hand out again.
    return static_cast<int>(std::ranges::count_if(
        PoolOf(target, type), [](const Ref<SceneObject>& each) { return each && each->IsActive(); }));
}

int PoolManager::GetBulletsMaxLimit(NpcBulletTarget target, NpcBulletType type) {
    return target == NpcBulletTarget::Player && type == NpcBulletType::Rifle ? 5 : 999999;
}

SceneObject& PoolManager::GetBullet(NpcBulletTarget target, NpcBulletType type) {
    Pool& pool = PoolOf(target, type);
    for (const Ref<SceneObject>& each : pool)
        if (each && !each->IsActive())
            return *each;
    const auto& templates = target == NpcBulletTarget::Player ? Bullet2Player : Bullet2Npc;
    // The type is the index into the templates, so both authored lists must follow the enum's
    // order; at() throws if an entry is missing. The clone joins the pool at once and is found
    // there when it is idle later.
    return *pool.emplace_back(&GameObjectUtil::Clone(*templates.at(static_cast<std::size_t>(type)), nullptr));
}

/// The player sees only the last of the way: from afar a tracer would be a speck.
glm::vec3 PoolManager::GetBulletBornPos(NpcBulletTarget target, glm::vec3 start, glm::vec3 end) {
    constexpr float beforeTheEye = 3;
    // For a shot from 50 metres away the tracer starts 3 metres before its end, having skipped 47.
    return target == NpcBulletTarget::Player ? end - Normal(end - start) * beforeTheEye : start;
}

glm::vec3 PoolManager::GetBulletEndPos(NpcBulletTarget target, NpcBulletType type, glm::vec3 end) const {
    // People get an end one metre above the given point. For the player a sniper's tracer ends
    // slightly low, and other types scatter by up to 0.05 on each axis.
    if (target == NpcBulletTarget::Npc)
        return end + glm::vec3(0, 1, 0);
    if (type == NpcBulletType::Sniper)
        return end + glm::vec3(0, -0.1f, 0);
    const auto beside = [this] { return GetWorld().random.Range(-0.05f, 0.05f); };
    return end + glm::vec3{beside(), beside(), beside()};
}

// --- Rockets

template <class Flight> Flight* PoolManager::Launch(const MissileSetting& setting) {
    // Both references are needed below, so a missing one is logged and ends the launch before
    // anything is cloned.
    if (!setting.prefab || !setting.bornPoint) {
        DebugUtil::LogError(setting.prefab ? "Missile bornPoint null!" : "Missile prefab null!");
        return nullptr;
    }
    const Place& born = setting.bornPoint->place;
    SceneObject& missile = GameObjectUtil::Clone(*setting.prefab, nullptr, born.Position(),
                                                 glm::vec3(setting.scale), born.Angles());
    // Nothing else takes finished rockets off the list during a mission, so each launch first
    // drops the empty references.
    std::erase_if(flying_, [](const Ref<SceneObject>& each) { return !each; });
    flying_.emplace_back(&missile);
    // Null when the prefab has no such component, which is why both callers test the result before
    // Init.
    return missile.Get<Flight>();
}

void PoolManager::CreateMissile(std::shared_ptr<WeaponData> weapon, const MissileSetting& setting,
                                const MissileParam& param, glm::vec3 point, SceneObject* target) {
    if (auto* flight = Launch<MissileCtrl>(setting))
        flight->Init(std::move(weapon), param, target, point);
}

void PoolManager::CreateMissileNpc(float damage, const MissileSetting& setting, const MissileParam& param,
                                   SceneObject& target) {
    if (auto* flight = Launch<NpcMissileCtrl>(setting))
        flight->Init(damage, target, param);
}

void PoolManager::ClearPool() {
    // Pooled tracers join the rockets so that one loop destroys both, idle ones included. The
    // lists are emptied afterwards, and the next shot starts with new pools.
    for (const auto& [kind, pool] : pools_)
        flying_.insert(flying_.end(), pool.begin(), pool.end());
    for (const Ref<SceneObject>& each : flying_)
        if (each)
            each->Destroy();
    flying_.clear();
    pools_.clear();
}
