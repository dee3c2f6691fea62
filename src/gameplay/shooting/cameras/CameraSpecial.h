#pragma once

#include "gameplay/shooting/cameras/CameraBase.h"

class CameraPlayer;

/// Draws speech bubbles over the world, from where the player or the kill camera looks.
class CameraSpecial : public CameraBase {
public:
    void OnFirstFrame() override;
    void OnAfterFrame() override;
    CameraType Role() const override { return CameraType::Special; }

private:
    Ref<CameraPlayer> playerCamera;
};
