#pragma once

#include "engine/base/Random.h"
#include "engine/sound/synth/voices/Filter.h"

#include <array>
#include <string>

namespace sound {

/// The sources that sound on for as long as they are asked.
class Wave {
public:
    static bool Exists(const std::string& source);

    /// `seed` decides noise and vowels.
    Wave(const std::string& source, std::uint64_t seed);
    void Restart(std::uint64_t seed) { random_ = Random(seed); } ///< the same noise again
    void SetStep(float cycles) { step_ = cycles; }               ///< in one sample
    void MoveMouth(float share);                                 ///< from its first vowel to the second
    float Next();

private:
    enum class Kind { Sine, Saw, Square, Voice, White, Pink, Brown };
    static const Kind* Find(const std::string& source);
    float Speak();
    float Pink();

    Kind kind_;
    Random random_;
    float phase_ = 0, step_ = 0, brown_ = 0;
    std::array<float, 3> pink_{};
    std::array<float, 3> from_{}, to_{};
    std::array<Filter, 3> mouth_;
};

} // namespace sound
