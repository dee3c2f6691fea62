#pragma once

#include "Opening.h"
#include "app/loading/LoadingSceneManager.h"
#include "app/ui/FairyUIManager.h"
#include "core/settings/ConstsHelper.h"
#include "core/settings/TestNeed.h"
#include "engine/files/Preferences.h"
#include "support/GameTest.h"

/// Opens one window after the other, as somebody who could pay for everything and needs no hand that points.
class WindowsTest : public GameTest {
protected:
    explicit WindowsTest(int framesPerSecond = 60) : framesPerSecond_(framesPerSecond) { Begin(); }

    void Begin() {
        ScriptedPlayer::Begin(
            {.save = "passed up to 4-3, 500000 coins, 9000 diamonds, 9000 of Token, 9000 of Candy",
             .framesPerSecond = framesPerSecond_});
        TestNeed::Instance()->noGuid = true;
        Preferences::Current().SetInt(ConstsHelper::TIP_UNLOCKCHAPTER_KEY, 0); // or the map tells of it
    }
    static std::vector<PanelName> AllOf(PanelSide side) {
        std::vector<PanelName> windows;
        for (const auto& [window, type] : WindowClasses())
            if (const auto layer = PanelTable::LayerOf(window);
                layer && PanelTable::PlaceOf(*layer).side == side)
                windows.push_back(window);
        return windows;
    }
    /// Alone on the screen.
    void Open(PanelName window) {
        if (LoadingSceneManager::IsLoading())
            Begin();
        for (const auto& [other, type] : WindowClasses())
            if (Sees(other))
                Windows().HidePanelNew(other, {}, true);
        Show(window, Opening::PayloadOf(window, ""));
        Run(0.6); // no touch counts in the first half second
    }

private:
    int framesPerSecond_;
};
