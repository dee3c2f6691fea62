#pragma once

#include "app/ui/PanelAction.h"

namespace ui {
class Group;
}

/// A text that floats up over a window and fades. Later ones push it up.
void ShowFloatingTip(ui::Group& window, const std::string& text, PanelAction end = {});
