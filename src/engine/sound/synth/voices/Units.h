#pragma once

#include <cmath>
#include <string>

namespace sound {

inline constexpr float Tau = 6.2831853f;

int NoteNumber(const std::string& name); ///< "bb4" is 70; throws std::invalid_argument for what is no note
inline float Hertz(int note) { return 440 * std::pow(2.0f, static_cast<float>(note - 69) / 12); }
inline float Factor(float decibels) { return std::pow(10.0f, decibels / 20); }

} // namespace sound
