/*
 * Shows and hides a shell by activating its object, and each frame scales its glow by a curve read
 * at the share of the current pulse.
 */
#include "gameplay/actors/fights/NpcInvincible.h"

#include "engine/picture/things/ModelRenderer.h"
#include "engine/world/World.h"

FIELDS(NpcInvincible, _upgradeFeedbackColor, _upgradeFeedbackCurve, _upgradeFeedbackSpeed)

void NpcInvincible::ShowInvincibleEffect() {
    pulse_ = 0;
    Object().SetActive(true);
}

void NpcInvincible::HideInvincibleEffect() { Object().SetActive(false); }

void NpcInvincible::OnFrame() {
    // Starts over at 0; what went beyond 1 is dropped.
    if (pulse_ >= 1)
        pulse_ = 0;
    if (auto* renderer = Object().Get<picture::ModelRenderer>())
        renderer->SetColour("_FresnerColor",
                            _upgradeFeedbackColor * std::clamp(_upgradeFeedbackCurve.At(pulse_), 0.f, 1.f));
    // At a speed of 2 a pulse lasts half a second.
    pulse_ += GetWorld().clock.delta * _upgradeFeedbackSpeed;
}
