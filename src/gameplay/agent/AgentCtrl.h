#pragma once

#include "gameplay/missions/MissionCtrl.h"
#include "gameplay/missions/story/Conditions.h"
#include "rules/agent/AgentRun.h"

class MissionJudgeController;

/// The controller of one station of a run, on the root of its template: from the choice of a card through the
/// fight to its end. `AgentSpawn` leads on to the next one.
class AgentCtrl : public MissionCtrl {
public:
    static inline Ref<AgentCtrl> Instance; ///< the one that was made last

    std::vector<PassElement> passElements;
    std::vector<FailElement> failElements;
    std::string plate; ///< what a sign says when the fight begins: a text id, or none

    std::shared_ptr<AgentLevel> agentLevel; ///< what is counted here
    bool active = false;                    ///< from `Init` until the next station takes over

    /// Right after the station was cloned.
    void Init(std::shared_ptr<AgentLevel> level);
    MissionJudgeController* JudgeCtrl() const;
    void Revive();              ///< the fight goes on, and whoever was to be kept safe lives again
    bool HasLostFriend() const; ///< and with her the fight; else the player has fallen himself

    void OnCreated() override;
    void OnFirstFrame() override;
    void OnFrame() override { ActOnOutcome(); }
    const FieldList& Fields() const override;

    std::string GetMissionID() const override;
    Info GetInfo() const override;
    bool CheckKillTarget(const NpcController& npc) const override { return !CheckProtectTarget(npc); }
    bool CheckProtectTarget(const NpcController& npc) const override;
    bool CheckTarget(const NpcController& npc) const override;
    float GetFightBuffTotal(FightAddition::Type type) const override;

protected:
    void MissionStateChangedCallback(MissionState old, MissionState current) override;
    void MissionPassCallback() override;
    void MissionFailCallback(MissionFailType type) override;
    void BehaviorAbleDieCallback(IBehaviorAble* actor, HitType type) override;

private:
    void AgentStatisticsCallback(AgentStatisticsType what, float amount);
    void Brief();
    bool OfferWeapon();
    void BeginFight();
    void Pause();
    void AwaitRevival();
    static void SettleRun();
    void ShowSettlementWindow(bool isWin);

    Ref<MissionJudgeController> judge_;
    int revivals_ = 0;
};
