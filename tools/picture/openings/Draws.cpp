#include "Opening.h"

#include "rules/arsenal/gear/EquipmentManager.h"
#include "rules/economy/draws/LotteryManager.h"

namespace {

GetrewardItem OpenedBoxes(GetTreasureType type, bool ten) {
    return {EquipmentManager::Instance()->GetRewardList(type, ten), ten, type};
}

const Opening oneBox(PanelName::SupplyBoxOpenPanel, "",
                     [] { return OpenedBoxes(GetTreasureType::NormalTreasure, false); });
const Opening tenBoxes(PanelName::SupplyBoxOpenPanel, "ten",
                       [] { return OpenedBoxes(GetTreasureType::SpecialTreasure, true); });

const Opening luckySpin(PanelName::NewSpinPanel, "", [] { return NewSpinPanelItem{1, 6}; });

const Opening grandWeapon(PanelName::DescWindow, "",
                          [] { return DescWindowItem{LotteryManager::Instance()->GetNineItemSnatch()}; });
const Opening grandPiece(PanelName::DescWindow, "gear", [] { return DescWindowItem{{.id = "3"}}; });

} // namespace
