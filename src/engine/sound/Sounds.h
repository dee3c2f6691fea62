#pragma once

#include "engine/sound/Clip.h"
#include "engine/world/Transform.h"

#include <future>
#include <map>

struct ALCcontext_struct;
struct ALCdevice_struct;

namespace sound {

/// The loudspeakers. The game makes one; without it, or without a sound device, every `Source` plays
/// silently.
class Sounds {
public:
    enum class Output { Device, Memory };
    explicit Sounds(Output output = Output::Device);
    ~Sounds();
    Sounds(const Sounds&) = delete;
    Sounds& operator=(const Sounds&) = delete;

    static Sounds* Current(); ///< null when nobody hears
    void SetListener(const Transform& place);
    void SetSilent(bool silent); ///< everything plays on, unheard
    /// With Output::Memory: what is heard next, left before right.
    std::vector<float> Hear(double seconds);

private:
    friend class Voice;
    std::shared_future<unsigned> Load(const Clip& clip); ///< gives zero when it cannot be played
    void ForgetMusic();

    ALCdevice_struct* device_ = nullptr;
    ALCcontext_struct* context_ = nullptr;
    std::map<const Clip*, std::shared_future<unsigned>> buffers_;
};

} // namespace sound
