// The trail of the bullet that the kill camera follows: it runs through all hues.
#include "engine/picture/things/Drawable.h"
#include "gameplay/shooting/cameras/CameraKill.h"
#include "rules/arsenal/WeaponManager.h"

/// Nearly the colour of the paper, and fading from piece to piece.
void CameraKill::SetTrailAlpha(float alpha) {
    const SceneObject* trail = bulletTrans ? bulletTrans->Child("trail") : nullptr;
    if (!trail || !WeaponManager::Instance()->cameraKillBulletOld)
        return;
    if (alpha > 0)
        StepTrailColour();
    constexpr glm::vec3 paper{0.97f, 0.94f, 0.88f};
    const glm::vec3 colour = glm::mix(paper, trailColour_, 0.33f);
    const std::vector<picture::Drawable*> pieces = trail->GetAll<picture::Drawable>();
    for (std::size_t i = 0; i < pieces.size(); ++i) {
        const float left = 1 - static_cast<float>(i) / static_cast<float>(pieces.size());
        pieces[i]->SetColour("_Color", {colour, alpha * left * left});
    }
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
