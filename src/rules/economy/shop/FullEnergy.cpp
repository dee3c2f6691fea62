/*
 * Refuses goods with energy only when the player already holds the most; where some would still
 * fit, they pass. The answer stays true even if the window for the tip is not there.
 */
#include "rules/economy/shop/FullEnergy.h"

#include "app/ui/FairyUIManager.h"
#include "app/ui/FloatingTip.h"
#include "core/PanelName.h"
#include "rules/economy/ItemManager.h"

bool RefusesEnergy(const RewardList& goods) {
    const auto isEnergy = [](const GetRewardItem& piece) { return piece.id == NameOf(ItemType::Power); };
    if (ItemManager::Instance()->GetItem(ItemType::Power) < ItemManager::MostPower ||
        std::ranges::none_of(goods, isEnergy))
        return false;
    if (ui::Group* bar = FairyUIManager::Instance()->GetPanelObj(PanelName::ZhuangtaiWindow))
        ShowFloatingTip(*bar, Texts::Say("PowerMax_key"));
    return true;
}
