/*
 * Fills a leaderboard window whose own row begins blank. OnAddEvent wires the close button and has
 * the list call Init on each row it renders, and every showing runs the base class first and then
 * RefreshMyInfo, which empties the three pictures and three texts of com_my.
 */
#include "screens/leaderboards/RankWindow.h"

FIELDS(RankListItem, Gloader_numbg, Gloader_icon, Gloader_country, text_num, text_name, text_score)
FIELDS(RankWindow, text_title, list_all, btn_close, com_my)
FIELDS(RankWindow::OwnRow, Gloader_numbg, Gloader_icon, Gloader_country, text_num, text_name, text_score)

void RankWindow::OnAddEvent() {
    btn_close->clicked.Set({this, &RankWindow::HideCurPanel});
    list_all->SetRenderer([](int, ui::Group& row) { dynamic_cast<RankListItem&>(row).Init(); });
}

void RankWindow::DoShowAnimation() {
    FairyUIBase::DoShowAnimation();
    RefreshMyInfo();
}

void RankWindow::RefreshMyInfo() {
    for (const Ref<ui::Loader>& picture : {com_my.Gloader_numbg, com_my.Gloader_icon, com_my.Gloader_country})
        picture->SetIcon("");
    for (const Ref<ui::Text>& text : {com_my.text_num, com_my.text_name, com_my.text_score})
        text->SetText("");
}
