#pragma once

#include "engine/base/Curve.h"
#include "engine/world/Component.h"

/// The shell around somebody who cannot be hurt. It only shows that, and pulses while it does.
class NpcInvincible : public Component {
public:
    // Authored.
    glm::vec4 _upgradeFeedbackColor{1}; ///< the glow at its strongest
    Curve _upgradeFeedbackCurve;        ///< its share during a pulse, from 0 to 1
    float _upgradeFeedbackSpeed = 1;    ///< pulses in a second

    void ShowInvincibleEffect();
    void HideInvincibleEffect();

    void OnFrame() override;
    const FieldList& Fields() const override;

private:
    float pulse_ = 0;
};
