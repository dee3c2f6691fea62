#pragma once

#include "engine/sound/Source.h"

/// Beside the AudioManager: what news of a fight sounds like. Clips, each of which may be empty.
class FightSounds : public Component {
public:
    std::string wounded;   ///< somebody was hit and lives
    std::string injured;   ///< the player was
    std::string heartbeat; ///< and has not much left

    void OnCreated() override;
    const FieldList& Fields() const override;

private:
    void BehaviorAbleNotKill();
    void PlayerInjured();

    Ref<sound::Source> heart_;
};
