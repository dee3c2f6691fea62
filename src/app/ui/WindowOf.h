#pragma once

#include "core/PanelName.h"

#include <optional>

namespace ui {
class Object;
}

std::optional<PanelName> WindowOf(const ui::Object& part); ///< in which it stands

bool IsOfFight(PanelName window); ///< shown in a mission alone, or from one station of a run to the next
