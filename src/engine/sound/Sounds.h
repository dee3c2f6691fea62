#pragma once

#include "engine/sound/Clip.h"
#include "engine/world/Transform.h"

#include <future>
#include <map>
#include <memory>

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
    /// With Output::Memory: what is heard next, left before right. Waits for music that is still being read.
    std::vector<float> Hear(double seconds);

private:
    friend class Voice;
    /// A clip as the loudspeakers have it, as long as a voice wants it.
    struct Buffer {
        std::shared_future<unsigned> made; ///< gives zero when it cannot be played
        double begunAt = -1;               ///< when it last began: see Now
        int loops = 0;                     ///< so many voices repeat it now
    };
    struct Fading {
        unsigned source;
        std::shared_ptr<Buffer> buffer;
        double since;
    };

    double Now() const; ///< seconds that have been heard
    std::shared_ptr<Buffer> Load(const Clip& clip);
    void ForgetMusic();
    /// Ends it without a click.
    void FadeAway(unsigned source, std::shared_ptr<Buffer> buffer);
    void DeleteFaded(double longest = 0.1);

    ALCdevice_struct* device_ = nullptr;
    ALCcontext_struct* context_ = nullptr;
    std::map<const Clip*, std::shared_ptr<Buffer>> buffers_;
    std::vector<Fading> fading_;
    glm::vec3 ears_{0};
};

} // namespace sound
