#pragma once

#include "gameplay/shooting/player/PlayerController.h"
#include "rules/pvp/Player.h"

class PvpRealPlayerEquipCtrl;

/// The player in a match, for one life: every round and every return makes a new one. His death fails no
/// mission; the match counts it. In a team match he has a body, and nothing hurts him for the first seconds.
class PvpPlayerCtrl : public PlayerController {
public:
    static constexpr float invincibleDuration = 3; ///< seconds

    std::shared_ptr<Player> player; ///< for scoreboards

    /// Before his first frame. His body stands in the container, where he does; `looks` are angles.
    void Init(PvpMode mode, SceneObject& modelContainer, glm::vec3 looks);
    void Relive(); ///< after a return: brings the windows of the fight back, and raises the weapon
    void Leave();  ///< with his body, at once
    bool IsInvincible() const { return isInvincible_; }

    void OnHit(float damage, glm::vec3 hitPoint, physics::Collider* collider, float force,
               glm::vec3 direction, HitPos pos, HitType type,
               const std::function<void(PlayerController*)>& dieCallback = {}) override;
    void OnFirstFrame() override;
    void OnFrame() override;

protected:
    void LoadWeapon() override;

private:
    void TryCreateEquip(SceneObject& modelContainer, float yaw);
    void SetInvincible(bool invincible);
    void Die(const std::function<void(PlayerController*)>& dieCallback);
    void ShowTabPanel();

    PvpMode pvpMode_ = PvpMode::Solo;
    Ref<PvpRealPlayerEquipCtrl> equipCtrl_;
    bool isInvincible_ = false;
    float invincibleTimer_ = 0;
};
