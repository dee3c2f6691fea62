#pragma once

#include "engine/sound/synth/Mix.h"
#include "engine/sound/synth/recipes/Recipe.h"

namespace sound {

/// The last steps, which every sound takes: distance, room, drive, an end without a click, loudness.
void Finish(Mix& mix, const SoundRecipe& recipe);

} // namespace sound
