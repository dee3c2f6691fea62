#pragma once

#include "engine/sound/synth/recipes/Recipe.h"
#include "engine/sound/synth/voices/Wave.h"

#include <optional>

namespace sound {

struct Note {
    float pitch = 1;        ///< multiplies that of the layer
    float seconds = 0;      ///< for held layers
    std::uint64_t seed = 1; ///< the same seed gives the same samples
    std::size_t loop = 0;   ///< samples of the loop it belongs to, or 0
    float force = 0;        ///< dB; what is played softly sounds duller
};

/// Plays one layer for one note.
///
/// A held layer of a loop is played for two rounds, from noise that repeats and cycles that fit; the second
/// round is kept. All filters have settled by then, and the end leads into the beginning.
class LayerPlayer {
public:
    LayerPlayer(const Layer& layer, const Note& note);
    std::vector<float> Play();

private:
    float Fit(float cycles) const; ///< to the loop
    void Move(float time);         ///< what moves
    float Shape(float time, std::size_t left) const;

    const Layer& layer_;
    const Note& note_;
    const bool isEndless_, isStruck_;
    const float round_, full_, fade_; ///< seconds
    const float colour_;              ///< 1 at full force
    float swell_ = 1;
    std::optional<Wave> wave_;
    Filter low_, high_, band_;
};

} // namespace sound
