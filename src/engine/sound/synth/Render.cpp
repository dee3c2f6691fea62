#include "engine/sound/synth/Render.h"

#include "engine/sound/synth/LayerPlayer.h"
#include "engine/sound/synth/Master.h"
#include "engine/sound/synth/recipes/Arranger.h"

#include <tuple>

namespace sound {
namespace {

std::size_t FrameAt(float seconds) { return static_cast<std::size_t>(seconds * Rate); }

class SoundRenderer {
public:
    explicit SoundRenderer(const SoundRecipe& recipe) : recipe_(recipe) {
        mix_.isLoop = recipe.loop > 0;
        mix_.isStereo = recipe.isStereo;
        mix_.frames.resize(FrameAt(recipe.loop));
    }

    Mix Render() {
        for (const Layer& layer : recipe_.layers)
            AddLayer(layer);
        Finish(mix_, recipe_);
        return std::move(mix_);
    }

private:
    /// Scattered phrases each have their part of the time: no holes.
    void AddLayer(const Layer& layer) {
        Random random(++layers_);
        const float span = mix_.isLoop ? recipe_.loop : layer.over;
        const float rounds = layer.every > 0 ? std::round(span / layer.every) : std::max(1.0f, layer.scatter);
        for (float i = 0; i < rounds; ++i) {
            const bool isScattered = layer.scatter > 0;
            const float shift = isScattered ? random.Range(0.0f, 1.0f) : 0,
                        level = isScattered ? random.Range(-4.0f, 4.0f) : 0;
            const float pitch = 1 + layer.vary * random.Range(-1.0f, 1.0f),
                        pan = layer.width * random.Range(-1.0f, 1.0f);
            for (std::size_t k = 0; k < layer.starts.size(); ++k) {
                Note note{pitch, recipe_.loop, random.Next(), mix_.isLoop ? mix_.frames.size() : 0};
                if (!layer.tune.empty())
                    note.pitch *= layer.tune[k];
                const float at = recipe_.late + layer.starts[k] + (i + shift) * span / rounds;
                mix_.Add(LayerPlayer(layer, note).Play(), FrameAt(at), layer.gain + level, layer.pan + pan);
            }
        }
    }

    const SoundRecipe& recipe_;
    Mix mix_;
    std::uint64_t layers_ = 0;
};

class PieceRenderer {
public:
    PieceRenderer(const Piece& piece, const Recipes& recipes)
        : piece_(piece), recipes_(recipes), stepSeconds_(60 / piece.tempo / piece.beat) {
        float steps = 0;
        for (const std::string& name : piece.form)
            steps += piece.steps * static_cast<float>(piece.sections.at(name).at("chords").size());
        mix_ = {std::vector<Frame>(FrameAt(steps * stepSeconds_)), true, true};
    }

    Mix Render() {
        for (const Played& note : Arrange(piece_, recipes_))
            Add(note);
        Finish(mix_, piece_);
        return std::move(mix_);
    }

private:
    void Add(const Played& note) {
        const SoundRecipe& instrument = recipes_.instruments.at(note.instrument);
        const bool isChord =
            note.instrument == last_.instrument && note.bar == last_.bar && note.step == last_.step;
        strum_ = isChord ? strum_ + 0.011f : 0;
        last_ = note;
        const float swing = std::fmod(note.step, 2.0f) == 1 ? piece_.swing : 0;
        const float step = static_cast<float>(note.bar) * piece_.steps + note.step + swing;
        const float at = step * stepSeconds_ + strum_ + human_.Range(0.0f, 0.006f);
        mix_.Add(Samples(note, instrument), FrameAt(at),
                 instrument.gain + note.level + human_.Range(-1.0f, 1.0f), instrument.pan);
    }

    /// Notes come back in three takes.
    const std::vector<float>& Samples(const Played& note, const SoundRecipe& instrument) {
        take_ = (take_ + 1) % 3;
        const int force = 3 * static_cast<int>(std::lround(note.level / 3));
        auto& samples =
            known_[{note.instrument, note.pitch, static_cast<int>(note.length * 12), force, take_}];
        if (!samples.empty())
            return samples;
        for (const Layer& layer : instrument.layers)
            for (const float start : layer.starts)
                AddLayer(samples, layer, start, note, static_cast<float>(force));
        return samples;
    }

    void AddLayer(std::vector<float>& samples, const Layer& layer, float start, const Played& note,
                  float force) const {
        const std::size_t delay = FrameAt(start);
        const float pitch = note.pitch > 0 ? Hertz(note.pitch) : 1;
        const std::vector<float> more =
            LayerPlayer(layer, {pitch, note.length * stepSeconds_, known_.size() * 1000 + delay, 0, force})
                .Play();
        samples.resize(std::max(samples.size(), delay + more.size()));
        for (std::size_t i = 0; i < more.size(); ++i)
            samples[delay + i] += more[i] * Factor(layer.gain);
    }

    const Piece& piece_;
    const Recipes& recipes_;
    const float stepSeconds_;
    Mix mix_;
    std::map<std::tuple<std::string, int, int, int, int>, std::vector<float>> known_;
    Random human_{5};
    Played last_;
    float strum_ = 0;
    int take_ = 0;
};

} // namespace

Mix Render(const SoundRecipe& recipe) { return SoundRenderer(recipe).Render(); }

Mix Render(const Piece& piece, const Recipes& recipes) { return PieceRenderer(piece, recipes).Render(); }

} // namespace sound
