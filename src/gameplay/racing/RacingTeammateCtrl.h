#pragma once

#include "gameplay/actors/NpcController.h"

/// Rides along on a stage, and does nothing but sit.
class RacingTeammateCtrl : public NpcController {
public:
    void OnCreated() override {}
    void OnFirstFrame() override;
    void OnFrame() override {}
};
