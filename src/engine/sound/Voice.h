#pragma once

#include "engine/sound/Clip.h"

#include <glm/vec3.hpp>

#include <future>
#include <optional>
#include <utility>

namespace sound {

/// A clip that sounds, from its making to its end. Silent without loudspeakers, and when too many sound
/// already. Music is read in the background and begins a few frames later.
class Voice {
public:
    Voice(const Clip& clip, bool loops);
    ~Voice();
    Voice(const Voice&) = delete;
    Voice& operator=(const Voice&) = delete;

    /// Call it once a frame. Without a place it is heard in the middle; so are clips with two channels.
    /// Distance changes nothing.
    void Sound(float volume, const std::optional<glm::vec3>& place);
    void Pause();
    void Resume();

private:
    void Begin();

    const bool loops_;
    bool isPaused_ = false;
    std::shared_future<unsigned> buffer_; ///< invalid when nothing will be heard
    unsigned source_ = 0;
};

} // namespace sound
