#pragma once

#include "gameplay/shooting/weapons/WeaponController.h"

/// A camera for photographs. A press raises ShootEnter, by which the photo window counts the film, and runs
/// the window's call, which takes the picture. It hurts nobody, does not kick and cannot be loaded again.
class PhotoCameraCtrl : public WeaponController {
public:
    void DoShoot(const std::function<void()>& callback = {}) override;

protected:
    void OnShoot() override;
    void MakeReady() override;
};
