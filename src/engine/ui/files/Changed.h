#pragma once

#include <cstdint>

namespace ui {

inline std::uint64_t changes = 1;
/// Tells that something on the screen looks different from now on.
inline void Changed() { ++changes; }

} // namespace ui
