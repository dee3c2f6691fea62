#pragma once

#include "gameplay/shooting/weapons/WeaponController.h"

/// A camera for photographs. Its clip is the film that the level brings. A press runs the window's call,
/// which takes the picture. It hurts nobody, does not kick and cannot be loaded again.
class PhotoCameraCtrl : public WeaponController {
public:
    int CurClipSize() const override;
    void DoShoot(const std::function<void()>& callback = {}) override;

protected:
    void OnShoot() override;
    void MakeReady() override;
};
