/*
 * Sets the volume of a moving source from its position, when enabled and after each frame, before
 * the base class does its own work.
 */
#include "gameplay/actors/held/CarriedSound.h"

#include "app/audio/AudioManager.h"

float CarriedSound::VolumeAt(glm::vec3 position) {
    const AudioManager& audio = *AudioManager::Instance();
    return audio.Sound() ? audio.GetVolumeRatio(position) : 0;
}

void CarriedSound::OnEnabled() {
    volume = VolumeAt(GetPlace().Position());
    Source::OnEnabled();
}

void CarriedSound::OnAfterFrame() {
    volume = VolumeAt(GetPlace().Position());
    Source::OnAfterFrame();
}
