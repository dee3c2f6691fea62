#pragma once

#include "core/Types.h"

#include <memory>
#include <vector>

struct AgentEntity;

/// A station of a run: one short fight, and what is counted in it.
struct AgentLevel {
    static constexpr int PerTurn = 5; ///< at most

    int id = 0; ///< turn times 5 plus place in the turn, both from 0
    const AgentEntity* agentEntity = nullptr;
    bool complete = false;
    bool doubleDrop = false; ///< by a card

    float damage = 0;
    int kill = 0, headKill = 0, propKill = 0, specialWeaponKill = 0, revive = 0;
    void Count(AgentStatisticsType what, float amount);
    float Counted(AgentStatisticsType what) const;

    /// In tenths of a point. Of each kind ten kills count, and each turn is worth a tenth more.
    int Score() const;
};

/// What is played in one scene without a break.
struct AgentTurn {
    std::vector<AgentLevel> levelList;

    AgentLevel* GetCurLevel(); ///< the first that is not complete, or null
    bool CheckComplete() const;
    bool CheckEndLevel(); ///< the current one is the last
};

/// A run. Everything in it was drawn by lot when it began.
struct AgentMission {
    std::vector<AgentTurn> turnList;

    AgentTurn* GetCurTurn(); ///< the first that is not complete, or null
    AgentLevel* GetCurLevel();
    bool CheckEndLevel(); ///< the current one is the last of all
    bool CheckComplete() const;
};
