#pragma once

namespace ui {
class Group;
}

// After these presses, something else may stand under the finger, which a double click does not mean. The
// window takes no touch for a moment.

void RestAfterTrade(ui::Group& window);   ///< has paid, or has taken what was paid for
void RestAfterOpening(ui::Group& window); ///< has opened it: a screen each time, others at their first show
