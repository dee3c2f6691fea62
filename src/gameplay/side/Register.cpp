/*
 * Ties two component types to the strings content uses for them.
 */
#include "gameplay/side/Register.h"

#include "gameplay/side/Photo.h"
#include "gameplay/side/PhotoCameraCtrl.h"

void RegisterSideModes() {
    RegisterComponent<Photo>("Photo");
    RegisterComponent<PhotoCameraCtrl>("PhotoCameraCtrl");
}
