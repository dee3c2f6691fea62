#pragma once

#include "gameplay/missions/MissionCtrl.h"
#include "gameplay/missions/story/Conditions.h"

struct LevelEntity;
struct MissionEntity;
class MissionJudgeController;

/// The controller of story and special missions: leads from the cutscene over the briefing into the fight,
/// and from its end to the result. What wins and what loses is authored here and decided by a judge. The
/// first outcome stands.
class MainController : public MissionCtrl {
public:
    static inline Ref<MainController> Instance;

    std::vector<PassElement> passElements;
    std::vector<FailElement> failElements;

    /// Right after the level was cloned.
    void Init(const MissionEntity& mission);
    const MissionEntity* missionEntity = nullptr;
    const LevelEntity* levelEntity = nullptr;
    MissionJudgeController* JudgeCtrl() const; ///< null without a player
    /// What winning pays before any bonus; less for a story mission that was won before.

    void OnCreated() override;
    void OnFirstFrame() override;
    void OnFrame() override;
    const FieldList& Fields() const override;

    std::string GetMissionID() const override;
    bool CheckNightScene() const override;
    bool CheckKillTarget(const NpcController& npc) const override;
    bool CheckProtectTarget(const NpcController& npc) const override;
    bool CheckTarget(const NpcController& npc) const override;

    Info GetInfo() const override;
    std::string ExplainLoss() override;
    void SetBaseReward(Settlement& settlement) const override;
    void AddRewardLines(Settlement& settlement) const override;
    void RegisterWin() const override;

protected:
    void HandleNotifEvent(const EventsManager::Thrown& event) override;
    void MissionStateChangedCallback(MissionState old, MissionState current) override;
    void MissionPassCallback() override;
    void MissionFailCallback(MissionFailType type) override;
    void BehaviorAbleDieCallback(IBehaviorAble* actor, HitType type) override { ChooseCamera(actor, type); }
    void MissionEntitiesLoadedCallback() override;

private:
    void PlayStartCutscene();
    void ShowBriefing();
    void BeginFight();
    void SetPaused(bool paused);
    void ShowSettlementWindow(bool isWin);
    void SendLevelLog(bool isWin) const;
    void TryReturnPower() const;
    std::string TrialWeapon() const; ///< that the level lends; empty for none
    void OfferTrialWeapon(bool wanted) const;

    Ref<MissionJudgeController> judge_;
};
