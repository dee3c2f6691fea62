/*
 * Holds the ways that lead out of the arsenal's windows: to the library, to the screen that helps
 * most with a mission, and to a film. WayToBetter turns the verdict of Readiness into a screen, a
 * reason and a payload, and GoToBetter passes exactly these to FairyUIManager, so a button drawn
 * from WayToBetter leads to the same place.
 */
#include "screens/arsenal/showing/ArsenalWays.h"

#include "app/ui/FairyUIManager.h"
#include "app/ui/payloads/Weapons.h"
#include "host/VXRSDK.h"
#include "rules/arsenal/dealing/Readiness.h"
#include "rules/services/QVSDKManager.h"
#include "screens/arsenal/upgrade/ShengjiPanel.h"
#include "screens/common/dialogs/CommonBgPanel.h"

void OpenLibrary(TiaoZhuanType reason, WeaponType type) {
    FairyUIManager::Instance()->GoTo(PanelName::WuqikuPanel, reason, WuqiKuWindowItem{.weapontype = type});
}

std::optional<BetterWay> WayToBetter(const MissionEntity& mission) {
    const Readiness ready = Readiness::For(mission);
    switch (ready.ToBetter()) {
    case Readiness::Way::None: return std::nullopt;
    case Readiness::Way::Gear:
        return BetterWay{.screen = PanelName::EquipmentPanel, .name = "equip_title", .icon = "vest"};
    case Readiness::Way::Parts:
        // The payload holds the address of the mission and not a copy, so the row has to outlive
        // the BetterWay and the panel's use of it. Name and icon keep their defaults.
        return BetterWay{PanelName::ShengjiPanel, TiaoZhuanType::ChooseToUpgradeGun,
                         ShengjiPanelItem{.entity = &mission}};
    case Readiness::Way::Weapons: break;
    }
    const auto better = ready.Best();
    // The type of the best weapon decides which shelf opens. Where there is none, the class that
    // the mission wants decides instead.
    const bool isRifle = better ? WeaponManager::GetWeaponType(better->weapon->id) == WeaponType::Sniper
                                : ready.wanted == WeaponClassify::Sniper;
    return BetterWay{PanelName::WuqikuPanel, TiaoZhuanType::ChooseToBuyGun,
                     WuqiKuWindowItem{.weapontype = isRifle ? WeaponType::Sniper : WeaponType::Special},
                     "home_weapons", "rifle"};
}

void GoToBetter(const MissionEntity& mission) {
    if (auto way = WayToBetter(mission))
        FairyUIManager::Instance()->GoTo(way->screen, way->reason, std::move(way->payload));
}

void AskForFilm(int placement, const PanelAction& watched) {
    // Captured by value: `watched` is only a reference here, and the callback must not depend on
    // the caller's action still being there.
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
