#include "gameplay/shooting/weapons/rockets/PoolManager.h"

#include "core/DebugUtil.h"
#include "core/scene/GameObjectUtil.h"
#include "gameplay/shooting/weapons/rockets/MissileCtrl.h"

void PoolManager::CreateMissile(std::shared_ptr<WeaponData> weapon, const MissileSetting& setting,
                                const MissileParam& param, glm::vec3 point, SceneObject* target) {
    if (!setting.prefab)
        return DebugUtil::LogError("Missile prefab null!");
    if (!setting.bornPoint)
        return DebugUtil::LogError("Missile bornPoint null!");
    const Place& born = setting.bornPoint->place;
    SceneObject& missile = GameObjectUtil::Clone(*setting.prefab, nullptr, born.Position(),
                                                 glm::vec3(setting.scale), born.Angles());
    if (auto* flight = missile.Get<MissileCtrl>())
        flight->Init(std::move(weapon), param, target, point);
    std::erase_if(flying_, [](const Ref<SceneObject>& each) { return !each; });
    flying_.emplace_back(&missile);
}

void PoolManager::ClearPool() {
    for (const Ref<SceneObject>& missile : flying_)
        if (missile)
            missile->Destroy();
    flying_.clear();
}
