/*
 * Opens the windows for boxes, spins and the grand prizes. Box contents and the prize weapon come
 * from the game's own managers, the rest is fixed here.
 */
#include "Opening.h"

#include "app/ui/payloads/Boxes.h"
#include "core/PanelName.h"
#include "data/saves/PlayerPrefsMgr.h"
#include "data/tables/ConfigManager.h"
#include "rules/economy/draws/BoxManager.h"
#include "rules/economy/draws/LotteryManager.h"
#include "rules/services/QVSDKManager.h"
#include "screens/economy/jackpot/DescWindow.h"
#include "screens/economy/wheels/NewSpinPanel.h"

namespace {

// The same type and count go into the draw and into the payload, so the window cannot announce ten
// boxes over the content of one.
GetrewardItem OpenedBoxes(GetTreasureType type, bool ten) {
    return {BoxManager::Instance()->GetRewardList(type, ten), ten, type};
}

const Opening oneBox(PanelName::SupplyBoxOpenPanel, "",
                     [] { return OpenedBoxes(GetTreasureType::NormalTreasure, false); });
const Opening tenBoxes(PanelName::SupplyBoxOpenPanel, "ten",
                       [] { return OpenedBoxes(GetTreasureType::SpecialTreasure, true); });

const Opening luckySpin(PanelName::NewSpinPanel, "", [] { return NewSpinPanelItem{1, 6}; });
const Opening greatWheel(PanelName::NewSpinPanel, "diamonds", [] {
    // Marks the normal spin of mission 1, 6 as over, the same pair as in the payload below. That
    // row has to exist, as the pointer is followed unchecked.
    PlayerPrefsMgr::SetNormalSpinisOver(*ConfigManager::Instance()->GetMissionEntity(1, 6));
    QVSDKManager::Instance()->spinCostAd = false;
    return NewSpinPanelItem{1, 6};
});

const Opening grandWeapon(PanelName::DescWindow, "",
                          [] { return DescWindowItem{LotteryManager::Instance()->GetNineItemSnatch()}; });
const Opening grandPiece(PanelName::DescWindow, "gear", [] { return DescWindowItem{{.id = "3"}}; });

} // namespace
