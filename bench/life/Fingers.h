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

std::vector<PanelName> OpenWindows();
std::string Names(const std::vector<PanelName>& windows);
