/*
 * Answers the shell's questions by passing them to the managers of rules and gameplay, so that the
 * shell needs to know just the UpperFloors interface. Game's constructor installs its instance
 * with UpperFloors::Set, and its destructor takes it out again. The class has no fields of its
 * own: an answer is read from the managers at the moment of the call.
 */
#include "main/Floors.h"

#include "app/bundles/BundlesManager.h"
#include "app/ui/FairyUIManager.h"
#include "core/GameUtil.h"
#include "core/MissionId.h"
#include "core/settings/VariousTimesManager.h"
#include "data/rows/Missions.h"
#include "data/rows/Modes.h"
#include "gameplay/missions/PaidHint.h"
#include "gameplay/missions/actions/curves/CurvesController.h"
#include "gameplay/shooting/weapons/rockets/PoolManager.h"
#include "rules/agent/AgentMgr.h"
#include "rules/arsenal/WeaponManager.h"
#include "rules/arsenal/gear/EquipmentManager.h"
#include "rules/economy/ItemManager.h"
#include "rules/progress/MissionsManager.h"
#include "rules/progress/ModeBundles.h"
#include "rules/services/QVSDKManager.h"

void Floors::MissionChosen() {
    MissionsManager::Instance()->MissionChosen();
    // Without these two resets, the hint's mission and the permission for a free GPS would carry
    // over into the newly chosen mission.
    PaidHint::Instance()->mission.clear();
    VariousTimesManager::Instance()->canUseFreeGPS = false;
}

bool Floors::IsAgentLoop() { return AgentMgr::Instance()->IsEndless(); }

std::string Floors::AgentScene() {
    const AgentLevel* level = AgentMgr::Instance()->CurLevel();
    // Without a current level the answer is an empty string.
    return level ? level->agentEntity->scene : "";
}

void Floors::ClearAgentRun() { AgentMgr::Instance()->InitDatas(); }

void Floors::ClearPools() {
    PoolManager::Instance()->ClearPool();
    CurvesController::Instance()->ClearCurveElements();
}

void Floors::ApplicationLeft() {
    const ItemManager& items = *ItemManager::Instance();
    const MissionEntity* highest = MissionsManager::Instance()->GetMaxUnlockedLevel();
    // With no unlocked mission the id is made from an empty text, and the log is still sent.
    const MissionId id(highest ? highest->id : "");
    const bool need = MissionsManager::Instance()->CheckWeaponAccordNextLevel(CurrentWeapon());
    // Chapter and level go out as one number: chapter 3, level 12 gives 3 * 100 + 12 = 312.
    // Chapters stay apart as long as levels stay below 100.
    QVSDKManager::Instance()->HomeLog(static_cast<int>(FairyUIManager::Instance()->curPage),
                                      id.chapter * 100 + id.level, need, items.GetItem(ItemType::Diamond),
                                      items.GetItem(ItemType::Coin), items.GetItem(ItemType::Power));
}

void Floors::LogPage(PageType page) { QVSDKManager::Instance()->ShowPageLog(page); }

std::string Floors::CurrentWeapon() { return WeaponManager::Instance()->GetCurWeaponID(); }

std::vector<std::string> Floors::BundleNames(BundledContent content, std::string_view id) {
    // What `id` means depends on the content: for missions and races it is passed on as it is,
    // AgentNormal turns it into a number to look up scene names, and Equip wraps it into a list of
    // one. The other cases ignore it, and a content without a case gives an empty list.
    switch (content) {
    case BundledContent::Mission: return ModeBundles::GetMissionBundlesName(id);
    case BundledContent::Target: return ModeBundles::GetTargetBundlesName();
    case BundledContent::AgentNormal:
        return ModeBundles::GetAgentNormalBundlesName(
            AgentMgr::Instance()->GetScenesNameNormal(GameUtil::ToInt(id)));
    case BundledContent::AgentLoop: return ModeBundles::GetAgentLoopBundlesName();
    case BundledContent::Pvp: return ModeBundles::GetPvpBundlesName();
    case BundledContent::Tower: return ModeBundles::GetTowerBundlesName();
    case BundledContent::Racing: return ModeBundles::GetRacingBundlesName(id);
    case BundledContent::Gamble: return ModeBundles::GetGambleBundlesName();
    case BundledContent::AllEquip: return EquipmentManager::GetAllBundlesName();
    case BundledContent::BeEquip: return EquipmentManager::Instance()->GetBeEquipBundlesName();
    case BundledContent::Equip: return EquipmentManager::GetBundlesName({std::string(id)});
    default: return {};
    }
}
