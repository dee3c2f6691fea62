/*
 * Compares the gear's health and attack with what a region demands, and keeps a stored count.
 */
#include "rules/agent/ActivityManager.h"

#include "data/saves/SaveManager.h"
#include "rules/arsenal/gear/EquipmentManager.h"

FIELDS(ActivityManager, AgentHardList)
FIELDS(ActivityManager::AgentHard, level, HpNeed, AttackNeed)

bool ActivityManager::IsEnough(const AgentHard& demand) {
    const EquipmentManager& gear = *EquipmentManager::Instance();
    // Both values must be reached; an equal one is enough.
    return gear.GetHPShow() >= demand.HpNeed && gear.GetAttackShow() >= demand.AttackNeed;
}

bool ActivityManager::IsHardToAgent(int region) const { return !IsEnough(GetHPandAttack(region)); }

ActivityManager::AgentHard ActivityManager::GetHPandAttack(int region) const {
    const auto found = std::ranges::find(AgentHardList, region, &AgentHard::level);
    // A region that is not in the list gets demands of zero.
    return found == AgentHardList.end() ? AgentHard{region} : *found;
}

void ActivityManager::Load(const ActivityDatas* stored) {
    times_ = stored ? stored->Times : 0;
    // Saved at once, so a first start without a record leaves one behind.
    SaveManager::Instance()->Save(*this);
}
