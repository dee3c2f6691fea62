// The offers for the parts of the weapon in hand.
#include "app/ui/FairyUIManager.h"
#include "rules/arsenal/dealing/PartStep.h"
#include "rules/progress/offers/UpgradeOffers.h"
#include "rules/services/QVSDKManager.h"
#include "screens/arsenal/upgrade/PartAdsWindow.h"
#include "screens/arsenal/upgrade/PartOffers.h"
#include "screens/fight/results/SuccessWindow.h"
#include "screens/frontend/guide/GuidManager.h"

// The members listed here are what a cell of the offers is bound to; self comes with ui::View.
FIELDS(SuccessWindow::PartCell, gloader_partIcon, look)

void SuccessWindow::InitUpagradeList() {
    ShowOffers(isVideoUpgradePart_ ? UpgradeOffers::Parts() : UpgradeOffers::Draw());
}

void SuccessWindow::ShowOffers(const std::vector<ComponentCategory>& parts) {
    // Ends the lock that TakePart sets, so the newly filled cells can be pressed.
    isTakingPart_ = false;
    list_partAds->SetVisible(!parts.empty());
    text_onePart->SetVisible(parts.size() > 1);
    list_partAds.Fill(parts, {this, &SuccessWindow::ItemRenderUpgrade});
}

void SuccessWindow::PointAtFreePart() {
    // ShowOffers hides the list when there are no parts, so this test also keeps Cell(0) from
    // being asked for without a first cell.
    if (list_partAds->IsVisible() && UpgradeOffers::IsFree())
        GuidManager::Instance()->ShowGuidPanel_New(list_partAds->Cell(0));
}

void SuccessWindow::ItemRenderUpgrade(const PartCell& cell, ComponentCategory part) {
    cell.gloader_partIcon->SetIcon(PartOffers::IconOf(part));
    cell.self->SetTextId(PartOffers::TextIdOf(part));
    cell.look->Turn(UpgradeOffers::IsFree() ? "free" : "ad");
    OnClick(cell.self, [this, part] { UpgradeParts(part); });
}

void SuccessWindow::UpgradeParts(ComponentCategory part) {
    // One part at a time: once TakePart has run, further presses do nothing until ShowOffers fills
    // the list again.
    if (isTakingPart_)
        return;
    if (UpgradeOffers::IsFree()) {
        GuidManager::Instance()->HideGuidPanel_New();
        TakePart(part);
    } else if (UpgradeOffers::IsFilmReady())
        QVSDKManager::Instance()->ShowAdAndVideo(FilmUpgrades::Placement, WhileAlive([this, part] {
                                                     // Set once the film calls back; from then on
                                                     // InitUpagradeList shows Parts() instead of calling
                                                     // Draw().
                                                     isVideoUpgradePart_ = true;
                                                     TakePart(part);
                                                 }));
    else
        FairyUIManager::Instance()->ShowTipWindow("trial_later");
}

void SuccessWindow::TakePart(ComponentCategory part) {
    // Set before the two calls: should either of them lead back to ShowOffers, the flag that it
    // clears stays cleared.
    isTakingPart_ = true;
    PartAdsWindow::Open(part);
    UpgradeOffers::Take(part);
}
