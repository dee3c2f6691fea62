#pragma once

#include "gameplay/shooting/weapons/WeaponController.h"
#include "gameplay/shooting/weapons/rockets/RocketSettings.h"

/// A rocket launcher. While its scope is up it locks onto who is nearest to the aim, every two seconds, where
/// WeaponManager allows it.
class RPGCtrl : public WeaponController {
public:
    // Authored.
    Ref<SceneObject> fireContainer; ///< where the flash is; may be absent
    MissileSetting missileSetting;
    MissileParam missileParam;
    float createMissileDelay = 0; ///< seconds from the press to the rocket

    SceneObject* Target() const { return target_.Get(); }
    void SetVirtualMissilesVisable(bool visible);

    void OnFrame() override;
    const FieldList& Fields() const override;

protected:
    void LogicShoot(const Ray& ray, std::uint32_t mask) override;
    void CreateMuzzleFire() override;
    void OnReload() override;
    void CrossModeChanged(AimMode mode) override;

private:
    void Launch(glm::vec3 direction);
    void Lock();

    Ref<SceneObject> target_;
    bool lockTarget_ = false;
    float lockTimer_ = 0;
};
