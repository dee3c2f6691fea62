#pragma once

#include "core/Types.h"

#include <string>

struct PvpRankEntity;

// What the windows of single modes are opened with.

struct RandomAttWindowItem {
    int showAnimType = 0; ///< cards turn: 1 at once, 2 together, 3 one after the other, 4 when touched
};

struct AvtivityWaringItem {
    int StartGameIndex = 0; ///< region
};

struct Com_GambleGetGunItem {
    std::string Gun{}; ///< reward code
};

struct GambleLoseWindowItem {
    bool win = false;
};

struct GamePassPanelItem {
    bool showsTasks = false; ///< that can be collected, even when rewards wait, too
};

struct NewChoosePanelItem {
    bool showsOddJob = false; ///< of the chapter that is played, in place of the next level
};

struct PvpTabWindowItem {
    bool die = false, isTab = false, playshow = false;
};

struct PVPupPanelItem {
    bool isPvpOver = false;
    ::PvpMode PvpMode = ::PvpMode::Solo;
    int oldScore = 0, newScore = 0, addScore = 0;
    bool win = false;
    const PvpRankEntity* pvpRankEntity = nullptr; ///< before the match
};
