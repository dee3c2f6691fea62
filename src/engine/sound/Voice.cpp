#include "engine/sound/Voice.h"

#include <AL/al.h>
#include <AL/alext.h>

#include <glm/geometric.hpp>

namespace sound {
namespace {

/// Metres. What is nearer than this is heard on both sides.
constexpr float Width = 3;
/// And of everything else so much reaches the other ear, too.
constexpr float WidthOfDistance = 0.7f;

constexpr double Apart = 0.03; ///< seconds between two beginnings of a clip
constexpr double Golden = 0.618;

} // namespace

Voice::Voice(const Clip& clip, bool loops, double from)
    : clip_(clip), loops_(loops), next_(static_cast<int>(from * Rate)) {
    if (Sounds::Current())
        buffer_ = Sounds::Current()->Load(clip);
}

Voice::~Voice() { End(); }

void Voice::Sound(float volume, const std::optional<glm::vec3>& place) {
    volume_ = volume;
    place_ = place;
    const bool begins = MayBegin();
    if (begins)
        Begin();
    if (!source_)
        return;
    const glm::vec3 at = place.value_or(glm::vec3(0));
    const float distance = place ? glm::distance(at, Sounds::Current()->ears_) : 0;
    alSourcef(source_, AL_GAIN, std::max(0.0f, volume));
    alSourcei(source_, AL_SOURCE_RELATIVE, place ? AL_FALSE : AL_TRUE);
    alSource3f(source_, AL_POSITION, at.x, at.y, -at.z); // right-handed there
    alSourcef(source_, AL_SOURCE_RADIUS, std::max(Width, WidthOfDistance * distance));
    if (begins)
        alSourcePlay(source_);
}

bool Voice::MayBegin() const {
    return buffer_ && !source_ && !isPaused_ && Sounds::Current() &&
           buffer_->made.wait_for(std::chrono::seconds(0)) == std::future_status::ready &&
           (next_ > 0 || buffer_->begunAt < 0 || Sounds::Current()->Now() - buffer_->begunAt >= Apart);
}

void Voice::Begin() {
    const unsigned made = buffer_->made.get();
    alGetError();
    alGenSources(1, &source_);
    if (!made || alGetError() != AL_NO_ERROR) {
        source_ = 0;
        buffer_.reset();
        return;
    }
    if (loops_ && next_ == 0)
        next_ = static_cast<int>(std::fmod(Golden * buffer_->loops, 1) * clip_.Seconds() * Rate);
    buffer_->loops += loops_;
    buffer_->begunAt = Sounds::Current()->Now();
    alSourcei(source_, AL_BUFFER, static_cast<ALint>(made));
    alSourcei(source_, AL_LOOPING, loops_ ? AL_TRUE : AL_FALSE);
    alSourcei(source_, AL_SAMPLE_OFFSET, next_);
}

void Voice::End() {
    if (!source_)
        return;
    buffer_->loops -= loops_;
    if (Sounds::Current())
        Sounds::Current()->FadeAway(source_, buffer_);
    source_ = 0;
}

void Voice::Pause() {
    isPaused_ = true;
    if (!source_)
        return;
    ALint state = AL_STOPPED;
    alGetSourcei(source_, AL_SOURCE_STATE, &state);
    alGetSourcei(source_, AL_SAMPLE_OFFSET, &next_);
    End();
    if (state == AL_STOPPED)
        buffer_.reset();
}

void Voice::Resume() {
    isPaused_ = false;
    Sound(volume_, place_);
}

} // namespace sound
