#pragma once

#include "engine/sound/Source.h"

/// The sound of what a foe holds or sends, such as a ticking or a hiss. Like every sound of a fight it fades
/// with distance, and is silent outside of the fight and for a player who has switched sounds off.
class CarriedSound : public sound::Source {
public:
    void OnEnabled() override;
    void OnAfterFrame() override;

    static float VolumeAt(glm::vec3 position);
};
