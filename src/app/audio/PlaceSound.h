#pragma once

#include "core/EventsManager.h"
#include "engine/sound/Source.h"

/// What a place sounds like. It is heard while a mission is briefed and played, goes on softly behind the
/// result, and is silent in pauses and films and for a player who has switched sounds off.
class PlaceSound : public sound::Source {
public:
    bool isBand = false;    ///< plays for those who have switched the music off: two tunes at once are none
    std::string frightened; ///< of a crowd: the clip that follows when people flee, until they are gone

    void OnCreated() override;
    void OnEnabled() override;
    void OnAfterFrame() override;
    const FieldList& Fields() const override;

private:
    void HandleNotifEvent(const EventsManager::Thrown& event);
    float Loudness() const;

    float full_ = 1; ///< as authored
    int fleeing_ = 0;
    double lastFled_ = 0; ///< game time
};
