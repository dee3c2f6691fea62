#pragma once

#include "app/ui/Payloads.h"
#include "core/Types.h"

struct ActivityEntity;
struct ExMissionEntity;
struct ShopEntity;
struct SidetaskEntity;

/// Why one screen leads to another.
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
enum class AresPanelTiaozhuan { Home, Activity, Equipment };
enum class ToEquimentPanel { Home, PVP, Activity, Choose };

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

/// The ways between screens: each operation keeps what the opened window asks for, and where its back button
/// leads. Whoever leaves a window hides it.
class Navigation {
public:
    virtual ~Navigation() = default;

    std::optional<TipItem> tipItem; ///< of the window that asks now
    std::optional<TipItem> upTipItem;
    std::optional<BuyActionItem> buyActionItem;
    std::optional<ActionItem> buyPowerAction;
    std::optional<ActivityInfoItem> activityInfoItem;

    TiaoZhuanType tiaoZhuanType = TiaoZhuanType::None;
    std::string selectWeaponId, selectWeaponId_SJToWQ;
    WeaponType uIweaponType = WeaponType::Sniper, wepontype = WeaponType::Sniper;
    SelectType uiType = SelectType::Main;
    const MissionEntity* curmissionEntity = nullptr;
    const SidetaskEntity* sideEntity = nullptr;
    const ExMissionEntity* exEntity = nullptr;
    int pvpChapter = 1;
    RankMode rankMode = RankMode::NONE;
    ActivityType activityType = ActivityType::None, curActivityType = ActivityType::None;
    int PassIndex = 0;
    bool GameTurnGamePass = false;
    bool IsHome = false, inHomeToAct = true, isPVP = false;
    ToEquimentPanel to = ToEquimentPanel::Home;
    AresPanelTiaozhuan Acttype = AresPanelTiaozhuan::Home;
    bool autoGamePassWindowShowed = false, autoChrisWindowShowed = false, chooseShowTrans = false;

    void ShowTipPane(TipItem item);
    void HideTipPane();
    void ShowLevelTipPanel(TipItem item);
    void HideLevelTipPanel();
    void ShowUseGpsWindow(TipItem item);
    void HideUseGpsWindow();
    void ShowSkipTimeWindow(TipItem item);
    void HideSkipTimeWindow();
    void ShowActivityWindow(ActivityInfoItem item);
    void ShowPassPanel(bool fromHome);
    void HidePassPanel();
    void SetMode(RankMode mode) { rankMode = mode; }
    void HideNewRankPanel();
    void ShowBuyDiamondWindow(BuyActionItem item);
    void HideBuyDiamondWindow();
    void ShowBuyCoinWindow(BuyActionItem item);
    void HideBuyCoinWindow();
    void ShowShopPanelByIndex(int tab);
    void ShowPowerWindow(ActionItem item);
    void HidePowerWindow();
    void ShowAresPanel(AresPanelTiaozhuan from);
    void HideAresPanel();
    void ShowShengJiPanel(TiaoZhuanType reason, std::string weaponId);
    void HideShengJiPanel();
    void ShowWuQiKuPanel(std::string weaponId);
    void HideWuQiKuPanel();
    void ShowPvpShopPanel(bool fromPvp);
    void HidePvpShopPanel();
    void ShowActivityPanel(bool fromHome);
    void HideActivityPanel();
    void ShowEquimentPanel(ToEquimentPanel from);
    void HideEquimentPanel();
    void ShowWeaponTrial(MissionType mode, std::shared_ptr<WeaponTrial> weapon, bool isFree,
                         bool isReplenish);

protected:
    virtual void Open(PanelName panel, ActionItemBase payload = {}) = 0;
    virtual void Close(PanelName panel, bool destroy = false) = 0;
};
