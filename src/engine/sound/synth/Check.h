#pragma once

#include "engine/sound/synth/Mix.h"
#include "engine/sound/synth/recipes/Recipe.h"

#include <string>

namespace sound {

/// What an ear would mind in a finished sound: too loud peaks, a click at its end or at the seam of its loop,
/// a loudness that is not the one of its recipe. Empty when all is well.
std::vector<std::string> Faults(const Mix& mix, const SoundRecipe& recipe);

} // namespace sound
