#pragma once

#include "gameplay/shooting/weapons/WeaponController.h"

/// Kicks and counts its clip, and hits nothing.
class ShotgunCtrl : public WeaponController {
protected:
    void LogicShoot(const Ray&, std::uint32_t) override {}
};
