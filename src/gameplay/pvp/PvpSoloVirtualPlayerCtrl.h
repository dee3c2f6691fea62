#pragma once

#include "gameplay/pvp/PvpVirtualPlayerCtrl.h"

class PvpSoloCtrl;

/// The opponent of a duel. One object for all rounds.
class PvpSoloVirtualPlayerCtrl : public PvpVirtualPlayerCtrl {
public:
    /// A new round, at the place where he stands now. He turns his head as far as `point` allows.
    void Play(PvpSoloCtrl& match, const std::shared_ptr<Player>& played, const PvpAIEntity& row,
              const SceneObject& point);

    void OnHit(float damage, glm::vec3 point, physics::Collider* collider, float force, glm::vec3 direction,
               HitPos pos, HitType type) override;
    void OnAim() override { timer_ = 0; }
    void DoAim(float seconds) override;
    void SeekTarget() override;

protected:
    void InitAction() override;
    void MissionStateChangedCallback(MissionState old, MissionState current) override;
    const Manners& Habits() const override;
    float DrawSeekSeconds() override;
    void HitTarget() override;

private:
    void ShowDeath();

    Ref<PvpSoloCtrl> ctrl_;
};
