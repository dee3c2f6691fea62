#pragma once

#include "core/TSingleton.h"
#include "data/records/ProgressRecords.h"
#include "data/saves/ISaveAble.h"

/// What the regions of the agent mode ask of the player's gear. They only warn.
class ActivityManager : public TSingleton<ActivityManager>, public ISaveAble<ActivityDatas> {
public:
    struct AgentHard {
        int level = 0; ///< the region
        int HpNeed = 0, AttackNeed = 0;
        const FieldList& Fields() const;
    };
    std::vector<AgentHard> AgentHardList; ///< authored: one for each region, in their order

    bool IsHardToAgent(int region) const;
    AgentHard GetHPandAttack(int region) const; ///< nothing, for a region without demands
    static bool IsEnough(const AgentHard& demand);

    ActivityDatas Save() const override { return {times_}; }
    void Load(const ActivityDatas* stored) override;
    const FieldList& Fields() const override;

private:
    int times_ = 0;
};
