/*
 * Ties each camera component to the text name under which it can be looked up, in one call.
 */
#include "gameplay/shooting/cameras/Register.h"

#include "gameplay/shooting/cameras/CameraCG.h"
#include "gameplay/shooting/cameras/CameraDeath.h"
#include "gameplay/shooting/cameras/CameraKill.h"
#include "gameplay/shooting/cameras/CameraMove.h"
#include "gameplay/shooting/cameras/CameraPlayer.h"
#include "gameplay/shooting/cameras/CameraSky.h"
#include "gameplay/shooting/cameras/CameraSpecial.h"
#include "gameplay/shooting/cameras/CameraWeapon.h"

// The names are plain strings apart from the class names, so renaming a class alone leaves its
// registered name as it was.
void RegisterCameras() {
    RegisterComponent<CameraCG>("CameraCG");
    RegisterComponent<CameraDeath>("CameraDeath");
    RegisterComponent<CameraKill>("CameraKill");
    RegisterComponent<CameraMove>("CameraMove");
    RegisterComponent<CameraPlayer>("CameraPlayer");
    RegisterComponent<CameraSky>("CameraSky");
    RegisterComponent<CameraSpecial>("CameraSpecial");
    RegisterComponent<CameraWeapon>("CameraWeapon");
}
