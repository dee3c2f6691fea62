#pragma once

#include "app/ui/PanelAction.h"
#include "core/Types.h"

#include <memory>
#include <optional>
#include <string>
#include <vector>

enum class PanelName;
struct ActivityEntity;
struct ExMissionEntity;
struct MissionEntity;
struct ShopEntity;
struct SidetaskEntity;
struct WeaponTrial;

/// Why one screen leads to another. For some of these there is no way yet.
enum class TiaoZhuanType {
    None,
    ChooseToBuyGun,
    ChooseToUpgradeGun,
    WeaponToUpgrade,
    UpgradeToWeapon,
    HomeToUpgrade,
    HomeToWeapon,
    FailToUpgrade,
    FailFreeToUpgradeClip,
    ArsenalToWeapon,
    PVPToWeapon,
    EquipmentToWeapon,
    EquipmentToUpgrade,
    HomeToSugar,
    SupplyToSugar,
    WuqiToSugar,
    JackpotToWeapon,
    ChooseToShowGun,
    MissionBiefingToWuqiku,
    ActivityToIntruder,
    HomeToIntruder
};
enum class SelectType { Main, Special, Side, Exmission }; ///< tab of the level map

struct TipItem {
    std::string info{}, itemInfo{};
    const MissionEntity* entity = nullptr;
    PanelAction yesAction{}, noAction{};
    std::vector<bool> gunCheck{}, maxgunCheck{};
    int gunCheckType = 0;
};

struct ActionItem {
    std::string info{};
    PanelAction yesAction{}, noAction{};
};

struct BuyActionItem {
    std::string info{};
    PanelAction yesAction{}, yesAction_more{};
    int Count1 = 0, Count2 = 0;
    const ShopEntity* minEntity = nullptr;
    const ShopEntity* maxEntity = nullptr;
};

struct ActivityInfoItem {
    const ActivityEntity* activityEntity = nullptr;
};

/// The ways between windows, and the one way back.
///
/// A screen fills the view: hub, map, library, shop and their like (`PanelTable::Screens`). One shows at a
/// time, and each remembers how it was reached:
///     windows.GoTo(PanelName::SugarShopPanel, TiaoZhuanType::WuqiToSugar); // in place of the library
///     windows.GoBack();                                                    // and here that is again
/// GoTo lays a screen upon the others, with the reason and the payload that it is shown with. GoBack takes
/// all three away and shows the screen below with its own, so a detour of any length changes nothing for
/// whoever makes it. Missions do not break the way. The hub lies under everything: who goes there has left
/// the rest. The library that was opened from a briefing lies upon the mission, which waits until GoBack
/// leads into it.
///
/// `ShowPanelNew` of a screen is a GoTo without a reason. Any other window lies above the screen, is not on
/// the way, and is hidden by whoever leaves it. What such windows ask for is kept here while they are open.
class Navigation {
public:
    virtual ~Navigation() = default;

    void GoTo(PanelName screen, TiaoZhuanType reason = TiaoZhuanType::None, ActionItemBase payload = {});
    void GoBack(); ///< to the hub at the latest. Nothing happens while a scene is loaded
    /// For ways that are no detour: out of a mission, or to where a task is done. When the screen lies on the
    /// way already, all that was opened after it is left; otherwise it is a GoTo.
    void ReturnTo(PanelName screen, TiaoZhuanType reason = TiaoZhuanType::None, ActionItemBase payload = {});
    /// The screen that shows comes back from a detour with this payload, in place of its first one.
    void Remember(ActionItemBase payload);
    TiaoZhuanType CurTiaoZhuanType() const; ///< why the screen that shows was opened

    std::optional<TipItem> tipItem; ///< of the window that asks now
    std::optional<TipItem> upTipItem;
    std::optional<BuyActionItem> buyActionItem;
    std::optional<ActionItem> buyPowerAction;
    std::optional<ActivityInfoItem> activityInfoItem;

    SelectType uiType = SelectType::Main;
    const MissionEntity* curmissionEntity = nullptr;
    const SidetaskEntity* sideEntity = nullptr;
    const ExMissionEntity* exEntity = nullptr;
    int pvpChapter = 1;
    RankMode rankMode = RankMode::NONE;
    ActivityType activityType = ActivityType::None, curActivityType = ActivityType::None;
    int PassIndex = 0;
    bool autoGamePassWindowShowed = false, autoChrisWindowShowed = false;

    void ShowTipPane(TipItem item);
    void HideTipPane();
    void ShowLevelTipPanel(TipItem item);
    void HideLevelTipPanel();
    void ShowUseGpsWindow(TipItem item);
    void HideUseGpsWindow();
    void ShowSkipTimeWindow(TipItem item);
    void HideSkipTimeWindow();
    void ShowActivityWindow(ActivityInfoItem item);
    void SetMode(RankMode mode) { rankMode = mode; }
    void ShowBuyDiamondWindow(BuyActionItem item);
    void HideBuyDiamondWindow();
    void ShowBuyCoinWindow(BuyActionItem item);
    void HideBuyCoinWindow();
    void ShowShopPanelByIndex(int tab);
    void ShowPowerWindow(ActionItem item);
    void HidePowerWindow();
    void ShowWeaponTrial(MissionType mode, std::shared_ptr<WeaponTrial> weapon, bool isFree,
                         bool isReplenish);

protected:
    virtual void Open(PanelName panel, ActionItemBase payload = {}) = 0;
    virtual void Close(PanelName panel, bool destroy = false) = 0;

private:
    struct Stop {
        PanelName screen;
        TiaoZhuanType reason;
        ActionItemBase payload;
    };
    void ShowLastStop();

    std::vector<Stop> way_; ///< the last one shows
};
