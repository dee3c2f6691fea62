/*
 * Lists parts that can take another level and raises the chosen one after a film. The candidates
 * come with the payload, DoShowAnimation drops those that can't be offered, and a click on a cell
 * starts the film through UpgradeParts. Its callback closes this window, tells of the change in
 * PartAdsWindow and then gives the level.
 */
#include "screens/arsenal/upgrade/PartUpWindow.h"

#include "app/GameManager.h"
#include "rules/arsenal/WeaponManager.h"
#include "rules/arsenal/dealing/PartStep.h"
#include "rules/progress/offers/UpgradeOffers.h"
#include "rules/services/QVSDKManager.h"
#include "screens/arsenal/upgrade/PartAdsWindow.h"
#include "screens/arsenal/upgrade/PartOffers.h"

FIELDS(PartUpWindow, list_partup, btn_quit)
FIELDS(PartUpWindow::Cell, gloader_icon)

void PartUpWindow::DoShowAnimation() {
    FairyUIBase::DoShowAnimation();
    std::vector<ComponentCategory> parts = PayloadOrDefault<PartUpWindowBase>().needUpList;
    const WeaponData& weapon = *WeaponManager::Instance()->GetCurWeaponData();
    // Tested against the weapon in hand now; the curWeaponId of the payload isn't consulted.
    std::erase_if(parts, [&](ComponentCategory part) { return !MayOffer(weapon, part); });
    list_partup.Fill(parts, {this, &PartUpWindow::ItemRender});
}

void PartUpWindow::ItemRender(const Cell& cell, ComponentCategory part) {
    cell.gloader_icon->SetIcon(PartOffers::IconOf(part));
    cell.self->SetTextId(PartOffers::TextIdOf(part));
    OnClick(cell.self, [this, part] { UpgradeParts(part); });
}

void PartUpWindow::UpgradeParts(ComponentCategory part) {
    const auto watched = [this, part] {
        Close();
        // Has to precede Give, because the window shows the gain of the step that is still ahead.
        PartAdsWindow::Open(part);
        UpgradeOffers::Give(part);
    };
    // The callback holds `this`, so WhileAlive ties it to the life of the window.
    QVSDKManager::Instance()->ShowAdAndVideo(FilmUpgrades::Placement, WhileAlive(watched));
}

void PartUpWindow::Close() {
    // Makes the next PopUp pass without a window. Quitting and a watched film both come through
    // here, so either one brings the break.
    GameManager::Instance()->isShowPartUpWindow = false;
    HideCurPanel();
}
