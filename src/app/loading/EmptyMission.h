#pragma once

#include "core/EngineNotifications.h"
#include "engine/world/Component.h"

/// The controller of a mission scene without a mission: one looks about, and nothing happens.
class EmptyMission : public Component {
public:
    void OnFirstFrame() override { EngineNotifications::RaiseMissionEntitiesLoaded(); }
};
