/*
 * Puts the cutscene picture over the other cameras and switches off the sound listener beside it.
 */
#include "gameplay/shooting/cameras/CameraCG.h"

#include "engine/sound/Listener.h"
#include "engine/world/SceneObject.h"

void CameraCG::OnFirstFrame() {
    CameraBase::OnFirstFrame();
    SetCameraDepth(4);
    SetClippingPanels(0.1f, 10000);
    if (auto* listener = Object().Get<sound::Listener>())
        listener->SetEnabled(false);
}
