#include "engine/sound/Sounds.h"

#include "engine/base/Log.h"

#define AL_ALEXT_PROTOTYPES
#include <AL/al.h>
#include <AL/alc.h>
#include <AL/alext.h>

namespace sound {
namespace {

Sounds* current = nullptr;

/// Many sounds together must not get too loud for the device.
constexpr float Headroom = 0.7f;

/// Read in the background, and forgotten when another piece begins.
bool IsMusic(const Clip& clip) { return clip.Seconds() > 30; }

unsigned MakeBuffer(const Clip& clip) {
    try {
        const std::vector<std::int16_t> samples = clip.Samples();
        unsigned buffer = 0;
        alGenBuffers(1, &buffer);
        alBufferData(buffer, clip.Channels() == 2 ? AL_FORMAT_STEREO16 : AL_FORMAT_MONO16, samples.data(),
                     static_cast<ALsizei>(samples.size() * sizeof samples[0]), Rate);
        return buffer;
    } catch (const std::runtime_error& error) {
        Log::Error(error.what());
        return 0;
    }
}

} // namespace

Sounds::Sounds(Output output) {
    const bool inMemory = output == Output::Memory;
    device_ = inMemory ? alcLoopbackOpenDeviceSOFT(nullptr) : alcOpenDevice(nullptr);
    const std::array<ALCint, 7> format{ALC_FORMAT_CHANNELS_SOFT,
                                       ALC_STEREO_SOFT,
                                       ALC_FORMAT_TYPE_SOFT,
                                       ALC_FLOAT_SOFT,
                                       ALC_FREQUENCY,
                                       Rate,
                                       0};
    context_ = device_ ? alcCreateContext(device_, inMemory ? format.data() : nullptr) : nullptr;
    if (!context_ || !alcMakeContextCurrent(context_)) {
        Log::Warning("No sound device: the game is silent");
        return;
    }
    current = this;
    alListenerf(AL_GAIN, Headroom);
    alDistanceModel(AL_NONE); // the game makes far sounds softer itself
    SetListener({});
}

Sounds::~Sounds() {
    if (current == this) {
        DeleteFaded(0);
        for (const auto& [clip, buffer] : buffers_) {
            const unsigned made = buffer->made.get();
            alDeleteBuffers(1, &made);
        }
        current = nullptr;
    }
    alcMakeContextCurrent(nullptr);
    if (context_)
        alcDestroyContext(context_);
    if (device_)
        alcCloseDevice(device_);
}

Sounds* Sounds::Current() { return current; }

void Sounds::SetListener(const Transform& place) {
    const glm::vec3 forward = place.Forward(), up = place.Up();
    const std::array<float, 6> turn{forward.x, forward.y, -forward.z,
                                    up.x,      up.y,      -up.z}; // right-handed there
    ears_ = place.position;
    alListener3f(AL_POSITION, place.position.x, place.position.y, -place.position.z);
    alListenerfv(AL_ORIENTATION, turn.data());
}

void Sounds::SetSilent(bool silent) { alListenerf(AL_GAIN, silent ? 0 : Headroom); }

std::vector<float> Sounds::Hear(double seconds) {
    for (const auto& [clip, buffer] : buffers_)
        buffer->made.wait();
    const auto frames = static_cast<ALCsizei>(seconds * Rate);
    std::vector<float> heard(static_cast<std::size_t>(frames) * 2);
    alcRenderSamplesSOFT(device_, heard.data(), frames);
    return heard;
}

double Sounds::Now() const {
    ALCint64SOFT nanoseconds = 0;
    alcGetInteger64vSOFT(device_, ALC_DEVICE_CLOCK_SOFT, 1, &nanoseconds);
    return static_cast<double>(nanoseconds) * 1e-9;
}

std::shared_ptr<Sounds::Buffer> Sounds::Load(const Clip& clip) {
    DeleteFaded();
    auto& buffer = buffers_[&clip];
    if (buffer)
        return buffer;
    buffer = std::make_shared<Buffer>();
    std::shared_ptr<Buffer> loaded = buffer;
    if (IsMusic(clip)) {
        ForgetMusic();
        loaded->made = std::async(std::launch::async, MakeBuffer, std::cref(clip));
    } else {
        loaded->made = std::async(std::launch::deferred, MakeBuffer, std::cref(clip));
        loaded->made.wait();
    }
    return loaded;
}

/// What no voice plays or waits for.
void Sounds::ForgetMusic() {
    std::erase_if(buffers_, [](const auto& entry) {
        const auto& [clip, buffer] = entry;
        if (!IsMusic(*clip) || buffer.use_count() > 1 ||
            buffer->made.wait_for(std::chrono::seconds(0)) != std::future_status::ready)
            return false;
        const unsigned made = buffer->made.get();
        alDeleteBuffers(1, &made);
        return true;
    });
}

/// A new volume is reached over some milliseconds.
void Sounds::FadeAway(unsigned source, std::shared_ptr<Buffer> buffer) {
    DeleteFaded();
    alSourcef(source, AL_GAIN, 0);
    fading_.push_back({source, std::move(buffer), Now()});
}

void Sounds::DeleteFaded(double longest) {
    std::erase_if(fading_, [&](const Fading& each) {
        if (Now() - each.since < longest)
            return false;
        alDeleteSources(1, &each.source);
        return true;
    });
}

} // namespace sound
