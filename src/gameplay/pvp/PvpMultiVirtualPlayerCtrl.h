#pragma once

#include "gameplay/pvp/PvpVirtualPlayerCtrl.h"

class PvpMultiCtrl;

/// A fighter of a team match whom the game plays, on either side. When he falls he waits for his next life.
class PvpMultiVirtualPlayerCtrl : public PvpVirtualPlayerCtrl {
public:
    bool firstSeek = true; ///< authored: he begins more slowly than he goes on
    float hlDuration = 3;  ///< seconds that his outline shows after a hit

    void Play(PvpMultiCtrl& match, const std::shared_ptr<Player>& played, const PvpAIEntity& row,
              PvpCamp side);
    void Renew() { Init(); } ///< another life; he lies there until `Relive`
    void Relive();
    PvpCamp CurCamp() const { return camp_; }
    bool IsInvincible() const { return isInvincible_; }

    void OnHit(float damage, glm::vec3 point, physics::Collider* collider, float force, glm::vec3 direction,
               HitPos pos, HitType type) override;
    void OnFrame() override;
    void OnSeek() override;
    void DoDie(float seconds) override;
    void SeekTarget() override;
    const FieldList& Fields() const override;

protected:
    void Init() override;
    void InitAction() override { curAnimId_.clear(); }
    void MissionStateChangedCallback(MissionState old, MissionState current) override;
    const Manners& Habits() const override;
    float DrawSeekSeconds() override;
    bool CanGoOn() const override;
    void HitTarget() override;

private:
    bool IsTargetAlive() const;
    bool Wards(HitType type) const; ///< and says why
    void Fall(HitPos pos, HitType type);
    void SetInvincible(bool invincible);
    void ShowOutline(bool shows);

    Ref<PvpMultiCtrl> ctrl_;
    PvpCamp camp_ = PvpCamp::Enemy;
    bool isInvincible_ = false;
    float invincibleTimer_ = 0, hlTimer_ = 0;
};
