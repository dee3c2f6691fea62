#pragma once

#include <cstdint>
#include <initializer_list>
#include <string_view>

/// Names of the 32 layers on which scene objects stand. The game names them once at its start.
namespace layers {
constexpr std::uint32_t All = ~0u;

void SetName(int layer, std::string_view name);
std::string_view NameOf(int layer); ///< empty when it has none
int Find(std::string_view name);    ///< -1 when there is none
/// One bit for each named layer; an unknown name throws.
std::uint32_t Mask(std::initializer_list<std::string_view> names);
} // namespace layers
