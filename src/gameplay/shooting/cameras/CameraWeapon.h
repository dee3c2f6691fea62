#pragma once

#include "gameplay/shooting/cameras/CameraBase.h"

#include "core/Types.h"

/// Draws the weapon in the player's hands over the world, while it is to be seen.
class CameraWeapon : public CameraBase {
public:
    static inline Ref<CameraWeapon> Instance; ///< the one that was made last

    void SetWeaponVisable(bool visible) { SetShowing(visible); }

    void OnCreated() override;
    void OnFirstFrame() override;
    CameraType Role() const override { return CameraType::Weapon; }

private:
    void MissionStateChangedCallback(MissionState old, MissionState current);
    void HideWeapon() { SetShowing(false); }
    void ShowWeapon() { SetShowing(true); }
    void PlayerViewChangedCallback(PlayerView view);
};
