#pragma once

#include "app/Cards.h"
#include "app/IBehaviorAble.h"
#include "app/MissionCtrlBase.h"
#include "core/EventsManager.h"

class CameraDeath;
class CameraKill;
class NpcController;
class PlayerController;
class ScenePropController;
class VehicleController;
class WeaponController;
struct PhotoElement;
enum class PanelName;
struct Settlement;
struct WantedManEntity;

/// The heart of a mission, on the root of its level: the state, who takes part, who has died or arrived, and
/// the panic that spreads. One is live at a time: `MissionCtrl::Current()`. Modes derive from it.
class MissionCtrl : public MissionCtrlBase {
public:
    static MissionCtrl* Current();     ///< null outside missions
    static PlayerController* Player(); ///< of the running mission, else the one that was made last; or null
    static WeaponController* Weapon(); ///< in that player's hands, or null
    static bool IsSniping();           ///< the fight runs
    static void Pause();               ///< only while it runs, and in a mode that can pause

    // Authored.
    Ref<SceneObject> PlayerContainer, NpcContainer; ///< else the children "Player-Container", "Npc-Container"
    Ref<PlayerController> playerCtrl;
    bool showKillCam = false;                 ///< there is one; later: the next victory goes through it
    std::vector<Ref<SceneObject>> lstCamKill; ///< templates, one of which is drawn
    bool showDeathCam = false;
    std::vector<Ref<SceneObject>> lstCamDeath;
    float missionTime = 0; ///< seconds that are left; 0 at the start: no limit
    float settlementIntervalPass = 2, settlementIntervalFail = 2; ///< least seconds until the result shows
    bool autoGps = false; ///< props show themselves when the fight begins
    bool applyCustomFog = false;
    glm::vec3 fogColor{0.5f};
    float fogStartDistance = 0, fogEndDistance = 50;

    bool IsDecided() const;               ///< won or lost, also while a camera still shows how
    PlayerController* PlayerCtrl() const; ///< the level's own, or the one that lives; null without
    /// In the order in which they came.
    std::vector<Ref<NpcController>> AllNpcList, DieNpcList;
    std::vector<Ref<IBehaviorAble>> DieBehaviorAbleList, ArrivedBehaviorAbleList;
    std::vector<Ref<VehicleController>> AllVehicleList;
    std::vector<Ref<ScenePropController>> AllPropList;
    Ref<CameraKill> cameraKill;
    Ref<CameraDeath> cameraDeath;
    int HeadKillNum = 0, PropKillNum = 0; ///< what the reward pays for
    bool GpsEquiped = false;

    void RegisterNpc(NpcController& npc);
    void RegisterVehicle(Ref<VehicleController> vehicle);
    void RegisterSceneProp(Ref<ScenePropController> prop);
    void RegisterBehaviorAbleDie(IBehaviorAble& actor);
    void RegisterBehaviorAbleArrived(IBehaviorAble& actor);
    void RemoveNpc(NpcController& npc);
    /// Everybody alive within the radius may panic, except the source itself.
    void CreatePanic(glm::vec3 position, float radius, PanicLevel level, const SceneObject* source = nullptr);
    void InitKillOrDeathCamera();
    void UpdateFogSetting();

    bool CheckPlayerPhoto() const;
    const WeaponTrial* GetWeaponTrial() const; ///< the card of this mission when it is one, else null
    const FightAddition* GetFightAdd(FightAddition::Type type) const override;
    const SettlementAddition* GetSettlementAdd(SettlementAddition::Type type) const;

    void OnCreated() override;
    void OnFirstFrame() override;
    const FieldList& Fields() const override;

    virtual void HandleNotifEvent(const EventsManager::Thrown&) {}
    virtual void MissionStateChangedCallback(MissionState /*old*/, MissionState /*current*/) {}
    virtual void MissionPassCallback() {}
    virtual void MissionFailCallback(MissionFailType) {}
    virtual void BehaviorAbleDieCallback(IBehaviorAble*, HitType) {}
    virtual void MissionEntitiesLoadedCallback() {}
    virtual void PhotoPassCallback() {}
    virtual void PhotoFailCallback(PhotoFailType) {}
    virtual bool CheckKillTarget(const NpcController&) const { return false; }
    /// Has to fall, and a bullet may do it: where he is drawn it hits him.
    virtual bool CheckShotTarget(const NpcController& npc) const { return CheckKillTarget(npc); }
    virtual bool CheckProtectTarget(const NpcController&) const { return false; }
    virtual bool CheckTarget(const NpcController&) const { return false; }
    virtual bool CheckTargetVehicle(const VehicleController&) const { return false; } ///< itself, not a rider
    virtual VehicleController* GetVehicle(const NpcController& rider) const;
    /// Whether photos count at this zoom, 0 to 100.
    virtual bool IsPhotoZoomValid(float /*zoom*/) const { return true; }
    virtual bool IsPhotoWanted(const PhotoElement&) const { return true; } ///< and was not taken yet

    // What the windows around the fight ask; `ModeRules` has the rest.
    struct Info {
        std::string title{}, desc{};    ///< text ids; without a title nothing shows
        std::string photo{}, caption{}; ///< a picture that goes with them, and the id of what stands below it
        std::string remark{};           ///< of a smaller line below that
    };
    virtual Info GetInfo() const { return {}; }       ///< for briefing and pause
    virtual std::string ExplainLoss() { return {}; }  ///< in words, or nothing; asked once for each loss
    virtual void SetBaseReward(Settlement&) const {}  ///< its currency and base, before any card
    virtual void AddRewardLines(Settlement&) const {} ///< below the bonus, which every mission has
    virtual void RegisterWin() const {}               ///< when the reward is paid
    virtual int ShowScore() const { return 0; }       ///< gifts that the candy defence still has
    virtual PanelName WaysOut() const;                ///< the window of a pause

    bool IsPhotoMission() const override { return CheckPlayerPhoto(); }
    std::optional<Shooter> GetShooter() const override;
    Place* PlayerPlace() const override;
    Place* EyePlace() const override;
    Place* KillCameraPlace() const override;
    /// Nothing that is drawn of the place hides both from each other.
    bool SeesPlayer(const NpcController& npc) const;

protected:
    bool settlemented = false; ///< the result was shown

    /// The first outcome stands. What is decided before the fight, in a pause, or while the player waits to
    /// be revived counts when the fight runs, and never when it is left.
    void Decide(std::function<void()> outcome);
    void ActOnOutcome(); ///< whenever the fight may run again
    /// The last death before the victory chooses its camera.
    void ChooseCamera(IBehaviorAble* actor, HitType type);
    void Win(); ///< through that camera, if there is one

private:
    void EnterLoadingCallback(LoadType type);
    void EndTrial(MissionState old, MissionState current);
    Ref<SceneObject> CloneCamera(Ref<SceneObject>& holder, const char* name,
                                 const std::vector<Ref<SceneObject>>& templates);

    Ref<SceneObject> killObj_, deathObj_;
    std::function<void()> keptOutcome_; ///< came while the fight did not run
};
