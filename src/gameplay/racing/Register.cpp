/*
 * Binds the six component classes of a race to the names under which content asks for them. A name
 * changed here no longer fits content that was authored with the old one.
 */
#include "gameplay/racing/Register.h"

#include "gameplay/racing/CameraRacing.h"
#include "gameplay/racing/RacingCarCtrl.h"
#include "gameplay/racing/RacingCtrl.h"
#include "gameplay/racing/RacingPlayerCtrl.h"
#include "gameplay/racing/RacingSceneCtrl.h"
#include "gameplay/racing/RacingTeammateCtrl.h"

void RegisterRacing() {
    RegisterComponent<RacingCtrl>("RacingCtrl");
    RegisterComponent<RacingCarCtrl>("RacingCarCtrl");
    RegisterComponent<RacingPlayerCtrl>("RacingPlayerCtrl");
    RegisterComponent<RacingTeammateCtrl>("RacingTeammateCtrl");
    RegisterComponent<CameraRacing>("CameraRacing");
    RegisterComponent<RacingSceneCtrl>("RacingSceneCtrl");
}
