#pragma once

#include "core/EventsManager.h"
#include "engine/sound/Source.h"

/// What a place sounds like. It is heard while a mission is briefed and played, goes on softly behind the
/// result, and is silent in pauses and films and for a player who has switched sounds off.
class PlaceSound : public sound::Source {
public:
    bool isBand = false;    ///< plays for those who have switched the music off: two tunes at once are none
    std::string frightened; ///< of a crowd: the clip that follows when people flee. Later some come back

    void OnCreated() override;
    void OnEnabled() override;
    void OnAfterFrame() override;
    const FieldList& Fields() const override;

private:
    void HandleNotifEvent(const EventsManager::Thrown& event);
    void Turn(const std::string& to);
    float Loudness() const;
    float SecondsOfCalm() const; ///< since panic has died down

    std::string calm_; ///< the clip as authored
    float full_ = 1;   ///< and its volume
    int fleeing_ = 0;
    double lastFled_ = 0; ///< game time
};
