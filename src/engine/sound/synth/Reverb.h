#pragma once

#include "engine/sound/synth/Mix.h"

#include <cmath>
#include <string>

namespace sound {

/// A soft low-pass for both sides.
class Smooth {
public:
    explicit Smooth(float cutoff) : share_(1 - std::exp(-6.2831853f * cutoff / Rate)) {}
    float Low(float x, std::size_t side = 0) { return state_[side] += share_ * (x - state_[side]); }

private:
    float share_;
    Frame state_{};
};

/// The place around a sound: echoes of its walls, then a dense tail.
class Reverb {
public:
    /// `wet` is a factor. Throws std::invalid_argument for a room that nobody built.
    Reverb(const std::string& room, float wet);
    float Seconds() const { return ring_; } ///< until -60 dB
    void Sound(Frame& frame);

private:
    static constexpr std::size_t Paths = 16;
    struct Delay {
        std::vector<float> line;
        std::size_t at = 0;
        explicit Delay(float seconds) : line(static_cast<std::size_t>(seconds * Rate) + 1) {}
        float Read() const { return line[at]; }
        void Write(float x);
    };
    Frame Echo(float in);
    Frame Tail(float in, const Frame& echo);

    float wet_, ring_;
    std::vector<Delay> walls_, lines_;
    std::vector<Smooth> damp_;
    std::array<float, Paths> loss_{};
    Smooth floor_, air_;
};

} // namespace sound
