#pragma once

#include "engine/sound/Clip.h"

#include <array>
#include <cstdint>
#include <span>
#include <vector>

namespace sound {

using Frame = std::array<float, 2>; ///< left, right

/// A sound on its way to a clip.
struct Mix {
    std::vector<Frame> frames;
    bool isLoop = false;   ///< the end continues at the beginning
    bool isStereo = false; ///< otherwise only the left side counts

    static Mix Of(const Clip& clip, bool isLoop = false); ///< throws when the clip is cut short

    /// Makes room for the samples, or lets them run over the end of the loop into its beginning.
    void Add(std::span<const float> samples, std::size_t start, float gain, float pan);
    /// The loudest sample of both sides.
    float Peak() const;
    /// One channel or two, left before right.
    std::vector<std::int16_t> Samples() const;

    /// Runs a process over all frames. In a loop it first hears the end for `memory` seconds, so that its
    /// state fits the seam.
    template <class Process> void Pass(float memory, Process process) {
        const auto count = static_cast<std::ptrdiff_t>(frames.size());
        for (std::ptrdiff_t i = isLoop ? -static_cast<std::ptrdiff_t>(memory * Rate) : 0; i < 0; ++i) {
            Frame heard = frames[static_cast<std::size_t>((i % count + count) % count)];
            process(heard);
        }
        for (Frame& frame : frames)
            process(frame);
    }
};

/// How loud the frame is on its louder side.
float Size(const Frame& frame);

} // namespace sound
