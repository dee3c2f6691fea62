#pragma once

#include <array>
#include <string_view>

namespace picture {

/// What lies behind the things that a camera draws.
enum class Clear {
    Sky, ///< the sky of the scene's light
    Colour,
    Depth, ///< the picture of the cameras before it, which it never cuts into
    Nothing
};
constexpr auto NamesOf(Clear) {
    return std::to_array<std::string_view>({"Sky", "Colour", "Depth", "Nothing"});
}

} // namespace picture
