#pragma once

namespace ui {
class Group;
}

/// For a press that has paid, or has taken what was paid for: another price may stand under the finger now,
/// which a double click does not mean. The window takes no touch for a moment.
void RestAfterTrade(ui::Group& window);
