#include "engine/sound/synth/voices/Wave.h"

#include <map>

namespace sound {
namespace {

/// The resonances of a mouth: a e i o u.
constexpr std::array<std::array<float, 3>, 5> Vowels = {
    {{730, 1090, 2440}, {530, 1840, 2480}, {300, 2200, 2900}, {570, 840, 2410}, {320, 870, 2240}}};

/// Without aliasing: the jump is rounded.
float Saw(float phase, float step) {
    if (phase < step) {
        const float t = phase / step;
        return 2 * phase - 1 - (2 * t - t * t - 1);
    }
    if (phase > 1 - step) {
        const float t = (phase - 1) / step;
        return 2 * phase - 1 - (t * t + 2 * t + 1);
    }
    return 2 * phase - 1;
}

} // namespace

const Wave::Kind* Wave::Find(const std::string& source) {
    static const std::map<std::string, Kind> kinds = {
        {"sine", Kind::Sine}, {"saw", Kind::Saw},     {"square", Kind::Square}, {"voice", Kind::Voice},
        {"aah", Kind::Voice}, {"white", Kind::White}, {"pink", Kind::Pink},     {"brown", Kind::Brown}};
    const auto found = kinds.find(source);
    return found == kinds.end() ? nullptr : &found->second;
}

bool Wave::Exists(const std::string& source) { return Find(source) != nullptr; }

Wave::Wave(const std::string& source, std::uint64_t seed) : kind_(*Find(source)), random_(seed) {
    if (source == "voice") {
        from_ = Vowels[random_.Next() % Vowels.size()];
        to_ = Vowels[random_.Next() % Vowels.size()];
    } else if (kind_ == Kind::Voice) {
        from_ = to_ = Vowels[0];
    }
}

void Wave::MoveMouth(float share) {
    if (kind_ == Kind::Voice)
        for (std::size_t i = 0; i < mouth_.size(); ++i)
            mouth_[i].Tune(from_[i] + (to_[i] - from_[i]) * std::min(1.0f, share), 7);
}

float Wave::Next() {
    phase_ += step_;
    phase_ -= std::floor(phase_);
    switch (kind_) {
    case Kind::Sine: return std::sin(Tau * phase_);
    case Kind::Saw: return Saw(phase_, step_);
    case Kind::Square: return Saw(phase_, step_) - Saw(phase_ < 0.5f ? phase_ + 0.5f : phase_ - 0.5f, step_);
    case Kind::Voice: return Speak();
    case Kind::White: return random_.Range(-1.0f, 1.0f);
    case Kind::Pink: return Pink();
    case Kind::Brown:
        return 4 * (brown_ += 0.02f * random_.Range(-1.0f, 1.0f) - 0.003f * brown_); // -6 dB an octave
    }
    return 0;
}

float Wave::Speak() {
    for (Filter& part : mouth_)
        part.Feed(Saw(phase_, step_));
    return mouth_[0].band + 0.4f * (mouth_[1].band + mouth_[2].band);
}

/// -3 dB an octave.
float Wave::Pink() {
    const float noise = random_.Range(-1.0f, 1.0f);
    pink_[0] = 0.99765f * pink_[0] + noise * 0.0990460f;
    pink_[1] = 0.96300f * pink_[1] + noise * 0.2965164f;
    pink_[2] = 0.57000f * pink_[2] + noise * 1.0526913f;
    return 0.4f * (pink_[0] + pink_[1] + pink_[2] + noise * 0.1848f);
}

} // namespace sound
