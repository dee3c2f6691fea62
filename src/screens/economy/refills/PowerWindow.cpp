/*
 * Sells energy for a film or for diamonds and then repeats the action that had failed without it.
 * DoShowAnimation takes that action from FairyUIManager, and both offers end in Refill, which adds
 * the energy, runs the action once and closes unless the window has been given a new one.
 * OnDestroyed clears the manager's copy.
 */
#include "screens/economy/refills/PowerWindow.h"

#include "app/audio/AudioManager.h"
#include "app/ui/FairyUIManager.h"
#include "data/rows/Economy.h"
#include "rules/economy/ItemManager.h"
#include "rules/economy/RefillTimer.h"
#include "rules/economy/shop/RewardManager.h"
#include "rules/economy/shop/ShopManager.h"
#include "rules/services/QVSDKManager.h"
#include "screens/frontend/home/Balloon.h"

FIELDS(PowerWindow, lab_ads, lab_mid, text_note, btn_quit, close)

namespace {
constexpr int EnergyPlacement = -7;
// A film brings 1 energy; 60 diamonds bring 10. The cards and the purchases use the same
// constants, so what is shown is what is charged.
constexpr int FilmEnergy = 1, BoughtEnergy = 10, EnergyPrice = 60;

int EnergyIn(const ShopEntity& row) {
    const RewardList goods(row.code);
    // Counts the first energy piece of the row and gives 0 when there is none.
    const auto energy = std::ranges::find(goods, NameOf(ItemType::Power), &GetRewardItem::id);
    return energy == goods.end() ? 0 : energy->getCount;
}

/// Where a film still brings more today.
std::string SayBetterFilm() {
    ShopManager& shop = *ShopManager::Instance();
    // The first fitting deal wins, and the balloon is named only when no deal fits. Both must beat
    // the 1 energy of the film here, so a deal with exactly 1 is passed over.
    for (const ShopEntity* row : shop.DailyDeals())
        if (MemberOf<ShopPriceType>(row->priceType) == ShopPriceType::Ads && EnergyIn(*row) > FilmEnergy &&
            !shop.IsSoldOut(*row))
            return Texts::Say("power_in_shop", {std::to_string(EnergyIn(*row))});
    const RewardManager& gifts = *RewardManager::Instance();
    return Balloon::IsAround() && gifts.itemType == ItemType::Power && gifts.ballonGiftRewardNum > FilmEnergy
               ? Texts::Say("power_by_balloon", {std::to_string(gifts.ballonGiftRewardNum)})
               : "";
}

} // namespace

void PowerWindow::OnAddEvent() {
    lab_ads.Show(ItemType::Power, FilmEnergy);
    lab_mid.Show(ItemType::Power, BoughtEnergy, EnergyPrice);
    OnClick(lab_ads.btn_buy, [this] {
        QVSDKManager::Instance()->ShowAdAndVideo(EnergyPlacement, WhileAlive([this] {
                                                     AudioManager::Instance()->PlaySound(UISound::Click);
                                                     Refill(FilmEnergy);
                                                 }));
    });
    OnClick(lab_mid.btn_buy, [this] {
        ItemManager::Instance()->Cost(
            ItemType::Diamond, EnergyPrice, [this] { Refill(BoughtEnergy); }, {}, CostType::BuyPower,
            {ItemManager::GetItemTypeString(BoughtEnergy, NameOf(ItemType::Power), false)});
    });
    OnClick(btn_quit, &PowerWindow::Close, UISound::Cancel);
}

void PowerWindow::DoShowAnimation() {
    buyPowerAction_ = FairyUIManager::Instance()->buyPowerAction;
    if (!buyPowerAction_)
        CloseForLackOfPayload();
    // Worked out once per showing, because OnFrame sets the note in every frame and would
    // otherwise search the shop each time.
    betterFilm_ = SayBetterFilm();
}

void PowerWindow::OnFrame() {
    text_note->SetText(PowerManager::Instance()->SayNextTime("power_full") +
                       (betterFilm_.empty() ? "" : "\n" + betterFilm_));
}

/// A retry that still finds too little shows this window anew, and then it stays.
void PowerWindow::Refill(int energy) {
    // The energy must be there before the action is tried again.
    ItemManager::Instance()->AddItem(ItemType::Power, energy);
    // The action may end this window, so self is asked before a member is read again.
    const Ref<PowerWindow> self(this);
    // Emptied before the call, so that an action found here afterwards can only be a new one, set
    // while the old one ran.
    if (const auto start = std::exchange(buyPowerAction_, {}); start && start->yesAction)
        start->yesAction();
    if (self && !buyPowerAction_)
        Close();
}

void PowerWindow::Close() {
    HideAfter(close, [] { FairyUIManager::Instance()->HidePowerWindow(); });
}

/// The scene that a retry loads may end the window before its closing has.
void PowerWindow::OnDestroyed() {
    // The manager may already be gone when the window ends.
    if (FairyUIManager* windows = FairyUIManager::Instance())
        windows->buyPowerAction.reset();
}
