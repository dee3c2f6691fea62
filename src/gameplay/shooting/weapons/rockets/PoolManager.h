#pragma once

#include "core/TSingleton.h"
#include "gameplay/actors/shots/NpcBullet.h"
#include "gameplay/shooting/weapons/rockets/RocketSettings.h"

#include <map>

class WeaponData;

/// Makes what flies through a mission. Tracers are used again, rockets are not.
class PoolManager : public TSingleton<PoolManager> {
public:
    /// Authored: the templates of tracers, in the order of NpcBulletType.
    std::vector<Ref<SceneObject>> Bullet2Player, Bullet2Npc;

    /// A tracer from a muzzle to the player's eye, or to somebody's feet. Beyond the limit there is none, and
    /// `arrived` is never called.
    void CreateBullet(NpcBulletTarget target, NpcBulletType type, glm::vec3 start, glm::vec3 end,
                      std::function<void()> arrived);
    int GetBulletVisableCount(NpcBulletTarget target, NpcBulletType type);
    static int GetBulletsMaxLimit(NpcBulletTarget target, NpcBulletType type);

    /// The player's: at somebody, or at a point when `target` is null.
    void CreateMissile(std::shared_ptr<WeaponData> weapon, const MissileSetting& setting,
                       const MissileParam& param, glm::vec3 point, SceneObject* target);
    void CreateMissileNpc(float damage, const MissileSetting& setting, const MissileParam& param,
                          SceneObject& target);

    /// When a mission begins and when a scene was left: nothing of the one before flies on.
    void ClearPool();

    const FieldList& Fields() const override;

private:
    using Pool = std::vector<Ref<SceneObject>>;

    Pool& PoolOf(NpcBulletTarget target, NpcBulletType type) { return pools_[{target, type}]; }
    SceneObject& GetBullet(NpcBulletTarget target, NpcBulletType type); ///< an idle one, or a new one
    static glm::vec3 GetBulletBornPos(NpcBulletTarget target, glm::vec3 start, glm::vec3 end);
    glm::vec3 GetBulletEndPos(NpcBulletTarget target, NpcBulletType type, glm::vec3 end) const;
    template <class Flight> Flight* Launch(const MissileSetting& setting);

    std::map<std::pair<NpcBulletTarget, NpcBulletType>, Pool> pools_;
    Pool flying_;
};
