#include "engine/sound/synth/LayerPlayer.h"

#include "engine/sound/synth/voices/Struck.h"

namespace sound {

LayerPlayer::LayerPlayer(const Layer& layer, const Note& note)
    : layer_(layer), note_(note), isEndless_(note.loop > 0 && layer.held), isStruck_(IsStruck(layer.source)),
      round_(isEndless_ ? static_cast<float>(note.loop) / Rate : 0),
      full_(layer.held ? note.seconds : layer.attack + layer.hold + (isStruck_ ? layer.decay : 0)),
      fade_(layer.held || isStruck_ ? layer.release : layer.decay),
      colour_(std::clamp(Factor(note.force / 2), 0.3f, 1.0f)) {
    if (!isStruck_)
        wave_.emplace(layer.source, note.seed);
}

std::vector<float> LayerPlayer::Play() {
    std::vector<float> samples(isEndless_ ? 2 * note_.loop
                                          : static_cast<std::size_t>((full_ + fade_) * Rate));
    if (isStruck_) {
        Random random(note_.seed);
        Strike(samples, layer_.source,
               {note_.pitch * layer_.pitch.At(0), layer_.decay, layer_.bright * colour_}, random);
    }
    for (std::size_t i = 0; i < samples.size(); ++i) {
        const std::size_t at = isEndless_ ? i % note_.loop : i;
        const float time = static_cast<float>(at) / Rate;
        if (wave_ && isEndless_ && at == 0)
            wave_->Restart(note_.seed);
        if (i % 16 == 0)
            Move(time);
        float x = wave_ ? wave_->Next() : samples[i];
        if (layer_.amp > 0)
            x = std::tanh(x * Factor(layer_.amp));
        if (layer_.high.IsSet()) {
            high_.Feed(x);
            x = high_.high;
        }
        if (layer_.low.IsSet()) {
            low_.Feed(x);
            x = low_.low;
        }
        if (layer_.band.IsSet()) {
            band_.Feed(x);
            x = band_.band * band_.loss;
        }
        x *= swell_ * (isEndless_ ? 1 : Shape(time, samples.size() - i));
        samples[i] = layer_.drive > 0 ? std::tanh(x * Factor(layer_.drive)) : x;
    }
    if (isEndless_)
        samples.erase(samples.begin(), samples.begin() + static_cast<std::ptrdiff_t>(note_.loop));
    return samples;
}

float LayerPlayer::Fit(float cycles) const {
    return isEndless_ ? std::max(1.0f, std::round(cycles * round_)) / round_ : cycles;
}

void LayerPlayer::Move(float time) {
    if (wave_ && layer_.pitch.IsSet()) {
        float step = Fit(note_.pitch * layer_.pitch.At(time)) / Rate;
        if (!layer_.vibrato.empty())
            step *= 1 + layer_.vibrato[1] * std::sin(Tau * Fit(layer_.vibrato[0]) * time);
        wave_->SetStep(step);
    }
    if (wave_)
        wave_->MoveMouth(time / full_);
    if (!layer_.swell.empty()) {
        const float turn = Fit(layer_.swell[0]) * time + (layer_.swell.size() > 2 ? layer_.swell[2] : 0);
        swell_ = 1 - layer_.swell[1] * (0.5f + 0.5f * std::cos(Tau * turn));
    }
    if (layer_.high.IsSet())
        high_.Tune(layer_.high.At(time), 0.707f);
    if (layer_.low.IsSet())
        low_.Tune(layer_.low.At(time) * colour_, 0.707f);
    if (layer_.band.IsSet())
        band_.Tune(layer_.band.At(time), layer_.narrow);
}

/// `left` samples are still to come.
float LayerPlayer::Shape(float time, std::size_t left) const {
    float level = std::min(1.0f, static_cast<float>(left) / 96);
    if (time < layer_.attack)
        level *= time / layer_.attack;
    if (time > full_)
        level *= std::exp(-6.9f * (time - full_) / fade_);
    return level;
}

} // namespace sound
