/*
 * Lists the countries with their flags and saves the one the player confirms. A press on a flag
 * only moves selectIndex_; nothing is stored until Confirm, so closing the window leaves the old
 * choice in place. The list, the selection and Confirm all index the same sorted countryEntities_,
 * rebuilt at each show.
 */
#include "screens/leaderboards/CountryWindow.h"

#include "app/GameManager.h"
#include "app/audio/AudioManager.h"
#include "core/GameUtil.h"
#include "core/HouseNews.h"
#include "data/rows/Texts.h"
#include "data/tables/ConfigManager.h"
#include "screens/leaderboards/ShownPlayer.h"

FIELDS(CountryWindow, btn_ok, btn_close, list_all, hide)

void CountryWindow::OnAddEvent() {
    OnClick(btn_ok, &CountryWindow::Confirm);
    btn_close->clicked.Set({this, &CountryWindow::HideCurPanel});
    list_all->SetRenderer({this, &CountryWindow::ShowFlag});
}

void CountryWindow::DoShowAnimation() {
    FairyUIBase::DoShowAnimation();
    countryEntities_.clear();
    for (const CountryEntity& row : ConfigManager::Instance()->lstCountryEntity)
        countryEntities_.push_back(&row);
    // Stable, so rows with the same index keep the order of the table.
    std::ranges::stable_sort(countryEntities_, {}, &CountryEntity::index);
    const auto own = std::ranges::find(countryEntities_, std::to_string(GameManager::Instance()->CountryId()),
                                       &CountryEntity::id);
    // A country that is not in the table falls back to the first row.
    selectIndex_ = own == countryEntities_.end() ? 0 : static_cast<int>(own - countryEntities_.begin());
    list_all->SetCount(static_cast<int>(countryEntities_.size()));
    list_all->Choose(selectIndex_);
    list_all->ScrollToCell(selectIndex_);
}

void CountryWindow::ShowFlag(int index, ui::Group& cell) {
    cell.SetIcon(ShownPlayer::Flag(countryEntities_.at(static_cast<std::size_t>(index))->id));
    OnClick(
        &cell, [this, index] { Select(index); }, UISound::Set);
}

void CountryWindow::Select(int index) {
    selectIndex_ = index;
    list_all->Choose(index);
}

void CountryWindow::Confirm() {
    const CountryEntity& row = *countryEntities_.at(static_cast<std::size_t>(selectIndex_));
    // Saved before the notice goes out, so whoever listens finds the new country.
    GameManager::Instance()->SetCountryId(GameUtil::ToInt(row.id));
    EngineNotifications::RaiseChangeNameOrCountry();
    HideCurPanel();
}

void CountryWindow::DoHideAnimation() {
    // Copied before hiding starts, so the action is at hand afterwards. It runs only if HideAfter
    // returns true.
    const auto item = PayloadOrDefault<CountryWindowItem>();
    if (HideAfter(hide) && item.closeAction)
        item.closeAction();
}
