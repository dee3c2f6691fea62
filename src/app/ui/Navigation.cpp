#include "app/ui/Navigation.h"

#include "app/UpperFloors.h"
#include "core/GameUtil.h"

using enum PanelName;

void Navigation::ShowTipPane(TipItem item) {
    tipItem = std::move(item);
    Open(BuyTipPanel);
}

void Navigation::HideTipPane() {
    tipItem.reset();
    Close(BuyTipPanel);
}

void Navigation::ShowLevelTipPanel(TipItem item) {
    tipItem = std::move(item);
    Open(LevelTipPanel);
}

void Navigation::HideLevelTipPanel() {
    tipItem.reset();
    Close(LevelTipPanel, true);
}

void Navigation::ShowUseGpsWindow(TipItem item) {
    tipItem = std::move(item);
    Open(GPSWindow);
}

void Navigation::HideUseGpsWindow() {
    tipItem.reset();
    Close(GPSWindow);
}

void Navigation::ShowSkipTimeWindow(TipItem item) {
    upTipItem = std::move(item);
    Open(SkipTimeWindow);
}

void Navigation::HideSkipTimeWindow() {
    upTipItem.reset();
    Close(SkipTimeWindow);
}

void Navigation::ShowActivityWindow(ActivityInfoItem item) {
    activityInfoItem = item;
    Open(ActivityInfoWindow);
}

void Navigation::ShowPassPanel(bool fromHome) {
    IsHome = fromHome;
    Open(GamePassPanel);
}

void Navigation::HidePassPanel() {
    Close(GamePassPanel);
    Open(IsHome ? HomePanel : NewChoosePanel);
}

void Navigation::HideNewRankPanel() {
    if (rankMode == RankMode::PVP_Solo || rankMode == RankMode::PVP_Multi)
        Open(PVPPanel);
    else if (rankMode == RankMode::AGENT_Normal)
        Open(ActivityPanel);
}

void Navigation::ShowBuyDiamondWindow(BuyActionItem item) {
    buyActionItem = std::move(item);
    Open(DiamondWindow);
    UpperFloors::Get().LogPage(PageType::NotEnoughDiamondsPage);
}

void Navigation::HideBuyDiamondWindow() {
    buyActionItem.reset();
    Close(DiamondWindow, true);
}

void Navigation::ShowBuyCoinWindow(BuyActionItem item) {
    buyActionItem = std::move(item);
    Open(MoneyWindow);
    UpperFloors::Get().LogPage(PageType::NotEnoughCoinsPage);
}

void Navigation::HideBuyCoinWindow() {
    buyActionItem.reset();
    Close(MoneyWindow, true);
}

void Navigation::ShowShopPanelByIndex(int tab) { Open(ShopPanel, ShopPanelItem{.selectIndex = tab}); }

void Navigation::ShowPowerWindow(ActionItem item) {
    buyPowerAction = std::move(item);
    Open(PowerWindow);
}

void Navigation::HidePowerWindow() {
    buyPowerAction.reset();
    Close(PowerWindow, true);
}

void Navigation::ShowAresPanel(AresPanelTiaozhuan from) {
    Acttype = from;
    Open(ArsenalPanel);
}

void Navigation::HideAresPanel() {
    Open(Acttype == AresPanelTiaozhuan::Home       ? HomePanel
         : Acttype == AresPanelTiaozhuan::Activity ? ActivityPanel
                                                   : EquipmentPanel);
}

void Navigation::ShowShengJiPanel(TiaoZhuanType reason, std::string weaponId) {
    selectWeaponId = std::move(weaponId);
    tiaoZhuanType = reason;
    Open(ShengjiPanel);
}

void Navigation::HideShengJiPanel() {
    tiaoZhuanType = TiaoZhuanType::None;
    selectWeaponId.clear();
    Close(ShengjiPanel);
}

void Navigation::ShowWuQiKuPanel(std::string weaponId) {
    const auto type = static_cast<WeaponType>(GameUtil::ToInt(weaponId) / 100);
    selectWeaponId_SJToWQ = std::move(weaponId);
    Open(WuqikuPanel, WuqiKuWindowItem{.weapontype = type});
}

void Navigation::HideWuQiKuPanel() {
    selectWeaponId_SJToWQ.clear();
    Close(WuqikuPanel);
}

void Navigation::ShowPvpShopPanel(bool fromPvp) {
    Open(PvpShopPanel);
    isPVP = fromPvp;
}

void Navigation::HidePvpShopPanel() { Open(isPVP ? PVPPanel : ActivityPanel); }

void Navigation::ShowActivityPanel(bool fromHome) {
    inHomeToAct = fromHome;
    Open(ActivityPanel);
}

void Navigation::HideActivityPanel() { Open(inHomeToAct ? HomePanel : NewChoosePanel); }

void Navigation::ShowEquimentPanel(ToEquimentPanel from) {
    Open(EquipmentPanel);
    to = from;
}

void Navigation::HideEquimentPanel() {
    Open(to == ToEquimentPanel::PVP        ? PVPPanel
         : to == ToEquimentPanel::Activity ? ActivityPanel
         : to == ToEquimentPanel::Choose   ? NewChoosePanel
                                           : HomePanel);
}

void Navigation::ShowWeaponTrial(MissionType mode, std::shared_ptr<WeaponTrial> weapon, bool isFree,
                                 bool isReplenish) {
    Open(ActivityWeaponWindow, ActivityWeaponWindowItem{mode, std::move(weapon), isFree, isReplenish});
}
