#include "screens/side/gamble/GambleInStartWindow.h"

#include "gameplay/missions/MissionCtrl.h"
#include "rules/progress/offers/CardMgr.h"

FIELDS(GambleInStartWindow, btn_start, close)

/// The card counts as chosen, but here everybody shoots with the gun of the booth.
void GambleInStartWindow::Begin() {
    constexpr int lentWeapon = 128;
    CardMgr::Instance()->Use(std::make_shared<WeaponTrial>(lentWeapon, 1));
    HideAfter(close, [this] {
        if (MissionCtrl* mission = MissionCtrl::Current())
            mission->SetCurMissionState(MissionState::Sniping);
        DestoryCurPanel();
    });
}
