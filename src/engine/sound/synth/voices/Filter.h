#pragma once

#include "engine/sound/Clip.h"
#include "engine/sound/synth/voices/Units.h"

#include <algorithm>

namespace sound {

/// A state variable filter: stays stable while it moves. Feed it a sample, then read what it lets through.
class Filter {
public:
    float low = 0, band = 0, high = 0;

    void Tune(float cutoff, float quality) {
        const float g = std::tan(Tau / 2 * std::clamp(cutoff, 10.0f, 0.45f * Rate) / Rate);
        loss = 1 / quality;
        a1_ = 1 / (1 + g * (g + loss));
        a2_ = g * a1_;
        a3_ = g * a2_;
    }

    void Feed(float x) {
        const float v = x - s2_;
        band = a1_ * s1_ + a2_ * v;
        low = s2_ + a2_ * s1_ + a3_ * v;
        high = x - loss * band - low;
        s1_ = 2 * band - s1_;
        s2_ = 2 * low - s2_;
    }

    float loss = 1; ///< band * loss is as loud as what went in

private:
    float a1_ = 0, a2_ = 0, a3_ = 0, s1_ = 0, s2_ = 0;
};

} // namespace sound
