#pragma once

#include "core/TSingleton.h"

struct MissionEntity;

/// What can happen once for each mission. The names of the first three say the opposite of what they answer.
class PlayerPrefsMgr : public TSingleton<PlayerPrefsMgr> {
public:
    /// Whether the mission's lucky spin is still to be had.
    static bool GetSpinIsOver(const MissionEntity& mission);
    /// The same of the next level in the chapter; false when there is none.
    static bool GetSpinisOver_Home(const MissionEntity& mission);
    /// Whether the spin after the mission is still to be had.
    static bool GetNormalSpinINotOver(const MissionEntity& mission);
    /// Whether the mission's reward can still be taken.
    static bool GetMissionPassReward(const MissionEntity& mission);

    static void SetSpinIsOver(const MissionEntity& mission);
    static void SetNormalSpinisOver(const MissionEntity& mission);
    static void SaveGetMissionPassReward(const MissionEntity& mission);
};
