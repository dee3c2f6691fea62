#pragma once

#include "engine/sound/synth/Mix.h"
#include "engine/sound/synth/recipes/Recipe.h"

namespace sound {

/// The same recipe gives the same samples. Both throw std::logic_error for a recipe that cannot sound.
Mix Render(const SoundRecipe& recipe);
Mix Render(const Piece& piece, const Recipes& recipes);

} // namespace sound
