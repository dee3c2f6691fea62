#pragma once

#include "gameplay/shooting/cameras/TouchController.h"

/// A drag with the free mouse that began on the bare scene, in pixels, and the wheel while no window element
/// lies under the pointer.
class MouseTouchController : public TouchController {
public:
    void OnFrame() override;

private:
    bool mousePressStatus_ = false;
};
