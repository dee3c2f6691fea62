#pragma once

#include "app/Reward.h"
#include "app/ui/PanelAction.h"

#include <string>
#include <vector>

struct GameTipEntity;

// What dialogs are opened with.

struct TipWindowItem {
    std::string languageID{};
    std::string key{};                  ///< stands in for "{0}"
    std::vector<std::string> Keylist{}; ///< whole texts, one after the other, in place of the one above
};

struct GetRewardWindowItem {
    std::vector<GetRewardItem> listGetRewardItems{};
    PanelAction closeAction{};
    std::string descString{}; ///< below the lines
    bool fullpowerShow = false;
};

struct GameTipWindowItem {
    const GameTipEntity* entity = nullptr;
    PanelAction closeAction{};
};
