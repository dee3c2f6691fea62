/*
 * Lends a rifle for one mission in return for a film. Offer draws the rifles and passes them to
 * the window as its payload; Choose keeps the selected id in selectId_, and WatchForWeapon hands
 * over to Lend when the film is done.
 */
#include "screens/arsenal/offers/WeaponFreeWindow.h"

#include "app/GameManager.h"
#include "app/bundles/BundlesManager.h"
#include "app/ui/FairyUIManager.h"
#include "core/GameUtil.h"
#include "core/PanelName.h"
#include "gameplay/missions/MissionCtrl.h"
#include "rules/arsenal/dealing/WeaponTrials.h"
#include "rules/progress/offers/CardMgr.h"
#include "rules/services/QVSDKManager.h"
#include "screens/arsenal/showing/ArsenalWays.h"

FIELDS(WeaponFreeWindow, list_gun, btn_quit, btn_ads, text_package, text_about)

bool WeaponFreeWindow::Offer() {
    const std::vector<WeaponManager::Weapon> rifles = WeaponTrials::GetTrailWeaponList();
    if (!rifles.empty())
        FairyUIManager::Instance()->ShowPanelNew(PanelName::WeaponFreeWindow, WeaponFreeWindowBase{rifles});
    return !rifles.empty();
}

void WeaponFreeWindow::OnAddEvent() {
    OnClick(btn_quit, &WeaponFreeWindow::HideCurPanel, UISound::Cancel);
    OnClick(btn_ads, &WeaponFreeWindow::WatchForWeapon);
}

void WeaponFreeWindow::DoShowAnimation() {
    FairyUIBase::DoShowAnimation();
    std::vector<WeaponManager::Weapon> rifles = PayloadOrDefault<WeaponFreeWindowBase>().trailWeaponDataList;
    // ShowCell and the first Choose dereference the entries, so nulls have to go before the list
    // is filled.
    std::erase(rifles, nullptr);
    GameManager::Instance()->weaponTrailWindowShow = true;
    list_gun.Fill(rifles, {this, &WeaponFreeWindow::ShowCell});
    // Forgets the choice of an earlier show. If no rifle is left, it stays empty and
    // WatchForWeapon answers with a tip instead of a film.
    selectId_.clear();
    if (!rifles.empty())
        Choose(rifles.front()->id, 0);
}

/// However it ends: the library's cells would stay bare.
void WeaponFreeWindow::OnDisabled() {
    // The manager may already be gone when the window is disabled.
    if (GameManager* game = GameManager::Instance())
        game->weaponTrailWindowShow = false;
}

void WeaponFreeWindow::ShowCell(const WeaponItem& cell, const WeaponManager::Weapon& weapon, int index) {
    cell.Init(*weapon);
    OnClick(cell.self, [this, id = weapon->id, index] { Choose(id, index); });
}

void WeaponFreeWindow::Choose(const std::string& weaponID, int index) {
    selectId_ = weaponID;
    list_gun->Choose(index);
    text_package->SetText(WeaponManager::GetWeaponName(weaponID));
    text_about->SetTextId("weapon_" + weaponID + "_desc");
    BundlesManager::Instance()->Request(BundledContent::Weapon, weaponID); // it comes while the film runs
}

void WeaponFreeWindow::WatchForWeapon() {
    if (selectId_.empty())
        FairyUIManager::Instance()->ShowTipWindow("choose_weapon");
    else
        QVSDKManager::Instance()->ShowAdAndVideo(TrialPlacement, WhileAlive([this] { Lend(); }));
}

void WeaponFreeWindow::Lend() {
    HideCurPanel();
    // The mission may have ended while the film ran; then there is nothing to lend the rifle for.
    if (!MissionCtrl::Current())
        return;
    WeaponTrials::BeginInBriefing(selectId_);
    // The card takes the id as a number and lends the rifle at the highest level.
    CardMgr::Instance()->Use(
        std::make_shared<WeaponTrial>(GameUtil::ToInt(selectId_), WeaponManager::MAX_LEVEL));
}
