#pragma once

#include <array>
#include <string_view>

/// How a way is spread over its time. `In` begins slowly, `Out` ends slowly. Back and elastic ones go beyond
/// the end and return.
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

/// The share of the way after a share of the time, both from 0 to 1.
float Eased(Ease ease, float time);
