#pragma once

#include "app/ItemSnatch.h"
#include "app/ui/PanelTable.h"
#include "core/Types.h"
#include "engine/base/Ref.h"

#include <any>
#include <functional>
#include <memory>
#include <string>
#include <vector>

class SceneObject;
struct EquipmentEntity;
struct GameTipEntity;
struct LevelEntity;
struct MissionEntity;
struct Player;
struct PvpRankEntity;
struct SugarShopEntity;
struct WantedManEntity;
struct WeaponData;
struct WeaponTrial;

/// What a window is opened with: one of the records below, or nothing.
///     ShowPanelNew(PanelName::TipWindow, TipWindowItem{.languageID = "event_noround"})
using ActionItemBase = std::any;
using PanelAction = std::function<void()>;

// --- Messages and rewards

struct TipWindowItem {
    std::string languageID{};
    std::string key{};                  ///< stands in for "{0}"
    std::vector<std::string> Keylist{}; ///< whole texts, one after the other, in place of the one above
};

/// One line of the reward window.
struct GetRewardItem {
    GetRewardType getRewardType = GetRewardType::Item;
    std::string id{}; ///< name of an ItemType, or id of a weapon, a piece of gear, a car
    int getCount = 0;
};

struct GetRewardWindowItem {
    std::vector<GetRewardItem> listGetRewardItems{};
    PanelAction closeAction{};
    std::string titleString{};
    std::string descString{}; ///< below the lines
    bool fullpowerShow = false;
};

enum class GetTreasureType { None = -1, NormalTreasure, SpecialTreasure };

/// What came out of supply boxes. Not a GetRewardItem.
struct GetrewardItem {
    std::vector<ItemSnatch> ItemList{};
    bool isten = false;
    GetTreasureType type = GetTreasureType::None;
};

struct MissOutWindowItem {
    PanelName panel{}; ///< goes too when the player lets the offer go
};

struct GameTipWindowItem {
    const GameTipEntity* entity = nullptr;
    PanelAction closeAction{};
};

struct AnnoWindowItem {
    std::string rewardCode{};
};

struct DescWindowItem {
    ItemSnatch Item{};
};

// --- Cutscenes and chapters

enum class CGPanelType { Com_Mask1, Com_Mask2, None };

struct CGMaskPanelItem {
    CGPanelType panelType = CGPanelType::Com_Mask1;
    int CGid = 0;
};

struct CGPanelItem {
    std::string descId{}; ///< text id of the caption
    bool autoClose = false;
    PanelAction showStart{}, showComplete{}, hideStart{}, hideComplete{};
};

struct ChapterOverPanelItem {
    PanelAction closeAction{};
    const WantedManEntity* manEntity = nullptr;
};

struct ChapterStartPanelItem {
    PanelAction closeAction{};
    const MissionEntity* missionEntity = nullptr; ///< whose wanted people are shown
    const LevelEntity* levelEntity = nullptr;
    bool isMax = false; ///< the chapter before was the last one
};

// --- Economy

struct NewSpinPanelItem {
    int chapter = 0, level = 0;
};

struct ShopPanelItem {
    int selectIndex = 0; ///< tab
};

struct SugarShopBuyTipWindowItem {
    const SugarShopEntity* entity = nullptr;
};

struct PvpShopBuyTipWindowItem {
    std::string infoStr{}, itemStr{};
    PanelAction yesAction{};
};

// --- Weapons and gear

enum class WeaponShowGunType { Normal, Vip, Daily };

struct NewWeaponShowItem {
    WeaponShowGunType Guntype = WeaponShowGunType::Normal;
    std::string WeaponId{};
    float offered = 1; ///< share of the price
    PanelAction CloseAction{};
};

struct WuqiKuWindowItem {
    WeaponType weapontype = WeaponType::Sniper;
    std::string weaponID{}; ///< the one to begin with, whatever the reason wants
};

struct ShengjiPanelItem {
    const MissionEntity* entity = nullptr;            ///< whose demands count, or else the next one's
    std::string weaponID{};                           ///< or else the one in hand
    ComponentCategory part = ComponentCategory::none; ///< that is chosen
};

struct WeaponTipWindowItem {
    PanelAction yesAction{}; ///< begins the level all the same
    WeaponClassify classify = WeaponClassify::Sniper;
};

struct WeaponWindowItem {
    std::string weaponID{};
};

struct WeaponFreeWindowBase {
    std::vector<std::shared_ptr<WeaponData>> trailWeaponDataList{};
};

struct ActivityWeaponWindowItem {
    MissionType missionType = MissionType::Main;
    std::shared_ptr<WeaponTrial> weaponTrial{};
    bool isFree = false;
    bool isReplenish = false; ///< the trial weapon is empty and is offered again
};

struct UpDiscountWindowItem {
    ComponentCategory updiscountCategory = ComponentCategory::none;
};

struct PartUpWindowBase {
    std::string curWeaponId{};
    std::vector<ComponentCategory> needUpList{};
};

struct PartAdsWindowBase {
    PanelAction CloseAction{};
};

struct EqupmentItem {
    std::string id{};
    bool IsBeWear = false;
    Ref<SceneObject> Player{}; ///< the figure that wears it
    bool Guid = false;         ///< the guide led here
};

struct EquipmentWindowItem {
    std::vector<const EquipmentEntity*> SuitLsit{};
    std::string url{}; ///< icon of what no figure can wear
    std::string id{};
    int suit = -1;
};

// --- Modes

struct RandomAttWindowItem {
    int showAnimType = 0; ///< cards turn: 1 at once, 2 together, 3 one after the other, 4 when touched
};

struct AvtivityWaringItem {
    int StartGameIndex = 0; ///< region
};

struct Com_GambleGetGunItem {
    std::string Gun{}; ///< reward code
};

struct GambleLoseWindowItem {
    bool win = false;
};

struct PvpTabWindowItem {
    bool die = false, isTab = false, playshow = false;
};

struct PVPupPanelItem {
    bool isPvpOver = false;
    ::PvpMode PvpMode = ::PvpMode::Solo;
    int oldScore = 0, newScore = 0, addScore = 0;
    bool win = false;
    const PvpRankEntity* pvpRankEntity = nullptr; ///< before the match
};

struct PvpLevelUpPanelItem {
    PanelAction closeAction{};
    std::string iconUrl{};
};

// --- The player

struct CountryWindowItem {
    PanelAction closeAction{};
};

struct UseDescWindowItem {
    std::shared_ptr<const Player> player{};
    RankMode mode = RankMode::NONE;
};

// --- Questions and parameters that the window manager keeps while their window is open

struct TipItem {
    std::string info{}, itemInfo{};
    const MissionEntity* entity = nullptr;
    PanelAction yesAction{}, noAction{};
    std::vector<bool> gunCheck{}, maxgunCheck{};
    int gunCheckType = 0;
};
