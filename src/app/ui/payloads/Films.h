#pragma once

#include "app/ui/PanelAction.h"

#include <string>

struct LevelEntity;
struct MissionEntity;
struct WantedManEntity;

// Cutscenes and chapters.

enum class CGPanelType { Com_Mask1, Com_Mask2, None };

struct CGMaskPanelItem {
    CGPanelType panelType = CGPanelType::Com_Mask1;
    int CGid = 0;
};

struct CGPanelItem {
    std::string descId{}; ///< text id of the caption
    bool autoClose = false;
    PanelAction showStart{}, showComplete{}, hideStart{}, hideComplete{};
};

struct ChapterOverPanelItem {
    PanelAction closeAction{};
    const WantedManEntity* manEntity = nullptr;
};

struct ChapterStartPanelItem {
    PanelAction closeAction{};
    const MissionEntity* missionEntity = nullptr; ///< whose wanted people are shown
    const LevelEntity* levelEntity = nullptr;
    bool isMax = false; ///< the chapter before was the last one
};
