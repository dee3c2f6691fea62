/*
 * Shows the cards and finds of a run on two pages and holds time while it is open. Opening sets
 * the time scale to 0 and goes to the card page; each page change fills both lists anew, which
 * also folds their descriptions away. A tap on a card row goes to ToggleCard, which leaves at most
 * one description open. Closing waits for the transition, destroys the panel and then sets the
 * scale back to 1, unless the mission's state holds time by itself.
 */
#include "screens/agent/BagWindow.h"

#include "core/TimeMgr.h"
#include "gameplay/missions/MissionCtrl.h"
#include "rules/agent/AgentMgr.h"
#include "rules/progress/offers/CardTexts.h"

FIELDS(BagWindow, btn_close, btn_reward, btn_buff, list_reward, list_buff, lab_empty, c1, close)
FIELDS(BagWindow::CardRow, gloader_di, icon, text_desc, text_num, di, btn_1)

namespace {

/// Trial weapons and spent cards are not in it.
std::vector<const FightAddition*> CardsInTheBag() {
    std::vector<const FightAddition*> cards;
    // A disposable card stays listed while UsedTimes() is 0 or less, other additions whatever
    // their count. The pointers own nothing: they serve to fill the list, and the click handlers
    // keep only a row's index.
    for (const Card& card : AgentMgr::Instance()->SortAgentCardList())
        if (const auto* buff = dynamic_cast<const FightAddition*>(card.get());
            buff && (!buff->disposable || buff->UsedTimes() <= 0))
            cards.push_back(buff);
    return cards;
}

/// Time stands still already, and goes on without this window.
bool StandsStill() {
    const MissionCtrl* mission = MissionCtrl::Current();
    // Having no mission counts as standing still too, so the time scale is then left alone both on
    // opening and on closing.
    return !mission || mission->CurMissionState() == MissionState::Paused ||
           mission->CurMissionState() == MissionState::Revive;
}

} // namespace

void BagWindow::OnAddEvent() {
    OnClick(
        btn_buff, [this] { SetSelect(Cards); }, UISound::Set);
    OnClick(
        btn_reward, [this] { SetSelect(Finds); }, UISound::Set);
    OnClick(btn_close, &BagWindow::Close, UISound::Cancel);
}

void BagWindow::DoShowAnimation() {
    FairyUIBase::DoShowAnimation();
    if (!StandsStill())
        TimeMgr::SetTimeScale(0);
    SetSelect(Cards);
}

void BagWindow::SetSelect(Page page) {
    c1->Turn(page);
    btn_buff->SetChosen(page == Cards);
    btn_reward->SetChosen(page == Finds);
    list_buff.Fill(CardsInTheBag(), {this, &BagWindow::ShowCard});
    ShowRunFinds(list_reward);
    const ui::List& shown = page == Cards ? *list_buff : *list_reward;
    lab_empty->SetVisible(shown.Count() == 0);
    lab_empty->SetTextId(page == Cards ? "event_nocard" : "event_noreward");
}

void BagWindow::ShowCard(const CardRow& row, const FightAddition* card, int index) const {
    row.gloader_di->SetIcon(CardTexts::GetUrl(static_cast<int>(card->quality)));
    row.icon->SetIcon(card->url);
    row.text_desc->SetText(CardTexts::BagwindowCardDesc(*card));
    row.text_num->SetText(CardTexts::BagCardValueGet(*card));
    row.text_desc->SetVisible(false);
    row.di->SetVisible(false);
    row.btn_1->clicked.Set([list = list_buff, index] { ToggleCard(list, index); });
}

void BagWindow::ToggleCard(const ui::Cells<CardRow>& list, int chosen) {
    for (int i = 0; const auto row = list.At(i); ++i) {
        // With row 2 open, a tap on row 4 closes 2 and opens 4; a second tap on 4 finds it visible
        // and closes it, so no row is open.
        const bool shows = i == chosen && !row->di->IsVisible();
        row->di->SetVisible(shows);
        row->text_desc->SetVisible(shows);
    }
}

void BagWindow::Close() {
    HideAfter(close, [this] {
        DestoryCurPanel();
        // Asked afresh at the end: in a paused mission the scale has to stay as it is for whatever
        // lies beneath.
        if (!StandsStill())
            TimeMgr::SetTimeScale(1);
    });
}
