#pragma once

#include <array>
#include <string_view>

namespace ui {

/// How a value gets from its beginning to its end. `Out` arrives slowly, `In` leaves slowly.
enum class Ease : char {
    Linear,
    SineIn,
    SineOut,
    SineInOut,
    QuadIn,
    QuadOut,
    QuadInOut,
    CubicIn,
    CubicOut,
    CubicInOut,
    QuartIn,
    QuartOut,
    QuartInOut,
    QuintIn,
    QuintOut,
    QuintInOut,
    ExpoIn,
    ExpoOut,
    ExpoInOut,
    CircIn,
    CircOut,
    CircInOut,
    ElasticIn,
    ElasticOut,
    ElasticInOut,
    BackIn,
    BackOut,
    BackInOut,
    BounceIn,
    BounceOut,
    BounceInOut
};

constexpr auto NamesOf(Ease) {
    return std::to_array<std::string_view>(
        {"Linear",    "SineIn",     "SineOut",    "SineInOut",    "QuadIn",    "QuadOut",    "QuadInOut",
         "CubicIn",   "CubicOut",   "CubicInOut", "QuartIn",      "QuartOut",  "QuartInOut", "QuintIn",
         "QuintOut",  "QuintInOut", "ExpoIn",     "ExpoOut",      "ExpoInOut", "CircIn",     "CircOut",
         "CircInOut", "ElasticIn",  "ElasticOut", "ElasticInOut", "BackIn",    "BackOut",    "BackInOut",
         "BounceIn",  "BounceOut",  "BounceInOut"});
}

/// The share of the way for a share of the time, both 0 to 1; `Back` and `Elastic` swing beyond.
float EaseShare(Ease ease, float time);

} // namespace ui
