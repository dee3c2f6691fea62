/*
 * Sells 10 energy for 30 diamonds after a yes or no. The text and the purchase read the same two
 * constants, so the question names what Buy charges and grants.
 */
#include "screens/economy/refills/PowerAddWindow.h"

#include "app/ui/FairyUIManager.h"
#include "rules/economy/ItemManager.h"

FIELDS(PowerAddWindow, text_info, btn_ok, btn_quit)

namespace {
constexpr int TopUpPrice = 30, TopUpEnergy = 10;
}

void PowerAddWindow::OnAddEvent() {
    OnDecision(btn_ok, &PowerAddWindow::Buy);
    OnClick(btn_quit, &PowerAddWindow::HideCurPanel, UISound::Cancel);
}

void PowerAddWindow::OnLanguageChange() {
    text_info->SetText(
        Texts::Say("popup_energy_desc", {std::to_string(TopUpPrice), std::to_string(TopUpEnergy)}));
}

void PowerAddWindow::Buy() {
    ItemManager& items = *ItemManager::Instance();
    const auto grant = [&] { items.AddItem(ItemType::Power, TopUpEnergy, true); };
    if (items.Lacks(ItemType::Diamond, TopUpPrice))
        return HideCurPanel();
    // When Cost refuses, the decision is taken back and the window stays open; a plain lack of
    // diamonds has already closed it above.
    if (!items.Cost(ItemType::Diamond, TopUpPrice, grant, {}, CostType::BuyPower,
                    {ItemManager::GetItemTypeString(TopUpEnergy, NameOf(ItemType::Power), false)}))
        return UndoDecision();
    // Looked up after the purchase, so the tip tells that the energy has now reached its limit.
    if (items.GetItem(ItemType::Power) >= ItemManager::MostPower)
        FairyUIManager::Instance()->ShowTipWindow("tip_energy_01");
    HideCurPanel();
}
