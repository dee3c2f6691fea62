#pragma once

#include "app/IBehaviorAble.h"
#include "core/EventsManager.h"
#include "data/rows/Actors.h"
#include "engine/world/Component.h"

#include <set>

class EffectController;
class HighlightingCtrl;
class NpcController;
class VehicleModelController;
namespace animation {
class Animator;
}
namespace physics {
class Body;
class Collider;
} // namespace physics
namespace sound {
class Source;
}

/// A car, boat, helicopter, paraglider or train. Like a person it has no will of its own: the scripts beside
/// it move it, and only while a moving animation plays ("201"). Its body stops bullets and takes no harm from
/// them; weak points, blasts and the death of its driver do. Gets its model with its first frame.
class VehicleController : public Component, public IBehaviorAble {
public:
    static inline Ref<VehicleController> Instance; ///< made last; empty once any has gone

    // Authored.
    std::string entityId = "103"; ///< its row; empty: `entity` as authored
    VehicleEntity entity;         ///< of the model that it has now
    bool modelRandom = true;      ///< comes round as another one of its kind
    std::string defaultAnimId = "101";
    float moveSpeed = 5;       ///< metres a second
    float rotateSpeed = 6;     ///< share of a turn in a second
    float keepDistance = 0.5f; ///< at which a point is reached
    float maxHp = 100;         ///< a paraglider dies of anything
    float mostOfVitalPart = 0; ///< damage that one of them takes, whatever hits it; 0: all
    bool invincible2All = false;
    bool invincible2Player = false; ///< against the blast of his rockets; weak points still count
    Ref<SceneObject> container;     ///< holds those who ride from the beginning
    Ref<SceneObject> curDriver;
    PanicLevel panicLevel = PanicLevel::None; ///< that a bursting paraglider spreads
    float panicRadius = 0;
    float unCtrlDuration = 0.6f;  ///< seconds in which a wreck drifts
    float unCtrlMoveSpeed = 1;    ///< metres a second
    float unCtrlRotateSpeed = 40; ///< newton metres

    // How it is.
    VehicleCategory category = VehicleCategory::None;
    float curHp = 100;
    std::vector<Ref<SceneObject>> behaviorAblePool; ///< people and the player, as they boarded

    VehicleModelController* Model() const; ///< null without one
    const std::string& CurAnimId() const { return curAnimId_; }
    bool IsCar() const { return category == VehicleCategory::Car; }
    void ChangeModelRandom(); ///< those who ride sit in the new one

    /// Only damage and type count. One that survives stands still for a moment.
    void OnHit(float damage, glm::vec3 point, physics::Collider* collider, float force, glm::vec3 direction,
               HitPos pos, HitType type);
    void ShowWound(SceneObject& part); ///< black and smoking: this one is spent, and more are needed
    void OnCrash();                    ///< of a dead helicopter; once
    void UnControl_Editor();           ///< drifts as its wreck would, and stays unhurt
    /// It runs over each name once.
    bool CheckHited(const std::string& name) const { return lstName_.contains(name); }
    void RegisterHited(const std::string& name) { lstName_.insert(name); }
    /// Its hull is there while it drives, or will be within so many seconds if it goes straight on.
    bool Passes(glm::vec3 point, float seconds) const;

    /// The place is seen from the container; a driver who is a person takes the model's seat instead.
    void AddBehaviorAble(SceneObject& rider, bool isDriver, glm::vec3 position, glm::vec3 scale,
                         glm::vec3 angles);
    void RemoveBehaviorAble(SceneObject& rider); ///< stays where he is
    bool Carries(const SceneObject& rider) const;
    bool CheckDriver(const SceneObject& rider) const; ///< a paraglider has none
    bool CheckPlayer() const;
    /// A person who rides has gone limp: he lets go of a paraglider, stays in the seat of a car, and takes
    /// with him what he drives.
    void OnRiderFalls(NpcController& rider);

    Place& CurTransform() override { return GetPlace(); }
    void ChangeAnim(std::string_view animId) override;
    bool ReachTarget(bool ignoreY, glm::vec3 target) override;
    bool ReachTarget(glm::vec3 target) const;
    float CurMoveSpeed() const override { return curMoveSpeed_; }
    void SetCurMoveSpeed(float speed) override { curMoveSpeed_ = speed; }
    float CurRotateSpeed() const override { return rotateSpeed; }
    bool IsAlive() const override { return curHp > 0; }
    std::string Name() const override { return Object().name; }
    void LookAtTarget(bool smoothly, glm::vec3 target) override;
    std::string DefaultAnim(StateID state) const override;
    HitType CurHitType() const override { return curHitType_; }
    void SetCurHitType(HitType type) override { curHitType_ = type; }
    Ref<ActionBase> CurAction() const override { return curAction_; }
    void SetCurAction(Ref<ActionBase> action) override { curAction_ = action; }

    void OnCreated() override { Instance = this; }
    void OnFirstFrame() override;
    void OnPhysicsStep() override;
    void OnAfterFrame() override;
    void OnDestroyed() override { Instance = nullptr; }
    const FieldList& Fields() const override;

private:
    bool Init(); ///< false when its model is missing
    void AddEngineAndBody();
    void UpdateModel();
    void Animate(StateID state, int variant) const;
    void UpdateSpeed(StateID state);
    void UpdateEngine(StateID state, int variant) const;
    void PlayEngine() const;
    void MissionStateChangedCallback(MissionState old, MissionState current);

    void Flinch(); ///< and goes on as before
    void OnDead(HitType type);
    void HitRider(NpcController& rider) const;
    void OnUnControl();
    void Burst();
    void BeginDrift();

    void ComeDown();

    std::vector<Ref<NpcController>> People() const; ///< who ride; a copy
    SceneObject& Container() const { return container ? *container : Object(); }
    SceneObject* Seat() const;
    void FindRiders();
    void TakeSeat(SceneObject& rider) const;
    void HandleNotifEvent(const EventsManager::Thrown& event);
    void HandleGpsEffect();

    Ref<SceneObject> entityObj_;
    Ref<VehicleModelController> vehicleModelCtrl_;
    Ref<animation::Animator> animator_;
    Ref<HighlightingCtrl> hlCtrl_;
    std::vector<Ref<EffectController>> wounds_; ///< the smoke of spent parts
    Ref<sound::Source> audioSource_;
    Ref<physics::Body> rigidbody_;
    Ref<ActionBase> curAction_;
    std::vector<const VehicleEntity*> randomVehicleList_;
    std::set<std::string> lstName_;
    std::string curAnimId_, beforeHurt_;
    HitType curHitType_ = HitType::None;
    float curMoveSpeed_ = 0, unCtrlTimer_ = 0;
    glm::vec3 unCtrlMoveDir_{0};
    bool isUnCtrl_ = false, isCrash_ = false;
};
