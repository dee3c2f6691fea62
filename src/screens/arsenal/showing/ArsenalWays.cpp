#include "screens/arsenal/showing/ArsenalWays.h"

#include "app/ui/FairyUIManager.h"
#include "app/ui/payloads/Weapons.h"
#include "core/PanelName.h"
#include "host/VXRSDK.h"
#include "rules/services/QVSDKManager.h"
#include "screens/common/dialogs/CommonBgPanel.h"

void OpenLibrary(TiaoZhuanType reason, WeaponType type) {
    FairyUIManager::Instance()->GoTo(PanelName::WuqikuPanel, reason, WuqiKuWindowItem{.weapontype = type});
}

void AskForFilm(int placement, const PanelAction& watched) {
    VXRSDK::checkIsVideoReady([=](bool isReady) {
        if (isReady)
            QVSDKManager::Instance()->ShowAdAndVideo(placement, watched);
        else
            FairyUIManager::Instance()->ShowTipWindow("trial_later");
    });
}

void TintBackground(int page) {
    if (CommonBgPanel::Instance)
        CommonBgPanel::Instance->SetController(page);
}
