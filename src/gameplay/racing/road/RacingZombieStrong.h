/*
 * Keeps a zombie from walking: its empty DoIdle never switches to Seek.
 */
#pragma once

#include "gameplay/racing/road/RacingZombieCtrl.h"

/// Only stands.
class RacingZombieStrong : public RacingZombieCtrl {
public:
    RacingZombieStrong() { type = RacingZombiesType::Strong; }
    void DoIdle(float) override {}
};
