#include "engine/sound/synth/Master.h"

#include "engine/sound/synth/Loudness.h"
#include "engine/sound/synth/Reverb.h"
#include "engine/sound/synth/voices/Units.h"

#include <algorithm>

namespace sound {
namespace {

constexpr float Knee = 0.6f;     ///< peaks bend from here
constexpr float Ceiling = 0.85f; ///< and stay below -1.4 dB

/// Air takes the heights.
void MoveAway(Mix& mix, float metres) {
    Smooth first(18000 / (1 + metres / 25)), second = first;
    mix.Pass(0.05f, [&](Frame& frame) {
        for (std::size_t side = 0; side < 2; ++side)
            frame[side] = second.Low(first.Low(frame[side], side), side);
    });
}

void PutIntoRoom(Mix& mix, const SoundRecipe& recipe) {
    const float grows = recipe.distance > 0 ? 6 * std::log2(1 + recipe.distance / 60) : 0;
    Reverb reverb(recipe.room, Factor(recipe.wet + grows));
    if (!mix.isLoop)
        mix.frames.resize(mix.frames.size() + static_cast<std::size_t>(reverb.Seconds() * Rate));
    mix.Pass(reverb.Seconds(), [&](Frame& frame) { reverb.Sound(frame); });
}

/// And takes away what does not swing.
void Drive(Mix& mix, float decibels) {
    const float strength = decibels > 0 ? Factor(decibels) / std::max(mix.Peak(), 1e-6f) : 1;
    Smooth constant(12);
    mix.Pass(0.3f, [&](Frame& frame) {
        for (std::size_t side = 0; side < 2; ++side) {
            const float x = frame[side] * strength, y = decibels > 0 ? std::tanh(x) : x;
            frame[side] = y - constant.Low(y, side);
        }
    });
}

/// Ends where nothing is left to hear.
void CutEnd(Mix& mix) {
    const float silence = 0.0006f * std::min(1.0f, mix.Peak());
    while (mix.frames.size() > 1 && Size(mix.frames.back()) < silence)
        mix.frames.pop_back();
    const std::size_t end = mix.frames.size(), fade = end / 8 + 1;
    for (std::size_t i = 0; i < fade; ++i)
        for (float& x : mix.frames[end - 1 - i])
            x *= static_cast<float>(i) / static_cast<float>(fade);
}

float Bend(float x) {
    const float over = (std::abs(x) - Knee) / (Ceiling - Knee);
    return over > 0 ? std::copysign(Knee + (Ceiling - Knee) * std::tanh(over), x) : x;
}

void MakeAsLoud(Mix& mix, float loudness) {
    for (int round = 0; round < 4; ++round) {
        const float gain = Factor(loudness - Loudness(mix));
        if (round > 0 && gain < 1.02f)
            break;
        for (Frame& frame : mix.frames)
            for (float& x : frame)
                x = Bend(x * gain);
        Limit(mix, Ceiling);
    }
}

} // namespace

void Finish(Mix& mix, const SoundRecipe& recipe) {
    if (recipe.distance > 0)
        MoveAway(mix, recipe.distance);
    if (!recipe.room.empty())
        PutIntoRoom(mix, recipe);
    Drive(mix, recipe.drive);
    if (!mix.isLoop)
        CutEnd(mix);
    MakeAsLoud(mix, recipe.loudness);
}

} // namespace sound
