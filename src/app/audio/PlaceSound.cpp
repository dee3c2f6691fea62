/*
 * Plays the sound of a place and works out its volume anew each frame from the authored loudness,
 * the state of the crowd and the AudioManager's PlaceVolume. The third Panicked event swaps in the
 * frightened clip; when that has faded out, the authored clip returns more softly.
 */
#include "app/audio/PlaceSound.h"

#include "app/audio/AudioManager.h"

FIELDS_AFTER(sound::Source, PlaceSound, isBand, frightened)

namespace {

constexpr int Panic = 3;                             ///< so many must flee
constexpr float SecondsOfPanic = 6, SecondsGone = 6; ///< after the last one; until nobody is left to be heard
constexpr float ComeBack = 0.7f;

} // namespace

void PlaceSound::OnCreated() {
    calm_ = clip;
    full_ = volume;
    if (EventsManager* events = EventsManager::Instance(); events && !frightened.empty())
        Listen(events->NotifEvent, &PlaceSound::HandleNotifEvent);
}

void PlaceSound::OnEnabled() {
    volume = Loudness();
    Source::OnEnabled();
}

void PlaceSound::OnAfterFrame() {
    // SecondsOfCalm starts at -6, so this comes true 12 seconds after the last flight.
    if (fleeing_ >= Panic && SecondsOfCalm() > SecondsGone) {
        fleeing_ = 0;
        // Repeated panics multiply: 1, 0.7, 0.49.
        full_ *= ComeBack;
        Turn(calm_);
    }
    volume = Loudness();
    Source::OnAfterFrame();
}

void PlaceSound::HandleNotifEvent(const EventsManager::Thrown& event) {
    if (event->eventType != EventsManager::EventType::Panicked || ++fleeing_ < Panic)
        return;
    lastFled_ = GetWorld().clock.now;
    Turn(frightened);
}

void PlaceSound::Turn(const std::string& to) {
    if (clip == to)
        return;
    clip = to;
    Play();
}

float PlaceSound::SecondsOfCalm() const {
    return static_cast<float>(GetWorld().clock.now - lastFled_) - SecondsOfPanic;
}

float PlaceSound::Loudness() const {
    const AudioManager& audio = *AudioManager::Instance();
    if (isBand && audio.Music())
        return 0;
    // Nine seconds after the last flight, calm is 3 and half the volume is left.
    const float left = fleeing_ < Panic ? 1 : std::clamp(1 - SecondsOfCalm() / SecondsGone, 0.f, 1.f);
    return full_ * left * audio.PlaceVolume();
}
