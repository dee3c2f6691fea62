/*
 * Makes the range's windows and number views known and points the FightSigns hooks at the panel,
 * so that the fight can drive clock and count without knowing a screen.
 */
#include "screens/side/range/Register.h"

#include "core/PanelName.h"
#include "gameplay/actors/FightSigns.h"
#include "screens/side/range/DBFailedWindow.h"
#include "screens/side/range/DBSuccessWindow.h"
#include "screens/side/range/GiftNumbers.h"
#include "screens/side/range/HuodongTipInfoPanel.h"

void RegisterRangeWindows() {
    RegisterWindow<HuodongTipInfoPanel>(PanelName::HuodongTipInfoPanel);
    RegisterWindow<DBSuccessWindow>(PanelName::DBSuccessWindow);
    RegisterWindow<DBFailedWindow>(PanelName::DBFailedWindow);
    ui::RegisterView<KilledGuest>();
    ui::RegisterView<ReturnedGift>();
    // The hooks look for the panel when they are called, not when they are set, and do nothing
    // while there is none.
    FightSigns::showClock = [](float seconds) {
        if (HuodongTipInfoPanel::Instance)
            HuodongTipInfoPanel::Instance->RefreshTimeText(seconds);
    };
    FightSigns::showCount = [](int now, int needed) {
        if (HuodongTipInfoPanel::Instance)
            HuodongTipInfoPanel::Instance->RefreshNumText(now, needed);
    };
    FightSigns::flashClock = [] {
        if (HuodongTipInfoPanel::Instance)
            HuodongTipInfoPanel::Instance->PlayTimeTras();
    };
}
