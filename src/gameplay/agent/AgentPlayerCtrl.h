#pragma once

#include "app/IBehaviorAble.h"
#include "gameplay/shooting/player/PlayerController.h"

class PvpRealPlayerEquipCtrl;

/// The player of a run. Fights like any other, takes health and shield along from station to station, can be
/// revived, and walks on when a station is cleared: the author's scripts lead him then. Each station has its
/// own, who begins where the one before him has stopped.
class AgentPlayerCtrl : public PlayerController, public IBehaviorAble {
public:
    // Authored.
    float walkSpeed = 1.5f, runSpeed = 3, climbSpeed = 1; ///< metres a second
    float rotateSpeed = 8;                                ///< share of a turn in a second
    float keepDistance = 0.5f;                            ///< at which a point is reached
    Ref<SceneObject> modelContainer;                      ///< where his body stands

    PlayerView curView = PlayerView::First; ///< of the way to the next station
    void ChangeView(PlayerView view);
    bool IsInvincible() const { return invincibleLeft_ > 0; }
    static float GetInvincibleDuration(); ///< seconds, after a revival
    void UpdateSpeed(StateID state);      ///< to that of the way he moves

    void OnHit(float damage, glm::vec3 hitPoint, physics::Collider* collider, float force,
               glm::vec3 direction, HitPos pos, HitType type,
               const std::function<void(PlayerController*)>& dieCallback) override;
    void OnRevive() override;

    Place& CurTransform() override { return GetPlace(); }
    void ChangeAnim(std::string_view animId) override;
    bool ReachTarget(bool ignoreY, glm::vec3 target) override;
    float CurMoveSpeed() const override { return curMoveSpeed_; }
    void SetCurMoveSpeed(float speed) override { curMoveSpeed_ = speed; }
    float CurRotateSpeed() const override { return rotateSpeed; }
    bool IsAlive() const override { return PlayerController::IsAlive(); }
    std::string Name() const override { return Object().name; }
    void LookAtTarget(bool smoothly, glm::vec3 target) override;
    std::string DefaultAnim(StateID state) const override;
    HitType CurHitType() const override { return curHitType_; }
    void SetCurHitType(HitType type) override { curHitType_ = type; }
    Ref<ActionBase> CurAction() const override { return curAction_; }
    void SetCurAction(Ref<ActionBase> action) override { curAction_ = action; }

    void OnCreated() override;
    void OnFirstFrame() override;
    void OnFrame() override;
    const FieldList& Fields() const override;

protected:
    void InitHp() override;
    void InitShield() override;
    void LoadWeapon() override;
    void CardUsedCallback() override;
    void HealthChanged() override;

private:
    void MissionStateChangedCallback(MissionState old, MissionState current);
    void BehaviorAbleDieCallback(IBehaviorAble* actor, HitType type);

    void BeginFight();
    void TryCreateEquip();
    void ShowBody();
    bool TryTrialWeapon(int mostUses);
    float Weaken(float damage, HitType type) const;
    void Die(const std::function<void(PlayerController*)>& dieCallback);
    void StepInvincibility();

    // From a cleared station to the next one.
    void TryMove();
    void LowerWeapon();
    void Ready2Move();
    void TakeOver(AgentPlayerCtrl& last);
    void StepArrival();
    void SwitchSky(bool on);

    Ref<PvpRealPlayerEquipCtrl> equipCtrl_;
    float invincibleLeft_ = 0, invincibleTime_ = 0; ///< seconds
    bool walksOn_ = false;

    Ref<AgentPlayerCtrl> last_; ///< of the station before, until this one looks
    struct Arrival {
        glm::vec3 home{0}, off{0};
        float left = 0; ///< share of the way
    } arrival_;

    std::string curAnimId_;
    float curMoveSpeed_ = 0;
    HitType curHitType_ = HitType::None;
    Ref<ActionBase> curAction_;
};
