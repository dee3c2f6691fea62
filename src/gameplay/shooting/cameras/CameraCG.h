#pragma once

#include "gameplay/shooting/cameras/CameraBase.h"

/// The camera of a cutscene, over all others.
class CameraCG : public CameraBase {
public:
    void OnFirstFrame() override;
    CameraType Role() const override { return CameraType::CG; }
};
