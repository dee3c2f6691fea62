/*
 * Prepares the chapter map and two warnings about a level. The map and the weapon warning get
 * their state through shared singletons and return an empty payload, while the gear warning
 * carries its mission in the payload itself.
 */
#include "Opening.h"

#include "app/ui/FairyUIManager.h"
#include "core/PanelName.h"
#include "core/settings/ConstsHelper.h"
#include "core/settings/TestNeed.h"
#include "data/rows/Missions.h"
#include "data/tables/ConfigManager.h"
#include "engine/files/Preferences.h"
#include "rules/progress/MissionsManager.h"
#include "screens/frontend/map/LevelWarnings.h"

namespace {

/// Without hand and tips.
const Opening taught(PanelName::NewChoosePanel, "taught", [] {
    TestNeed::Instance()->noGuid = true;
    // This writes to the current preferences, so the value is there for whatever reads that key
    // afterwards.
    Preferences::Current().SetInt(ConstsHelper::TIP_UNLOCKCHAPTER_KEY, 0);
    return std::any();
});

const Opening weakWeapon(PanelName::LevelTipPanel, "", [] {
    const MissionEntity* level = ConfigManager::Instance()->GetMissionEntity(5, 10);
    const MissionsManager& missions = *MissionsManager::Instance();
    // Both checks are worked out from the same mission that goes into the item, so the warning and
    // its level agree. The mission must exist, since it is dereferenced here.
    FairyUIManager::Instance()->tipItem = {.entity = level,
                                           .gunCheck = missions.ContrastWeaponAndChapterData(*level),
                                           .maxgunCheck = missions.ContrastWeaponMaxAndChapterData(*level)};
    return std::any();
});

const Opening thinGear(PanelName::LevelEquipTipWindow, "", [] {
    return LevelEquipTipWindowItem{ConfigManager::Instance()->GetMissionEntity(3, 30)};
});

} // namespace
