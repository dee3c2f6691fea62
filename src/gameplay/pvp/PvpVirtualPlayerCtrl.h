#pragma once

#include "data/rows/Pvp.h"
#include "gameplay/actors/NpcController.h"
#include "rules/pvp/Player.h"

class PvpVirtualPlayerEquipCtrl;

/// Somebody from the leaderboards, whom the game plays by a row of PvpAI. He looks around, finds a target,
/// fires, waits, and flinches when he is hit while he looks around. Whoever makes him calls `Init`, again for
/// every new life, and `DoLogic` while the fight runs.
class PvpVirtualPlayerCtrl : public NpcController {
public:
    std::shared_ptr<Player> player;
    PvpAIEntity aiEntity;

    void OnCreated() override;
    void OnFirstFrame() override {} // he begins with `Init`
    void OnFrame() override {}
    SceneObject* DressedHand() const override;

    void OnIdle() override { Begin("101"); }
    void OnSeek() override;
    void DoSeek(float seconds) override;
    void OnAttack() override;
    void DoAttack(float seconds) override;
    void OnWait() override { Begin("102"); }
    void DoWait(float seconds) override;
    void OnStrikeBack() override { Begin(Habits().strikeBack); }
    void DoStrikeBack(float seconds) override;
    void OnHurt() override { Begin("601"); }
    void DoHurt(float seconds) override;
    void OnDie() override { Begin("501"); }

protected:
    /// In what duels and team matches differ.
    struct Manners {
        std::array<std::string_view, 2> standing; ///< while he looks around
        std::string_view strikeBack;
        float attackSeconds;
        StateID found; ///< what he does when he has found somebody
    };
    virtual const Manners& Habits() const = 0;
    virtual float DrawSeekSeconds() = 0;
    virtual bool CanGoOn() const { return bool(killTarget); } ///< after a wait: fires at the same one again
    virtual void HitTarget() = 0;                             ///< his bullet has arrived

    void Init() override; ///< a new life
    void InitHp() override;
    void Begin(std::string_view animId);
    bool HasPassed(float seconds, float limit); ///< since the state began, which then counts anew
    void SeekOr(StateID state);                 ///< the state when he has a target

    /// With the player's bonus for heads.
    static float WeighHit(float damage, HitPos pos, HitType type);
    void LoseHp(float damage, HitPos pos, HitType type);
    void ShowHurtNumber(float damage, HitPos pos) const;
    void Flinch(); ///< he is heard, and stirs while he looks around
    void Drop();   ///< his weapon

    Ref<PvpVirtualPlayerEquipCtrl> equipCtrl_;
    float timer_ = 0;                ///< seconds in the state
    float seekIdleDuration_ = 0;     ///< how long he stands before he turns
    float left_ = 360, right_ = 360; ///< degrees that he turns away from `facing_`
    float facing_ = 0;

private:
    void LoadEquip();
    void LookAround(float seconds);
    void Turn(float seconds);

    float seekDuration_ = 0, seekTimer_ = 0, seekRotateDuration_ = 0;
    bool isTurning_ = false, turnsRight_ = false;
};
