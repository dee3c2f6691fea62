/*
 * Ties four component types to the strings they are registered under; each string is the same as
 * its class name.
 */
#include "app/audio/Register.h"

#include "app/audio/AudioListenerController.h"
#include "app/audio/AudioManager.h"
#include "app/audio/FightSounds.h"
#include "app/audio/PlaceSound.h"

void RegisterAudio() {
    RegisterComponent<AudioManager>("AudioManager");
    RegisterComponent<AudioListenerController>("AudioListenerController");
    RegisterComponent<FightSounds>("FightSounds");
    RegisterComponent<PlaceSound>("PlaceSound");
}
