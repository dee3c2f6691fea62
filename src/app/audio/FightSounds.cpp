/*
 * Turns news of a fight into clips played through the AudioManager. An injury plays its own clip
 * and, once seven tenths of the health are missing, also starts the heartbeat unless that is still
 * beating.
 */
#include "app/audio/FightSounds.h"

#include "app/GameController.h"
#include "app/audio/AudioManager.h"
#include "core/FightNews.h"

FIELDS(FightSounds, wounded, injured, heartbeat)

namespace {

constexpr int FewLeft = 7, NoneLeft = 10; ///< tenths of his health that are missing

} // namespace

void FightSounds::OnCreated() {
    Listen(EngineNotifications::BehaviorAbleNotKill, &FightSounds::BehaviorAbleNotKill);
    Listen(EngineNotifications::PlayerInjured, &FightSounds::PlayerInjured);
}

void FightSounds::BehaviorAbleNotKill() { AudioManager::Instance()->PlaySound2D(wounded); }

void FightSounds::PlayerInjured() {
    const GameController* game = GameController::Instance();
    const auto player = game && game->missionCtrl ? game->missionCtrl->GetShooter() : std::nullopt;
    if (!player || player->missingTenths >= NoneLeft)
        return; // a death has a sound of its own
    AudioManager::Instance()->PlaySound2D(injured);
    // The manager's sources are used again, so one that is still playing may carry another clip by
    // now; hence the comparison of clips.
    const bool beats = heart_ && heart_->IsPlaying() && heart_->clip == heartbeat;
    if (player->missingTenths >= FewLeft && !beats)
        heart_ = AudioManager::Instance()->PlaySound2D(heartbeat);
}
