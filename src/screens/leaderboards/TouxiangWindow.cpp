/*
 * Shows the player's own name, flag and solo badge, and opens the windows that change name and
 * country. A change comes back as ChangeNameOrCountry, which refreshes both here without a new
 * showing; the badge is read only when the window is shown.
 */
#include "screens/leaderboards/TouxiangWindow.h"

#include "app/GameManager.h"
#include "core/HouseNews.h"
#include "core/PanelName.h"
#include "rules/pvp/PvpMgr.h"
#include "screens/leaderboards/ShownPlayer.h"

FIELDS(TouxiangWindow, btn_rename, btn_country, btn_close, text_name, Gloader_country, Gloader_rank, hide)

void TouxiangWindow::OnAddEvent() {
    OnClick(btn_rename, [] { ShowPanel(PanelName::RenameWindow); });
    OnClick(btn_country, [] { ShowPanel(PanelName::CountryWindow); });
    OnClick(btn_close, &TouxiangWindow::HideCurPanel, UISound::Cancel);
    Listen(EngineNotifications::ChangeNameOrCountry, &TouxiangWindow::RefreshNameOrCountry);
}

void TouxiangWindow::DoShowAnimation() {
    FairyUIBase::DoShowAnimation();
    RefreshNameOrCountry();
    Gloader_rank->SetIcon(ShownPlayer::Badge(PvpMgr::GetLevel(PvpMode::Solo)));
}

void TouxiangWindow::RefreshNameOrCountry() {
    GameManager& game = *GameManager::Instance();
    text_name->SetText(game.NickName());
    // The country is kept as a number here, but Flag looks it up by text.
    Gloader_country->SetIcon(ShownPlayer::Flag(std::to_string(game.CountryId())));
}
