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
        for (const auto& [clip, made] : buffers_) {
            const unsigned buffer = made.get();
            alDeleteBuffers(1, &buffer);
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
    alListener3f(AL_POSITION, place.position.x, place.position.y, -place.position.z);
    alListenerfv(AL_ORIENTATION, turn.data());
}

void Sounds::SetSilent(bool silent) { alListenerf(AL_GAIN, silent ? 0 : Headroom); }

std::vector<float> Sounds::Hear(double seconds) {
    const auto frames = static_cast<ALCsizei>(seconds * Rate);
    std::vector<float> heard(static_cast<std::size_t>(frames) * 2);
    alcRenderSamplesSOFT(device_, heard.data(), frames);
    return heard;
}

std::shared_future<unsigned> Sounds::Load(const Clip& clip) {
    auto& buffer = buffers_[&clip];
    if (buffer.valid())
        return buffer;
    if (IsMusic(clip)) {
        ForgetMusic();
        return buffer = std::async(std::launch::async, MakeBuffer, std::cref(clip));
    }
    buffer = std::async(std::launch::deferred, MakeBuffer, std::cref(clip));
    buffer.wait();
    return buffer;
}

void Sounds::ForgetMusic() {
    std::erase_if(buffers_, [](const auto& entry) {
        const auto& [clip, made] = entry;
        if (!IsMusic(*clip) || !made.valid() ||
            made.wait_for(std::chrono::seconds(0)) != std::future_status::ready)
            return false;
        const unsigned buffer = made.get();
        alGetError();
        alDeleteBuffers(1, &buffer); // refused while it plays
        return alGetError() == AL_NO_ERROR;
    });
}

} // namespace sound
