#include "engine/sound/Source.h"

#include "engine/world/World.h"

namespace sound {

FIELDS(Source, clip, loop, playsAtOnce, isFlat, volume)

void Source::OnEnabled() {
    if (playsAtOnce)
        Play();
}

void Source::OnDisabled() { Stop(); }

void Source::Play(double from) {
    Stop();
    const Clip* found = Clip::Find(clip);
    if (!found || !IsActive())
        return;
    endsAt_ =
        loop ? std::numeric_limits<double>::infinity() : GetWorld().clock.realNow + found->Seconds() - from;
    voice_ = std::make_unique<Voice>(*found, loop, from);
    voice_->Sound(volume, HeardAt());
}

void Source::Stop() {
    voice_.reset();
    endsAt_ = leftOver_ = 0;
}

void Source::Pause() {
    if (!IsPlaying())
        return;
    leftOver_ = endsAt_ - GetWorld().clock.realNow;
    voice_->Pause();
}

void Source::Resume() {
    if (leftOver_ <= 0)
        return;
    endsAt_ = GetWorld().clock.realNow + std::exchange(leftOver_, 0);
    voice_->Resume();
}

bool Source::IsPlaying() const { return leftOver_ <= 0 && endsAt_ > GetWorld().clock.realNow; }

void Source::OnAfterFrame() {
    if (leftOver_ <= 0 && endsAt_ + 0.2 < GetWorld().clock.realNow) // the last samples are still on their way
        voice_.reset();
    if (voice_)
        voice_->Sound(volume, HeardAt());
}

/// While nobody sees the game, nobody hears it.
void Source::OnPaused(bool paused) {
    if (!IsPlaying())
        return;
    paused ? voice_->Pause() : voice_->Resume();
}

std::optional<glm::vec3> Source::HeardAt() const {
    return isFlat ? std::nullopt : std::optional(GetPlace().Position());
}

} // namespace sound
