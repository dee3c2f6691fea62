#pragma once

#include "engine/sound/synth/recipes/Recipe.h"

namespace sound {

/// One note of a piece.
struct Played {
    std::string instrument;
    int bar = 0;
    int pitch = 0;          ///< as MIDI number, 0 for drums
    float step = 0;         ///< in the bar
    float length = 1;       ///< steps
    float level = 0;        ///< dB
    bool isMelody = false;  ///< written as a note, not a chord tone from a pattern
    std::vector<int> chord; ///< pitch classes, root first
};

/// Throws std::logic_error for a chord, note, section or length that does not fit.
std::vector<Played> Arrange(const Piece& piece, const Recipes& recipes);

} // namespace sound
