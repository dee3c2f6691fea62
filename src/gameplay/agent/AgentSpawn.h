#pragma once

#include "core/EventsManager.h"
#include "core/TSingleton.h"
#include "rules/agent/AgentRun.h"

class AgentCtrl;

/// Strings the stations of one turn together: builds the next one in the running scene when the player has
/// come to it, and shows the result behind the last one.
class AgentSpawn : public TSingleton<AgentSpawn> {
public:
    void Init(std::shared_ptr<AgentMission> run); ///< before its first frame
    bool CheckEndLevel() const { return curAgentTurn_ && curAgentTurn_->CheckEndLevel(); }

    void OnFirstFrame() override;

private:
    void HandleNotifEvent(const EventsManager::Thrown& event);
    void CreateLevel();
    void Fill(const SceneObject* original);
    void EndTurn();
    Routine GiveUp();

    std::shared_ptr<AgentMission> agentMission_;
    AgentTurn* curAgentTurn_ = nullptr; ///< of that run
    Ref<AgentCtrl> curAgentCtrl_;
};
