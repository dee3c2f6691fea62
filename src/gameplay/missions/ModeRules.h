#pragma once

#include "core/PanelName.h"

#include <optional>
#include <span>

/// In what the windows around a fight differ from mode to mode: one row for each. What a mode has to work out
/// (texts, the reason of a loss, the reward) it answers through the virtual operations of its MissionCtrl.
struct ModeRules {
    /// Of the mode that is being played. A story level that is played with the camera has a row of its own.
    static const ModeRules& Current();

    bool canPause;
    std::optional<int> restartPrice;     ///< energy, from the pause; nothing: it cannot be begun anew there
    PanelName quitsTo;                   ///< from the pause
    std::span<const PanelName> fightsIn; ///< the windows that a restart hides
    bool hasHint;                        ///< the briefing offers it
    bool hasUpgrade;                     ///< a loss offers it
    bool hasLevel;   ///< plays a row of the mission table, which also leads on after a win
    bool isCampaign; ///< a story or special mission
    bool isGunLevel; ///< of the campaign: kills pay, and a new player is guided after a loss
};
