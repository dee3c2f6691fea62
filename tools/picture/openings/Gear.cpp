/*
 * Opens the upgrade window and the preview window for gear. OwnedPiece changes the player's gear
 * until the piece has the wanted level, while Preview only gathers what the window is to show.
 */
#include "Opening.h"

#include "core/PanelName.h"
#include "data/rows/Arsenal.h"
#include "rules/arsenal/gear/EquipmentManager.h"
#include "rules/arsenal/gear/GearLooks.h"
#include "screens/arsenal/gear/EquipmentUpgradeWinow.h"
#include "screens/arsenal/gear/EquipmentWindow.h"

namespace {

EqupmentItem OwnedPiece(const std::string& id, int levels) {
    EquipmentManager& gear = *EquipmentManager::Instance();
    gear.UnlockEquipment(id);
    // A piece that the save has at this level or above is left as it is. The loop ends only
    // because each upgrade raises the level, so the wanted level must be one the piece can reach.
    while (gear.GetDataLevel(id) < levels)
        gear.UpgradeEquipment(id);
    return {.id = id};
}

EquipmentWindowItem Preview(const std::string& id, std::string url = "") {
    // The id has to have an entity, since its Series is read without a check.
    return {EquipmentManager::Instance()->GetSuitList(id), std::move(url), id,
            EquipmentManager::GetEntity(id)->Series};
}

const Opening piece(PanelName::EquipmentUpgradeWinow, "", [] { return OwnedPiece("212", 8); });
const Opening cheapPiece(PanelName::EquipmentUpgradeWinow, "cheap", [] { return OwnedPiece("102", 3); });
const Opening finishedPiece(PanelName::EquipmentUpgradeWinow, "highest",
                            [] { return OwnedPiece("106", 20); });

const Opening suit(PanelName::EquipmentWindow, "", [] { return Preview("13"); });
const Opening singlePiece(PanelName::EquipmentWindow, "single", [] { return Preview("102"); });
const Opening modifier(PanelName::EquipmentWindow, "modifier",
                       [] { return Preview("406", GearLooks::GetUrl("406")); });

} // namespace
