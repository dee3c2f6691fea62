/*
 * Supplies payloads for weapon loans, the choice of cards, and the panels that end and begin a
 * chapter. The four loans go through one helper and differ in mode, weapon and the two flags. The
 * card choice also sets the mission type in the shared GameController, which stays set afterwards.
 */
#include "Opening.h"

#include "app/GameController.h"
#include "app/ui/FairyUIManager.h"
#include "app/ui/payloads/Films.h"
#include "app/ui/payloads/Modes.h"
#include "app/ui/payloads/Weapons.h"
#include "core/PanelName.h"
#include "data/rows/Missions.h"
#include "data/tables/ConfigManager.h"

namespace {

std::any Loan(MissionType mode, int weapon, bool isFree, bool isReplenish) {
    // Every call creates its own WeaponTrial, so using up one loan leaves the next untouched.
    return ActivityWeaponWindowItem{mode, std::make_shared<WeaponTrial>(weapon, 5), isFree, isReplenish};
}

const Opening storyLoan(PanelName::ActivityWeaponWindow, "",
                        [] { return Loan(MissionType::Main, 102, true, false); });
const Opening runLoan(PanelName::ActivityWeaponWindow, "run",
                      [] { return Loan(MissionType::Agent, 202, true, false); });
const Opening refillLoan(PanelName::ActivityWeaponWindow, "refill",
                         [] { return Loan(MissionType::Agent, 202, false, true); });
// With both flags false this is the loan that is neither free nor a refill.
const Opening towerLoan(PanelName::ActivityWeaponWindow, "tower",
                        [] { return Loan(MissionType::Tower, 208, false, false); });

const Opening handOfCards(PanelName::RandomAttWindow, "", [] {
    // The mode is set before the payload is returned, so it is in place for whoever receives that
    // payload.
    GameController::Instance()->missionType = MissionType::Special;
    return RandomAttWindowItem{2};
});

const Opening takenOut(PanelName::ChapterOverPanel, "", [] {
    return ChapterOverPanelItem{.manEntity = ConfigManager::Instance()->GetWantedManEntity("1003")};
});

const Opening nextThree(PanelName::ChapterStartPanel, "", [] {
    return ChapterStartPanelItem{.missionEntity = ConfigManager::Instance()->GetMissionEntity(2, 30)};
});

} // namespace
