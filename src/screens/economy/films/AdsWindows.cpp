/*
 * Runs an offer of items for a film, for which the subclasses supply the reward codes. OnAddEvent
 * lists Shown() and works out Granted() once; the film's callback brings that string to Pay, which
 * counts the film, plays the closing transition and then adds the reward. Declining plays the same
 * transition and adds nothing.
 */
#include "screens/economy/films/AdsWindows.h"

#include "rules/economy/ItemManager.h"
#include "rules/progress/MissionsManager.h"
#include "rules/services/QVSDKManager.h"
#include "rules/side/TowerDefenseMgr.h"

FIELDS(AdsOffer, list_item, btn_ads, btn_close, btn_skip, close)
FIELDS(AdsOffer::Cell, icon, gloader_di, text_num)

namespace {

constexpr int AfterMissionPlacement = -10;
constexpr const char* OfferedCandy = "Item_Candy_80";

/// Twice what the last story level paid.
std::string OfferedCoins(int least = 0) {
    // With a floor of 1500, a level reward of 600 doubles to 1200 and is raised to 1500, while 900
    // gives 1800.
    return "Item_Coin_" +
           std::to_string(std::max(2 * MissionsManager::Instance()->GetDynamicReward(), least));
}

} // namespace

std::string AdsWindow::Granted() const { return "Item_Diamond_10," + OfferedCoins(1500); }

// The same items as in Granted, with the candy first. The inner parentheses make a std::string
// before the candy's char pointer is added; two bare pointers would not add.
std::string AdsSugarWindow::Shown() const { return OfferedCandy + ("," + OfferedCoins()); }
std::string AdsSugarWindow::Granted() const { return OfferedCoins() + "," + OfferedCandy; }

void AdsSugarWindow::CountFilm() const { TowerDefenseMgr::Instance()->SetAdsTime(); }

void AdsOffer::OnAddEvent() {
    list_item.Fill(RewardList(Shown()), {this, &AdsOffer::ShowItem});
    OnClick(btn_ads, [this, code = Granted()] {
        QVSDKManager::Instance()->ShowAdAndVideo(AfterMissionPlacement,
                                                 WhileAlive([this, code] { Pay(code); }));
    });
    OnClick(btn_close, &AdsOffer::Decline, UISound::Cancel);
    OnClick(btn_skip, &AdsOffer::Decline, UISound::Cancel);
}

void AdsOffer::ShowItem(const Cell& cell, const GetRewardItem& item) const {
    cell.icon->SetIcon(ItemManager::GetItemURL(item.id));
    cell.gloader_di->SetIcon(ItemManager::GetItemBGUrl(item.id));
    cell.text_num->SetText("×" + std::to_string(item.getCount));
}

void AdsOffer::Decline() { HideAfter(close, &AdsOffer::DestoryCurPanel); }

void AdsOffer::Pay(const std::string& code) {
    CountFilm();
    // The code is copied into the callback, which runs after Pay has returned.
    HideAfter(close, [this, code] {
        ItemManager::Instance()->AddAllReward(code, true);
        DestoryCurPanel();
    });
}
