#pragma once

#include "gameplay/shooting/weapons/WeaponController.h"

/// A rifle whose every shot splashes where it hits first.
class SniperSpreadCtrl : public WeaponController {
protected:
    bool CheckBulletBomb() override { return true; }
    void CreateBulletBombEffect(glm::vec3 position) override;
};
