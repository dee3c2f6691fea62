#include "engine/sound/synth/Mix.h"

#include "engine/sound/synth/voices/Units.h"

#include <algorithm>

namespace sound {

float Size(const Frame& frame) { return std::max(std::abs(frame[0]), std::abs(frame[1])); }

Mix Mix::Of(const Clip& clip, bool isLoop) {
    const std::vector<std::int16_t> samples = clip.Samples();
    const auto sides = static_cast<std::size_t>(clip.Channels());
    Mix mix{{}, isLoop, sides == 2};
    mix.frames.reserve(samples.size() / sides);
    for (std::size_t i = 0; i < samples.size(); i += sides)
        mix.frames.push_back(
            {static_cast<float>(samples[i]) / 32768, static_cast<float>(samples[i + sides - 1]) / 32768});
    return mix;
}

void Mix::Add(std::span<const float> samples, std::size_t start, float gain, float pan) {
    if (!isLoop)
        frames.resize(std::max(frames.size(), start + samples.size()));
    const float angle = Tau / 8 * (1 + std::clamp(pan, -1.0f, 1.0f)), level = Factor(gain + 3.01f);
    const float left = level * std::cos(angle), right = level * std::sin(angle);
    const std::size_t count = frames.size();
    std::size_t at = start % count;
    for (const float sample : samples) {
        frames[at][0] += left * sample;
        frames[at][1] += right * sample;
        at = at + 1 == count ? 0 : at + 1;
    }
}

float Mix::Peak() const {
    float peak = 0;
    for (const Frame& frame : frames)
        peak = std::max(peak, Size(frame));
    return peak;
}

std::vector<std::int16_t> Mix::Samples() const {
    std::vector<std::int16_t> samples;
    samples.reserve(frames.size() * (isStereo ? 2 : 1));
    for (const Frame& frame : frames)
        for (std::size_t side = 0; side < (isStereo ? 2 : 1); ++side)
            samples.push_back(
                static_cast<std::int16_t>(std::lround(std::clamp(frame[side], -1.0f, 1.0f) * 32767)));
    return samples;
}

} // namespace sound
