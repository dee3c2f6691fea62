#pragma once

#include "engine/sound/Sounds.h"

#include <optional>

namespace sound {

/// A clip that sounds, from its making to its end. Silent without loudspeakers, and when too many sound
/// already. Music is read in the background and begins a few frames later. So does a clip that another voice
/// has only just begun: at once they would be one, and much too loud. Of several that repeat the same clip,
/// each begins elsewhere in it.
class Voice {
public:
    Voice(const Clip& clip, bool loops, double from = 0); ///< seconds after its beginning
    ~Voice();
    Voice(const Voice&) = delete;
    Voice& operator=(const Voice&) = delete;

    /// Call it once a frame. Without a place it is heard in the middle; so are clips with two channels.
    /// Distance changes nothing.
    void Sound(float volume, const std::optional<glm::vec3>& place);
    void Pause();
    void Resume(); ///< where it was paused

private:
    bool MayBegin() const;
    void Begin();
    void End();

    const Clip& clip_;
    const bool loops_;
    bool isPaused_ = false;
    float volume_ = 1;
    std::optional<glm::vec3> place_;
    std::shared_ptr<Sounds::Buffer> buffer_; ///< empty when nothing more will be heard
    unsigned source_ = 0;
    int next_ = 0; ///< the frame of the clip with which it begins
};

} // namespace sound
