#pragma once

#include "app/ui/PanelTable.h"
#include "core/Types.h"

#include <functional>
#include <string>
#include <vector>

struct MissionEntity;

// What windows are opened with: `ShowPanelNew(PanelName::TipWindow, TipWindowItem{..})`.

struct ActionItemBase {
    virtual ~ActionItemBase() = default;
};

using PanelAction = std::function<void()>;

struct TipWindowItem : ActionItemBase {
    std::string languageID;
    std::string key;                  ///< stands in for "{0}"
    std::vector<std::string> Keylist; ///< whole texts, one after the other, in place of the one above
};

/// One line of the reward window.
struct GetRewardItem {
    GetRewardType getRewardType = GetRewardType::Item;
    std::string id; ///< name of an ItemType, or id of a weapon, a piece of gear, a car
    int getCount = 0;
};

struct GetRewardWindowItem : ActionItemBase {
    std::vector<GetRewardItem> listGetRewardItems;
    PanelAction closeAction;
    std::string titleString;
    std::string descString; ///< below the lines
    bool fullpowerShow = false;
};

struct MissOutWindowItem : ActionItemBase {
    PanelName panel{}; ///< goes too when the player lets the offer go
};

struct CGMaskPanelItem : ActionItemBase {
    int id = 0;          ///< of the cutscene
    int cGPanelType = 1; ///< which mask: 0, 1, or 2 for none
};

struct CGPanelItem : ActionItemBase {
    std::string descId; ///< text id of the caption
    bool autoClose = false;
    PanelAction showComplete, hideStart;
};

struct NewSpinPanelItem : ActionItemBase {
    int chapter = 0, level = 0;
};

struct ShopPanelItem : ActionItemBase {
    int selectIndex = 0; ///< tab
};

struct WuqiKuWindowItem : ActionItemBase {
    WeaponType weaponType = WeaponType::Sniper;
};

/// Questions and parameters that the window manager keeps while their window is open.
struct TipItem {
    std::string info, itemInfo;
    const MissionEntity* entity = nullptr;
    PanelAction yesAction, noAction;
    std::vector<bool> gunCheck, maxgunCheck;
    int gunCheckType = 0;
};
