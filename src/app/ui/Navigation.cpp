/*
 * Keeps the stack of visited screens and the records that pop-up windows read while they are open.
 * GoTo, GoBack and ReturnTo change way_ first and then show its last stop through the virtual
 * Open; leaving a library for the mission below loads a scene instead. The Show and Hide pairs
 * work beside the stack: they fill or clear a record and call Open or Close.
 */
#include "app/ui/Navigation.h"

#include "app/GameController.h"
#include "app/UpperFloors.h"
#include "app/loading/LoadingSceneManager.h"
#include "app/ui/FairyUIManager.h"
#include "app/ui/payloads/Shops.h"
#include "app/ui/payloads/Weapons.h"
#include "core/PanelName.h"
#include "engine/ui/Root.h"

using enum PanelName;

// --- The way

/// A double click does not reach into what its first press has opened. Who goes back may go on at once, and
/// so may who comes from a loading screen.
void Navigation::GoTo(PanelName screen, TiaoZhuanType reason, ActionItemBase payload) {
    // Read before way_ changes. A screen opened upon itself replaces its own stop, so one GoBack
    // still leaves it and the stack does not grow.
    const bool isShownAnew = !way_.empty() && way_.back().screen == screen;
    if (screen == HomePanel)
        way_.clear();
    else if (isShownAnew)
        way_.pop_back();
    way_.push_back({screen, reason, std::move(payload)});
    ShowLastStop();
    if (isShownAnew || LoadingSceneManager::IsLoading())
        return;
    if (ui::Group* opened = FairyUIManager::Instance()->GetPanelObj(screen))
        ui::Root::Current().Came(*opened);
}

void Navigation::GoBack() {
    if (LoadingSceneManager::IsLoading())
        return;
    // Has to be read before the pop below, since the reason is that of the stop which is about to
    // go.
    const bool hasMissionBelow =
        CurTiaoZhuanType() == TiaoZhuanType::MissionBiefingToWuqiku &&
        !GameController::Instance()->GetStage().scene.empty(); // a run ends on leaving
    if (!way_.empty())
        way_.pop_back();
    if (hasMissionBelow)
        LoadingSceneManager::LoadScene();
    else if (way_.empty())
        GoTo(HomePanel);
    else
        ShowLastStop();
}

void Navigation::ReturnTo(PanelName screen, TiaoZhuanType reason, ActionItemBase payload) {
    // Searches from the end, so the latest visit counts. The base of a reverse iterator lies one
    // past its element, hence the prev: the found stop goes as well, and GoTo lays it anew with
    // the new reason and payload. From HomePanel, WuqikuPanel, ShopPanel, a return to WuqikuPanel
    // leaves HomePanel, WuqikuPanel.
    const auto later = std::ranges::find(way_.rbegin(), way_.rend(), screen, &Stop::screen);
    if (later != way_.rend())
        way_.erase(std::prev(later.base()), way_.end());
    GoTo(screen, reason, std::move(payload));
}

/// On the way into a mission the screen that is left still shows, and is not the last one any more.
void Navigation::Remember(ActionItemBase payload) {
    const bool isLeft =
        LoadingSceneManager::IsLoading() && LoadingSceneManager::Instance()->loadType == LoadType::Scene;
    if (!way_.empty() && !isLeft)
        way_.back().payload = std::move(payload);
}

TiaoZhuanType Navigation::CurTiaoZhuanType() const {
    return way_.empty() ? TiaoZhuanType::None : way_.back().reason;
}

// Needs at least one stop. The payload is copied and not moved, because the stop has to keep it
// for a later GoBack.
void Navigation::ShowLastStop() { Open(way_.back().screen, way_.back().payload); }

// --- What windows ask for

void Navigation::ShowTipPane(TipItem item) {
    // The record is set before Open, because Open runs the window's BeginShow before it returns.
    // BuyTipPanel, LevelTipPanel and GPSWindow share this one record, so a second of them replaces
    // what the first was opened with.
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
    // With true the window is ended at once, without its hide animation, and the next show builds
    // a new one.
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

void Navigation::ShowShopPanelByIndex(int tab) {
    GoTo(ShopPanel, TiaoZhuanType::None, ShopPanelItem{.selectIndex = tab});
}

void Navigation::ShowPowerWindow(ActionItem item) {
    buyPowerAction = std::move(item);
    Open(PowerWindow);
}

void Navigation::HidePowerWindow() {
    buyPowerAction.reset();
    Close(PowerWindow, true);
}

void Navigation::ShowWeaponTrial(MissionType mode, std::shared_ptr<WeaponTrial> weapon, bool isFree,
                                 bool isReplenish) {
    Open(ActivityWeaponWindow, ActivityWeaponWindowItem{mode, std::move(weapon), isFree, isReplenish});
}
