/*
 * Gives the tests of the weapon rooms a common save and short ways to the weapon in hand, the
 * level of its parts and the windows around them.
 */
#pragma once

#include "app/GameManager.h"
#include "app/ui/FairyUIManager.h"
#include "core/PanelName.h"
#include "core/settings/VariousTimesManager.h"
#include "rules/arsenal/WeaponManager.h"
#include "support/GameTest.h"

/// A player after 1-4, with the first rifle in hand and the lessons of the arsenal behind him.
class ArsenalTest : public GameTest {
protected:
    ArsenalTest() : GameTest({.save = "passed up to 1-4, holds weapon 101, 0 coins, 0 diamonds"}) {
        for (const char* tip : {"tip002", "tip003", "tip005"})
            VariousTimesManager::Instance()->SetGameTipTimes(tip);
        // Pins the weapon on offer, so that the tests can count on its prices.
        Weapons().pushWeaponID = "104";
    }

    static WeaponManager& Weapons() { return *WeaponManager::Instance(); }
    static std::string InHand() { return Weapons().GetCurWeaponID(); }
    static int Level(ComponentCategory part) {
        return Weapons().GetCurUpgradeData().GetLevelByName(NameOf(part));
    }

    // Takes GoTo instead of Show, because the screen is to learn the reason for which it was
    // opened.
    void Open(PanelName screen, TiaoZhuanType reason, std::any payload = {}) {
        Windows().HidePanelNew(PanelName::StartPanel);
        Windows().GoTo(screen, reason, std::move(payload));
        RunFrames(2);
    }
    void TakeReward() { Tap(PanelName::GetRewardWindow, "btn_close"); }
    void EndTip() { Tap(PanelName::GameTipWindow, "card.btn_ok"); }
};
