#include "engine/sound/Voice.h"

#include "engine/sound/Sounds.h"

#include <AL/al.h>
#include <AL/alext.h>

namespace sound {
namespace {

/// Metres. What is nearer than this is heard on both sides.
constexpr float Width = 3;

} // namespace

Voice::Voice(const Clip& clip, bool loops) : loops_(loops) {
    if (Sounds::Current())
        buffer_ = Sounds::Current()->Load(clip);
}

Voice::~Voice() {
    if (source_ && Sounds::Current())
        alDeleteSources(1, &source_);
}

void Voice::Sound(float volume, const std::optional<glm::vec3>& place) {
    const bool begins =
        buffer_.valid() && buffer_.wait_for(std::chrono::seconds(0)) == std::future_status::ready;
    if (begins)
        Begin();
    if (!source_)
        return;
    const glm::vec3 at = place.value_or(glm::vec3(0));
    alSourcef(source_, AL_GAIN, std::max(0.0f, volume));
    alSourcei(source_, AL_SOURCE_RELATIVE, place ? AL_FALSE : AL_TRUE);
    alSource3f(source_, AL_POSITION, at.x, at.y, -at.z); // right-handed there
    if (begins && !isPaused_)
        alSourcePlay(source_);
}

void Voice::Begin() {
    const unsigned buffer = std::exchange(buffer_, {}).get();
    alGetError();
    alGenSources(1, &source_);
    if (!buffer || alGetError() != AL_NO_ERROR) {
        source_ = 0;
        return;
    }
    alSourcei(source_, AL_BUFFER, static_cast<ALint>(buffer));
    alSourcei(source_, AL_LOOPING, loops_ ? AL_TRUE : AL_FALSE);
    alSourcef(source_, AL_SOURCE_RADIUS, Width);
}

void Voice::Pause() {
    isPaused_ = true;
    if (source_)
        alSourcePause(source_);
}

void Voice::Resume() {
    isPaused_ = false;
    if (source_)
        alSourcePlay(source_);
}

} // namespace sound
