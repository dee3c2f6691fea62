#include "engine/sound/synth/Loudness.h"

#include "engine/sound/synth/voices/Units.h"

#include <algorithm>
#include <numeric>

namespace sound {
namespace {

constexpr std::size_t Tenth = Rate / 10;

/// The power that an ear hears in each 0.1 s. The filters are those for 48 kHz.
std::vector<double> HeardPower(const Mix& mix) {
    std::vector<double> tenths(std::max<std::size_t>(4, mix.frames.size() / Tenth + (mix.isLoop ? 0 : 1)));
    for (std::size_t side = 0; side < (mix.isStereo ? 2 : 1); ++side) {
        double a1 = 0, a2 = 0, b1 = 0, b2 = 0;
        for (std::size_t i = 0; i < mix.frames.size(); ++i) {
            const double a = mix.frames[i][side] + 1.69065929318241 * a1 - 0.73248077421585 * a2;
            const double head = 1.53512485958697 * a - 2.69169618940638 * a1 + 1.19839281085285 * a2;
            const double b = head + 1.99004745483398 * b1 - 0.99007225036621 * b2, ear = b - 2 * b1 + b2;
            a2 = a1;
            a1 = a;
            b2 = b1;
            b1 = b;
            if (i / Tenth < tenths.size())
                tenths[i / Tenth] += ear * ear / Tenth;
        }
    }
    return tenths;
}

double Units(double power) { return -0.691 + 10 * std::log10(power + 1e-12); }

double MeanAbove(const std::vector<double>& blocks, double gate) {
    double sum = 0, count = 0;
    for (const double block : blocks)
        if (Units(block) > gate) {
            sum += block;
            ++count;
        }
    return sum / std::max(1.0, count);
}

/// The value of the wave a quarter, half or three quarters of a sample after the middle.
constexpr int Taps = 12, MiddleTap = Taps / 2 - 1;
std::array<std::array<float, Taps>, 3> MakeBetween() {
    std::array<std::array<float, Taps>, 3> between{};
    for (int part = 0; part < 3; ++part)
        for (int tap = 0; tap < Taps; ++tap) {
            const float x = static_cast<float>(tap - MiddleTap) - static_cast<float>(part + 1) / 4;
            const float window = 0.5f + 0.5f * std::cos(Tau * x / Taps);
            between[static_cast<std::size_t>(part)][static_cast<std::size_t>(tap)] =
                window * std::sin(Tau / 2 * x) / (Tau / 2 * x);
        }
    return between;
}

} // namespace

float Loudness(const Mix& mix) {
    const std::vector<double> tenths = HeardPower(mix);
    std::vector<double> blocks;
    for (std::size_t i = 0; i + 4 <= tenths.size(); ++i)
        blocks.push_back(std::accumulate(&tenths[i], &tenths[i] + 4, 0.0) / 4);
    if (!mix.isLoop)
        return static_cast<float>(Units(std::ranges::max(blocks)));
    return static_cast<float>(Units(MeanAbove(blocks, Units(MeanAbove(blocks, -70)) - 10)));
}

std::vector<float> TruePeaks(const Mix& mix) {
    static const auto between = MakeBetween();
    const std::size_t count = mix.frames.size(), before = Taps / 2 - 1;
    std::vector<float> peaks(count), around(count + Taps);
    for (std::size_t side = 0; side < (mix.isStereo ? 2 : 1); ++side) {
        for (std::size_t i = 0; i < around.size(); ++i) {
            const bool isInside = i >= before && i < before + count;
            around[i] = isInside || mix.isLoop ? mix.frames[(i + count - before % count) % count][side] : 0;
        }
        for (std::size_t i = 0; i < count; ++i) {
            peaks[i] = std::max(peaks[i], std::abs(around[i + before]));
            for (const auto& taps : between)
                peaks[i] = std::max(peaks[i],
                                    std::abs(std::inner_product(taps.begin(), taps.end(), &around[i], 0.0f)));
        }
    }
    return peaks;
}

void Limit(Mix& mix, float ceiling) {
    constexpr std::ptrdiff_t Reach = Rate / 1000;
    const std::vector<float> peaks = TruePeaks(mix);
    const auto count = static_cast<std::ptrdiff_t>(peaks.size());
    const auto at = [&](std::ptrdiff_t i) { return static_cast<std::size_t>((i % count + count) % count); };
    std::vector<float> least(peaks.size(), 1.0f);
    for (std::ptrdiff_t i = 0; i < count; ++i)
        if (const float peak = peaks[at(i)]; peak > ceiling)
            for (std::ptrdiff_t k = i - Reach; k <= i + Reach; ++k)
                if (mix.isLoop || (k >= 0 && k < count))
                    least[at(k)] = std::min(least[at(k)], ceiling / peak);
    const auto near = [&](std::ptrdiff_t i) {
        return mix.isLoop || (i >= 0 && i < count) ? least[at(i)] : 1.0f;
    };
    double sum = 0;
    for (std::ptrdiff_t k = -Reach; k < Reach; ++k)
        sum += near(k);
    for (std::ptrdiff_t i = 0; i < count; ++i) {
        sum += near(i + Reach);
        for (float& x : mix.frames[at(i)])
            x *= static_cast<float>(sum / (2 * Reach + 1));
        sum -= near(i - Reach);
    }
}

} // namespace sound
