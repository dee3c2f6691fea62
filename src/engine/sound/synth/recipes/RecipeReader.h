#pragma once

#include "engine/sound/synth/recipes/Recipe.h"

#include <filesystem>

namespace sound {

/// All recipes of a folder. Its README.md tells how they are written. Throws std::runtime_error with file,
/// line and reason.
Recipes ReadRecipes(const std::filesystem::path& folder);

} // namespace sound
