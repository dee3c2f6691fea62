#pragma once

#include <string>
#include <string_view>

namespace physics {

/// Reads what touches what, one layer a line: number, name, then the layers that it touches, above or itself.
///     11 Layer_Ground
///     8 Layer_Npc Layer_Ground Layer_Npc    # a person touches the ground and others
/// Names the layers, too. Layers that stand in no line touch nothing. Read it before anything is made: until
/// then all layers touch each other. Throws ContentError.
void ReadLayerRules(std::string_view text, const std::string& file);
bool LayersTouch(int first, int second);

} // namespace physics
