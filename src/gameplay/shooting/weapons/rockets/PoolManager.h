#pragma once

#include "core/TSingleton.h"
#include "gameplay/shooting/weapons/rockets/RocketSettings.h"

class WeaponData;

/// Makes what flies through a mission.
class PoolManager : public TSingleton<PoolManager> {
public:
    /// At somebody, or at a point when `target` is null.
    void CreateMissile(std::shared_ptr<WeaponData> weapon, const MissileSetting& setting,
                       const MissileParam& param, glm::vec3 point, SceneObject* target);
    /// When a mission begins and when a scene was left: nothing of the one before flies on.
    void ClearPool();

private:
    std::vector<Ref<SceneObject>> flying_;
};
