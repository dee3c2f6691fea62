/*
 * Keeps the mission's state and announces real changes.
 */
#include "app/MissionCtrlBase.h"

#include "core/FightNews.h"

void MissionCtrlBase::SetCurMissionState(MissionState state) {
    // Stored before the news goes out, so listeners already read the new state.
    if (const MissionState old = std::exchange(state_, state); old != state)
        EngineNotifications::RaiseMissionStateChanged(old, state);
}
