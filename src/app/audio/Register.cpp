#include "app/audio/Register.h"

#include "app/audio/AudioListenerController.h"
#include "app/audio/AudioManager.h"

void RegisterAudio() {
    RegisterComponent<AudioManager>("AudioManager");
    RegisterComponent<AudioListenerController>("AudioListenerController");
}
