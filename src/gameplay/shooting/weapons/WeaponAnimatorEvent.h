#pragma once

#include "gameplay/shooting/weapons/WeaponController.h"

/// Beside the weapon's animator: passes on the sounds that its clips call out.
class WeaponAnimatorEvent : public Component {
public:
    void Init(WeaponController& weapon) { weaponCtrl_ = &weapon; }
    void ReloadAudio(int index);

    bool OnMessage(std::string_view name, std::string_view value) override;

private:
    Ref<WeaponController> weaponCtrl_;
};
