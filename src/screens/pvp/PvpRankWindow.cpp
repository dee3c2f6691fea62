/*
 * Shows one mode's board at a time, with the player's own row apart from it. GetRankList puts up
 * BuyBgWindow, asks RankMgr and fills the rows when the answer arrives. Each show starts with
 * Solo.
 */
#include "screens/pvp/PvpRankWindow.h"

#include "core/PanelName.h"

FIELDS(PvpRankWindow, btn_close, btn_one, btn_more, list_all, com_my)

void PvpRankWindow::OnAddEvent() {
    OnClick(btn_close, &PvpRankWindow::HideCurPanel, UISound::Cancel);
    OnClick(
        btn_one, [this] { GetRankList(PvpMode::Solo); }, UISound::Set);
    OnClick(
        btn_more, [this] { GetRankList(PvpMode::Multi); }, UISound::Set);
    list_all->SetRenderer({this, [this](int index, ui::Group& cell) {
                               dynamic_cast<PvpRankListItem&>(cell).Init(
                                   *pvpRankList_.at(static_cast<std::size_t>(index)), index);
                           }});
}

void PvpRankWindow::DoShowAnimation() {
    FairyUIBase::DoShowAnimation();
    GetRankList(PvpMode::Solo);
}

void PvpRankWindow::GetRankList(PvpMode mode) {
    btn_one->SetChosen(mode == PvpMode::Solo);
    btn_more->SetChosen(mode == PvpMode::Multi);
    ShowPanel(PanelName::BuyBgWindow);
    const auto answered = [this](const std::shared_ptr<Player>& self, const RankMgr::Players& board) {
        // Stored before SetCount, since the renderer reads its rows from here by index.
        pvpRankList_ = board;
        com_my->Init(*self, -1);
        list_all->SetCount(static_cast<int>(board.size()));
        // An empty board has no cell 0 to scroll to.
        if (!board.empty())
            list_all->ScrollToCell(0);
        HidePanel(PanelName::BuyBgWindow);
    };
    RankMgr::GetPvpRankList(WhileAlive(answered), mode);
}
