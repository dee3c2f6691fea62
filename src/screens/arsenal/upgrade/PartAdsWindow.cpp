/*
 * Shows what the next level of a part changes on the weapon in hand, one row per stat with its
 * value now and then. Open leaves the part in WeaponManager and the names of the changed stats in
 * GameManager, and the window reads both back from there when it is shown. The values themselves
 * are worked out anew for each row, so they follow the weapon in hand at that moment.
 */
#include "screens/arsenal/upgrade/PartAdsWindow.h"

#include "app/GameManager.h"
#include "core/HouseNews.h"
#include "core/PanelName.h"
#include "rules/arsenal/WeaponManager.h"
#include "rules/arsenal/dealing/PartStep.h"
#include "screens/arsenal/showing/WeaponStats.h"
#include "screens/arsenal/upgrade/PartOffers.h"

FIELDS(PartAdsWindow, GLoader_Icon, text_part, btn_close, list_shuxing)
FIELDS(PartAdsWindow::Row, text_shuxing, text_nownum, text_newnum)

void PartAdsWindow::Open(ComponentCategory part) {
    WeaponManager& weapons = *WeaponManager::Instance();
    weapons.selectUpgradeCom = part;
    const WeaponProperty gain = PartStep::Of(*weapons.GetCurWeaponData(), part).gain;
    std::vector<std::string>& names = GameManager::Instance()->upgradePropertyName;
    // The list belongs to GameManager and outlives the window, so the names of the part shown
    // before have to go.
    names.clear();
    for (const WeaponStat& stat : WeaponStat::All)
        if (stat.IsChangedBy(gain))
            names.emplace_back(stat.name);
    ShowPanel(PanelName::PartAdsWindow);
}

void PartAdsWindow::DoShowAnimation() {
    FairyUIBase::DoShowAnimation();
    // With `none` the icon and the name are left alone, because IconOf has no entry for it.
    if (const ComponentCategory part = WeaponManager::Instance()->selectUpgradeCom;
        part != ComponentCategory::none) {
        GLoader_Icon->SetIcon(PartOffers::IconOf(part));
        text_part->SetTextId(PartOffers::TextIdOf(part));
    }
    list_shuxing.Fill(GameManager::Instance()->upgradePropertyName,
                      [](const Row& row, const std::string& name) { ItemRenderShuxing(row, name); });
}

void PartAdsWindow::ItemRenderShuxing(const Row& row, const std::string& name) {
    // Only names are handed over, so the entry is looked up again. An unknown name leaves its row
    // unfilled.
    const auto stat = std::ranges::find(WeaponStat::All, name, &WeaponStat::name);
    if (stat == WeaponStat::All.end())
        return;
    const WeaponManager& weapons = *WeaponManager::Instance();
    const WeaponData& weapon = *weapons.GetCurWeaponData();
    const float now = stat->Of(weapon);
    row.text_shuxing->SetTextId(stat->textId);
    row.text_nownum->SetText(StatText(now));
    // The gain is added with its sign: a clip of 5 with a gain of 1 reads 6, a reload of 2.5 with
    // a gain of -0.1 reads 2.4.
    row.text_newnum->SetText(
        StatText(now + PartStep::Of(weapon, weapons.selectUpgradeCom).gain.*stat->value));
}

void PartAdsWindow::OnClickClose() {
    HideCurPanel();
    EngineNotifications::RaiseRefreshSucessWindow();
}
