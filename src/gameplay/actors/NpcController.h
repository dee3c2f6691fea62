#pragma once

#include "app/IBehaviorAble.h"
#include "core/EventsManager.h"
#include "engine/animation/figures/Skeleton.h"
#include "engine/world/Component.h"
#include "gameplay/actors/DiePosture.h"
#include "gameplay/actors/minds/NpcFSMMgr.h"

class EffectController;
class HighlightingCtrl;
class HpBar;
class NpcCollider;
class NpcModelController;
class VehicleController;
struct NpcEntity;
namespace animation {
class Animator;
}
namespace physics {
class Collider;
}

/// Everybody in a mission: passers-by, guards, targets. Has no will of its own: the scripts beside it move it
/// and answer what it throws (`Panicked`, `TargetDead`). Gets its body with its first frame, so whoever
/// clones one can still choose another. Modes derive from it.
class NpcController : public Component, public IBehaviorAble {
public:
    /// A fan of light on the ground that shows where somebody looks.
    struct ViewElement {
        bool show = false;
        glm::vec3 pos{0}, eulerAngle{0}, scale{1};
        const FieldList& Fields() const;
    };

    // Authored.
    NpcType npcType = NpcType::None; ///< None: told by `propId`
    std::string npcEntityId = "101"; ///< row of the body
    /// What the body shows: parameters of its model, perhaps behind another model of the same build, as in
    /// "people/doorman hat=none". Empty: what it has.
    std::string look;
    std::string propId; ///< what it carries; empty: nothing
    std::string defaultAnimId = "101";
    float walkSpeed = 1.5f, runSpeed = 3, climbSpeed = 1, jumpSpeed = 1; ///< metres a second
    float rotateSpeed = 8;                                               ///< share of a turn in a second
    float keepDistance = 0.5f;                                           ///< at which a point is reached
    float maxHp = 100;
    float meleeAtk = 9999; ///< damage of a blow or a kick
    bool invincible2All = false, invincible2Player = false;
    DiePosture diePosture;
    bool dieHide = false; ///< disappears 3.5 s after it died

    float viewDistance = 10, viewAngle = 60; ///< in which it notices the dead
    bool ableWarn = false;
    float warnRadius = 3; ///< the same all around
    bool ifSearchCorpse = true;
    PanicLevel affectedPanicLevel = PanicLevel::None; ///< the weakest that frightens it; None: nothing does
    bool ablePanicOverride = false;                   ///< something worse frightens it again
    bool panicInVehicle = false;
    bool hitByVehicle = false; ///< can be run over

    Ref<SceneObject> modelContainer; ///< parent of the body; else its own object
    bool autoGps = false;            ///< outlined when the fight begins
    bool toolMan = false;            ///< part of the scenery in modes that count and weigh enemies
    bool lookPlayer = false;         ///< always turns to the player
    ViewElement viewElement;
    std::string dropAnim = "901";
    float dropVelocityMax = 20, dropAceleratedVeocity = 10; ///< of a fall
    float dropTimeMax = 5;                                  ///< seconds after which it ends deadly

    // How it is.
    float curHp = 0;
    glm::vec3 curEffectPanicSource{0};      ///< what it runs away from
    std::vector<PanicLevel> effectedPanics; ///< so far, each once
    bool isDrop = false;                    ///< falls
    glm::vec3 wayOffLadder{0};              ///< on which it stands or climbs: the way it falls when it is hit
    Ref<SceneObject> killTarget;            ///< what it shoots at
    std::unique_ptr<NpcFSMMgr> npcFSMMgr;   ///< only of those who have a will of their own

    NpcModelController* Model() const; ///< null without a body
    animation::Animator* GetAnimator() const;
    virtual SceneObject* DressedHand() const {
        return nullptr;
    } ///< of a figure that is seen in place of the body
    const std::string& CurAnimId() const { return curAnimId_; }
    HitPos CurHitPos() const { return curHitPos_; }
    bool CheckEquipSniperGun() const; ///< the one whose hit rides on its bullet
    bool EffectedPanic() const { return !effectedPanics.empty(); }
    bool HasGpsEffect() const { return gpsEffect_; } ///< the hint has marked it
    VehicleController* CurVehicle() const;           ///< in which it rides

    /// Ignored by the invincible and the dead, and once the mission is decided.
    virtual void OnHit(float damage, glm::vec3 point, physics::Collider* collider, float force,
                       glm::vec3 direction, HitPos pos, HitType type);
    /// Stands again, whole, where it stood when it died, and nothing can hurt it for so long.
    void Revive(float safeSeconds);
    virtual void OnDrop(); ///< loses its hold and falls
    void TryEffectedByPanic(PanicLevel level, glm::vec3 source);
    void Hide(); ///< leaves the mission; disappears 2 s later
    void SetInvincible(bool on) { invincible2All = on; }
    void SetViewEffectVisable(bool visible);
    void HandleVehicleRelation(bool off); ///< a car hides the outline of those inside
    void RotateToTarget(glm::vec3 point, float seconds) { RotateToTarget(point, rotateSpeed, seconds); }
    void RotateToTarget(glm::vec3 point, float speed, float seconds);

