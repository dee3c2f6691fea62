/*
 * Shows and sounds the splash of a shot. The effect is lifted to a height of at least 0.5, while
 * the sound stays at the hit.
 */
#include "gameplay/shooting/weapons/SniperSpreadCtrl.h"

#include "app/audio/AudioManager.h"
#include "app/effects/EffectManager.h"

void SniperSpreadCtrl::CreateBulletBombEffect(glm::vec3 position) {
    const glm::vec3 overGround(position.x, std::max(0.5f, position.y), position.z);
    EffectManager::Instance()->PlayEffect("147", nullptr, overGround, glm::vec3(0), 1.5f, 3);
    AudioManager::Instance()->PlaySound3D(GameSound::YoutongBomb, position);
}
