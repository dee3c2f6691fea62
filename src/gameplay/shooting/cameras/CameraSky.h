#pragma once

#include "gameplay/shooting/cameras/CameraBase.h"

class CameraMove;
class CameraPlayer;

/// Draws what is far away, behind the view of the camera that shows just now: it copies its place and zoom
/// once everything has moved.
class CameraSky : public CameraBase {
public:
    void OnFirstFrame() override;
    void OnAfterFrame() override;
    CameraType Role() const override { return CameraType::Sky; }

private:
    void FindCameras();

    Ref<CameraPlayer> playerCamera;
    Ref<CameraMove> moveCamera;
};
