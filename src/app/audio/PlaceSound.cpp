#include "app/audio/PlaceSound.h"

#include "app/audio/AudioManager.h"

FIELDS_AFTER(sound::Source, PlaceSound, isBand, frightened)

namespace {

constexpr int Panic = 3;                             ///< so many must flee
constexpr float SecondsOfPanic = 6, SecondsGone = 6; ///< after the last one; until nobody is left to be heard

} // namespace

void PlaceSound::OnCreated() {
    full_ = volume;
    if (EventsManager* events = EventsManager::Instance(); events && !frightened.empty())
        Listen(events->NotifEvent, &PlaceSound::HandleNotifEvent);
}

void PlaceSound::OnEnabled() {
    volume = Loudness();
    Source::OnEnabled();
}

void PlaceSound::OnAfterFrame() {
    volume = Loudness();
    Source::OnAfterFrame();
}

void PlaceSound::HandleNotifEvent(const EventsManager::Thrown& event) {
    if (event->eventType != EventsManager::EventType::Panicked || ++fleeing_ < Panic)
        return;
    lastFled_ = GetWorld().clock.now;
    if (clip == frightened)
        return;
    clip = frightened;
    Play();
}

float PlaceSound::Loudness() const {
    const AudioManager& audio = *AudioManager::Instance();
    if (isBand && audio.Music())
        return 0;
    const auto calm = static_cast<float>(GetWorld().clock.now - lastFled_) - SecondsOfPanic;
    const float left = fleeing_ < Panic ? 1 : std::clamp(1 - calm / SecondsGone, 0.f, 1.f);
    return full_ * left * audio.PlaceVolume();
}