    /// A weapon and the prop that stands for it in people's hands bear one name. Empty when there is none.
    static std::string GetPropIdByWeapon(std::string_view weaponId);
    static std::string GetWeaponIdByProp(std::string_view propId);

    Place& CurTransform() override { return GetPlace(); }
    void ChangeAnim(std::string_view animId) override;
    bool ReachTarget(bool ignoreY, glm::vec3 target) override;
    float CurMoveSpeed() const override { return curMoveSpeed_; }
    void SetCurMoveSpeed(float speed) override { curMoveSpeed_ = speed; }
    float CurRotateSpeed() const override { return rotateSpeed; }
    bool IsAlive() const override { return curHp > 0; }
    int HitsToFall() const; ///< that he takes, at the least
    std::string Name() const override { return Object().name; }
    void LookAtTarget(bool smoothly, glm::vec3 target) override;
    std::string DefaultAnim(StateID state) const override;
    HitType CurHitType() const override { return curHitType_; }
    void SetCurHitType(HitType type) override { curHitType_ = type; }
    Ref<ActionBase> CurAction() const override { return curAction_; }
    void SetCurAction(Ref<ActionBase> action) override { curAction_ = action; }

    // What the states of `npcFSMMgr` call: once when they begin, and with each DoLogic.
    virtual void DoLogic(float seconds);
    virtual void OnIdle() {}
    virtual void DoIdle(float) {}
    virtual void OnRun() {}
    virtual void DoRun(float) {}
    virtual void OnJump() {}
    virtual void DoJump(float) {}
    virtual void OnAttack() {}
    virtual void DoAttack(float) {}
    virtual void OnWait() {}
    virtual void DoWait(float) {}
    virtual void OnSeek() {}
    virtual void DoSeek(float) {}
    virtual void OnAim() {}
    virtual void DoAim(float) {}
    virtual void OnStrikeBack() {}
    virtual void DoStrikeBack(float) {}
    virtual void OnHurt() {}
    virtual void DoHurt(float) {}
    virtual void OnDie() {}
    virtual void DoDie(float) {}
    virtual void OnSkill() {}
    virtual void DoSkill(float) {}
    virtual void SeekTarget() {}

    void OnCreated() override;
    void OnFirstFrame() override { Init(); }
    void OnFrame() override;
    const FieldList& Fields() const override;

protected:
    struct HitInfo {
        float damage;
        Ref<SceneObject> bone;
        float force;
        glm::vec3 direction;
        HitPos pos;
        HitType type;
    };

    virtual void Init();
    virtual void InitHp();
    virtual void InitATK();
    virtual void LoadModel();
    virtual void InitAction();
    virtual void OnDead(const HitInfo& hit);
    virtual void MissionStateChangedCallback(MissionState old, MissionState current);

    const NpcEntity* npcEntity_ = nullptr;
    Ref<SceneObject> npcModel_;
    Ref<HighlightingCtrl> hlCtrl_;
    Ref<HpBar> hurtItem_;
    std::string curAnimId_;
    HitPos curHitPos_ = HitPos::None;

private:
    friend class NpcCollider;
    SceneObject* FindBody() const;
    void AddViewEffect();
    void LayViewEffect(); ///< up or down the slope before its feet
    float SpeedOf(StateID state) const;
    void ExitAction();
    void HideAfter(float seconds);

    bool IgnoresHit(HitType type) const;
    void Die(const HitInfo& hit);
    void Survive(const HitInfo& hit);
    void ShowDeath(); ///< of somebody whose death was held back
    void Fall(const HitInfo& hit);
    void HideSigns();
    void ShowHurtNumber(const HitInfo& hit) const;
    void UpdateHpBar(float old);
    bool HasHpBar() const; ///< from the beginning
    void ShowAction();

    void PanicLogic(PanicLevel level, glm::vec3 source);
    bool CheckPanicOverride(PanicLevel level) const;
    void HandleNotifEvent(const EventsManager::Thrown& event);
    void SearchCorpses(float seconds);
    bool CheckTargetInView(const SceneObject& target) const;
    bool TargetInWarnRadius(const SceneObject& target) const;

    void LogicDrop(float seconds);
    void DropDie();
    void DieOf(HitType type, animation::Limb bone);

    void GpsUsedCallback();
    void ShowGpsEffect();
    void RPGLockTarget(NpcController* target);
    void BehaviorAbleDieCallback(IBehaviorAble* actor, HitType type);
    void CardUsedCallback();
    float AddHeadBonus(float damage, HitPos pos, HitType type) const;
    void DropReward(const HitInfo& hit) const;

    Ref<SceneObject> viewEffect_;
    std::uint32_t viewLaidAt_ = 0;        ///< `Changes` of the own place when it was laid
    Ref<EffectController> rpgLockEffect_; ///< while the player's launcher aims at it
    Ref<NpcModelController> npcModelCtrl_;
    Ref<animation::Animator> animator_;
    Ref<ActionBase> curAction_;
    Ref<NpcController> preCorpse_; ///< frightened it last
    HitType curHitType_ = HitType::None;
    HitInfo heldDeath_{}; ///< shown when the kill camera lets go
    float curMoveSpeed_ = 0;
    float searchTimer_ = 0, dropTimer_ = 0, dropVelocityCur_ = 0;
    bool gpsEffect_ = false;
};
