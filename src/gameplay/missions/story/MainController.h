#pragma once

#include "gameplay/missions/MissionCtrl.h"
#include "gameplay/missions/story/Conditions.h"

struct LevelEntity;
struct MissionEntity;
class MissionJudgeController;
class PhotoJudgeCtrl;

/// The controller of story, special and photo missions: leads from the cutscene over the briefing into the
/// fight, and from its end to the result. What wins and what loses is authored here and decided by a judge.
/// The first outcome stands.
class MainController : public MissionCtrl {
public:
    static inline Ref<MainController> Instance;
    static inline Event<> TimeRunsShort; ///< ten seconds are left

    std::vector<PassElement> passElements;
    std::vector<FailElement> failElements;
    bool arrivalHarms = false; ///< whoever gets there does not get away: he does his harm
    // The same for a player with the camera.
    PhotoPassElement photoPassElement;
    std::vector<PhotoFailElement> photoFailElements;
    int photoSightDisMin = 0, photoSightDisMax = 100; ///< zooms at which a picture counts
    int photoFilmAmount = 10;                         ///< pictures that the film has

    /// Right after the level was cloned.
    void Init(const MissionEntity& mission);
    const MissionEntity* missionEntity = nullptr;
    const LevelEntity* levelEntity = nullptr;
    MissionJudgeController* JudgeCtrl() const; ///< null without a player, and with the camera
    PhotoJudgeCtrl* photoJudgeCtrl() const;    ///< with the camera; else null

    void OnCreated() override;
    void OnFirstFrame() override;
    void OnFrame() override;
    const FieldList& Fields() const override;

    std::string GetMissionID() const override;
    bool CheckNightScene() const override;
    bool CheckKillTarget(const NpcController& npc) const override;
    bool CheckShotTarget(const NpcController& npc) const override;
    bool CheckProtectTarget(const NpcController& npc) const override;
    bool CheckTarget(const NpcController& npc) const override;
    bool CheckTargetVehicle(const VehicleController& vehicle) const override;
    bool IsPhotoZoomValid(float zoom) const override;
    bool IsPhotoWanted(const PhotoElement& element) const override;

    Info GetInfo() const override;
    std::string ReasonOfLoss() const; ///< a text id, or nothing where the hint says it all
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
    void PhotoPassCallback() override;
    void PhotoFailCallback(PhotoFailType type) override;

private:
    void PlayStartCutscene();
    void ShowBriefing();
    void BeginFight();
    void SetPaused(bool paused);
    void ShowSettlementWindow(bool isWin);
    Routine OpenResult(bool isWin);
    void SendLevelLog(bool isWin) const;
    void TryReturnPower() const;
    std::string TrialWeapon() const; ///< that the level lends; empty for none
    void OfferTrialWeapon(bool wanted);
    int PhotoScore() const;

    Ref<MissionJudgeController> judge_;
    Ref<PhotoJudgeCtrl> photoJudge_;
};
