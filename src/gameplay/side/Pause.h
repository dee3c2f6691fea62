#pragma once

#include "app/ui/FairyUIManager.h"
#include "core/PanelName.h"
#include "core/TimeMgr.h"

/// What a round does when it is paused and when it goes on.
inline void HoldRound(bool paused) {
    TimeMgr::SetTimeScale(paused ? 0 : 1);
    if (paused)
        FairyUIManager::Instance()->ShowPanelNew(PanelName::PauseWindow);
}
