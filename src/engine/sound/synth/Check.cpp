#include "engine/sound/synth/Check.h"

#include "engine/sound/synth/Loudness.h"
#include "engine/sound/synth/voices/Units.h"

#include <algorithm>
#include <cstdio>

namespace sound {
namespace {

std::string Say(const char* what, float value, const char* unit) {
    std::array<char, 100> text{};
    std::snprintf(text.data(), text.size(), "%s: %.1f %s", what, static_cast<double>(value), unit);
    return text.data();
}

float Curvature(const Mix& mix, std::size_t i) {
    const std::size_t count = mix.frames.size();
    const auto x = [&](std::size_t back) { return mix.frames[(i + count - back) % count][0]; };
    return std::abs(x(0) - 2 * x(1) + x(2));
}

/// The sharpest bend at the seam, measured by the sharpest one inside.
float Seam(const Mix& mix) {
    float inside = 1e-6f;
    for (std::size_t i = 2; i < mix.frames.size(); ++i)
        inside = std::max(inside, Curvature(mix, i));
    return std::max(Curvature(mix, 0), Curvature(mix, 1)) / inside;
}

float Constant(const Mix& mix) {
    double sum = 0;
    for (const Frame& frame : mix.frames)
        sum += frame[0];
    return std::abs(static_cast<float>(sum / static_cast<double>(mix.frames.size())));
}

} // namespace

std::vector<std::string> Faults(const Mix& mix, const SoundRecipe& recipe) {
    if (mix.frames.empty())
        return {"is empty"};
    std::vector<std::string> faults;
    const float peak = 20 * std::log10(std::ranges::max(TruePeaks(mix)));
    if (peak > -1)
        faults.push_back(Say("its peaks are too loud", peak, "dB"));
    if (const float loudness = Loudness(mix); std::abs(loudness - recipe.loudness) > 1.5f)
        faults.push_back(Say("is not as loud as it should be", loudness, "LUFS"));
    if (const float constant = Constant(mix); constant > 0.002f)
        faults.push_back(Say("does not swing around zero", 100 * constant, "%"));
    if (mix.isLoop && Seam(mix) > 0.7f)
        faults.push_back(Say("clicks at the seam of its loop", 100 * Seam(mix), "% of its sharpest bend"));
    if (!mix.isLoop && Size(mix.frames.back()) > 0.001f)
        faults.push_back("ends with a click");
    return faults;
}

} // namespace sound
