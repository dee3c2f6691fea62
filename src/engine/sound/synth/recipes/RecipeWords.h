#pragma once

#include "engine/sound/synth/recipes/Recipe.h"

#include <span>

namespace sound {

// The words of a recipe, each with its value behind it: `decay 0.3 held`. Whoever reads them throws
// std::invalid_argument for what it does not know.

/// A line: the source, its pitch if it is no noise, and words. `loop` are the seconds of the loop, or 0.
Layer ReadLayer(std::span<const std::string> words, float loop);
void ReadWords(SoundRecipe& sound, std::span<const std::string> words);
void ReadWords(Piece& piece, std::span<const std::string> words);

} // namespace sound
