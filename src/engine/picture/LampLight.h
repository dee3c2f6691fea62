#pragma once

#include "engine/models/Model.h"

#include <vector>

namespace picture {

inline constexpr float lampArea =
    256; ///< Metres: edge of the ground that lamps can light, around the origin.
inline constexpr int lampPixels = 512;   ///< Edge of the map.
inline constexpr float lampCeiling = 51; ///< Metres: the highest ground that a lamp can light.

/// Light of lamps as a map of the ground; its first pixel is the corner at -x, -z. Each pixel holds the
/// brightness and how high the ground lies there, as a share of `lampCeiling`. Lamps beside the map are left
/// out.
std::vector<glm::u8vec2> LampLight(const std::vector<models::Lamp>& lamps);

} // namespace picture
