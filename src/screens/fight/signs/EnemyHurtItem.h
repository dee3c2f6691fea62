#pragma once

#include "engine/ui/contents/ProgressBar.h"
#include "engine/world/SceneObject.h"
#include "gameplay/actors/FightSigns.h"
#include "screens/fight/signs/Views.h"

#include <glm/vec3.hpp>

enum class BloodTipType { Normal, Boss, NPC, Pvp };

/// A bar of health above somebody's head. It follows on the screen, hides behind the camera and goes after
/// the death. That of an ordinary enemy shows for its first 1.5 seconds only. Where a boss comes up
/// elsewhere, his shows a second later, or with the next hit. Where two would lie over each other, one stands
/// above.
class EnemyHurtItem : public Component, public HpBar {
public:
    /// A full bar of the kind that belongs to the type.
    static EnemyHurtItem& Create(ui::Group& node, BloodTipType type, float max, SceneObject& head);

    void InitHurtItem(SceneObject& target, glm::vec3 offset, BloodTipType kind, ui::ProgressBar& shown,
                      float max);
    void Hurt(float max, float old, float now) override;
    void OnAfterFrame() override;

    Ref<SceneObject> targetObj;
    glm::vec3 posOffset{0}; ///< metres
    Ref<ui::ProgressBar> bar;
    BloodTipType type = BloodTipType::Normal;

private:
    void ShowNumber(float health);
    void Die();
    ui::Rect Room() const;
    const EnemyHurtItem* CoveredBar() const;
    bool IsFound(glm::vec3 head);

    HeadBar view_;
    std::optional<glm::vec3> last_; ///< where the head was
    double foundAt_ = 0;            ///< game time
};
