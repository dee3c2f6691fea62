// The trail of the bullet that the kill camera follows: it runs through all hues.
#include "engine/picture/things/Drawable.h"
#include "gameplay/shooting/cameras/CameraKill.h"
#include "rules/arsenal/WeaponManager.h"

void CameraKill::SetTrailAlpha(float alpha) {
    if (!bulletTrans || !WeaponManager::Instance()->cameraKillBulletOld)
        return;
    if (!mat) {
        if (const SceneObject* trail = bulletTrans->Child("trail"))
            mat = trail->Get<picture::Drawable>();
        return;
    }
    if (alpha > 0)
        StepTrailColour();
    mat->SetColour("_Color", alpha > 0 ? glm::vec4(trailColour_, alpha) : glm::vec4(0));
}

/// One channel after the other rises to the full, or falls to nothing.
void CameraKill::StepTrailColour() {
    static constexpr std::array<int, 6> channels{1, 0, 2, 1, 0, 2};
    constexpr float way = 0.04f;
    float& channel = trailColour_[channels[static_cast<std::size_t>(step - 1)]];
    const bool rises = step % 2 == 1;
    if (rises ? channel < 1 : channel > 0)
        channel += rises ? way : -way;
    else
        step = step % 6 + 1;
}
