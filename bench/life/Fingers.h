#pragma once

#include "core/PanelName.h"
#include "core/PanelNameCount.h"
#include "engine/ui/Root.h"

#include <string>
#include <vector>

/// Something on the screen that a finger could press now.
struct Pressable {
    Ref<ui::Object> object;
    PanelName window{};
    std::string name; ///< "HomePanel.btn_campaign", "ShopPanel.list_daily[3]"
};

/// Found by walking the windows, the lowest first.
std::vector<Pressable> Pressables(const ui::Root& root);

/// The name of what a finger there would press; empty when there is nothing.
std::string PressableAt(const ui::Root& root, glm::vec2 point);

std::vector<PanelName> OpenWindows();
std::string Names(const std::vector<PanelName>& windows);

/// They work when they are shown, but nothing in the game shows them: no rule calls for them, their festival
/// is over, or the host does not want them.
bool HasNoDoor(PanelName window);
