/*
 * Decides whether a part's next level is offered outside the upgrade screen, and opens the window
 * for it. The three offers check their own conditions first and answer false when one fails. The
 * gift of a clip goes through a tip window, whose action GiveClip counts the gift, shows the
 * change and raises the part. PopUp takes turns by means of GameManager::isShowPartUpWindow, which
 * PartUpWindow clears when it closes.
 */
#include "screens/arsenal/upgrade/PartOffers.h"

#include "app/GameController.h"
#include "app/GameManager.h"
#include "app/ModeRules.h"
#include "app/ui/FairyUIManager.h"
#include "core/MissionId.h"
#include "core/settings/VariousTimesManager.h"
#include "data/rows/Missions.h"
#include "engine/files/Preferences.h"
#include "rules/arsenal/WeaponManager.h"
#include "rules/arsenal/dealing/PartStep.h"
#include "rules/progress/MissionsManager.h"
#include "rules/progress/offers/UpgradeOffers.h"
#include "screens/arsenal/upgrade/PartAdsWindow.h"
#include "screens/arsenal/upgrade/PartUpWindow.h"
#include "screens/arsenal/upgrade/UpDiscountWindow.h"
#include "screens/frontend/guide/GameTipPlusWindow.h"

namespace {

/// Here and now: the next try follows.
void GiveClip() {
    // Lives to the end of the function, so that both the count and the upgrade fall within it.
    const Preferences::OneFlush together;
    if (const MissionEntity* lost = GameController::Instance()->CurMissionEntity())
        VariousTimesManager::Instance()->CountFreeUpClip(lost->id);
    // Comes before the upgrade, since Open works out the gain of the step ahead. After it, the
    // window would tell of the step that follows.
    PartAdsWindow::Open(ComponentCategory::clip);
    WeaponManager::Instance()->GetCurWeaponData()->Upgrade(ComponentCategory::clip);
}

} // namespace

bool PartOffers::ShowFreeUpClipTip() {
    const MissionsManager& missions = *MissionsManager::Instance();
    const WeaponManager& weapons = *WeaponManager::Instance();
    // Holds from the pass of 1-7 to the pass of 1-14, with a rifle in hand whose clip may still be
    // offered.
    if (!missions.CheckMissionPass(1, 7) || missions.CheckMissionPass(1, 14) ||
        weapons.GetCurWeaponClassify() != WeaponClassify::Sniper ||
        !MayOffer(*weapons.GetCurWeaponData(), ComponentCategory::clip))
        return false;
    GameTipPlusWindow::ShowGameTipPluseWindow("tip013", GiveClip);
    return true;
}

bool PartOffers::ShowUpDiscountWindow(ComponentCategory part) {
    // A price of 0 means that there is no deal, and the window isn't even asked for.
    return UpDiscountWindow::DealOf(part).price > 0 &&
           FairyUIManager::Instance()->ShowPanelNew(PanelName::UpDiscountWindow,
                                                    UpDiscountWindowItem{.updiscountCategory = part});
}

bool PartOffers::PopUp(const std::vector<ComponentCategory>& parts) {
    // Reads the flag and sets it again in one step, even when no window comes. After PartUpWindow
    // has closed and left false, the next call answers false but sets true, so the one after it
    // may show the window again.
    const bool isDue = std::exchange(GameManager::Instance()->isShowPartUpWindow, true);
    return isDue && !parts.empty() && UpgradeOffers::MayPopUp() &&
           FairyUIManager::Instance()->ShowPanelNew(
               PanelName::PartUpWindow,
               PartUpWindowBase{.curWeaponId = WeaponManager::Instance()->GetCurWeaponID(),
                                .needUpList = parts});
}

const MissionEntity* PartOffers::PlayedLevel() {
    const MissionEntity* row = GameController::Instance()->CurMissionEntity();
    // The order matters: the row may be null and is tested before its id is read.
    return row && ModeRules::Current().hasLevel && MissionId(row->id).level > 0 ? row : nullptr;
}

std::string PartOffers::IconOf(ComponentCategory part) {
    // The number of the part is its index, so the list has to follow the order of the enum. `at`
    // throws for a part beyond its end.
    return WeaponManager::Instance()->weaponIconList.at(static_cast<std::size_t>(part)).snipericon;
}

std::string PartOffers::TextIdOf(ComponentCategory part) {
    return "popup_confirm_" + std::string(NameOf(part));
}
