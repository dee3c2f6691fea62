/*
 * Deals a hand of cards, lets one be chosen and starts the fight with it. DoShowAnimation clears
 * the last hand and starts two waits: one leads to Deal, the other lifts the mask. Taps and keys
 * meet in ItemClick, which enables the start button. Both ways out, with a card or with an empty
 * hand, go through Leave.
 */
#include "screens/fight/offers/RandomAttWindow.h"

#include "app/audio/AudioManager.h"
#include "app/ui/FairyUIManager.h"
#include "app/ui/payloads/Modes.h"
#include "engine/input/Input.h"
#include "rules/progress/offers/CardMgr.h"
#include "screens/fight/hud/FightKeys.h"
#include "screens/fight/offers/FightSoon.h"
#include "screens/fight/results/Restart.h"

FIELDS(RandomAttWindow, list_ranAtt, btn_start, btn_pause, mask, start, hide)

namespace {

constexpr float SecondsToDeal = 0.3f, SecondsToTouch = 0.8f, SecondsBetweenTurns = 0.4f;

} // namespace

void RandomAttWindow::OnAddEvent() {
    OnDecision(btn_start, &RandomAttWindow::StartWithCard);
    OnClick(btn_pause, &ShowWaysOut);
    FightKeys::ShowKey("pause", *btn_pause);
}

void RandomAttWindow::DoShowAnimation() {
    FairyUIBase::DoShowAnimation();
    style_ = static_cast<Style>(PayloadOrDefault<RandomAttWindowItem>().showAnimType);
    getCards_ = CardMgr::Instance()->GetCards(GameController::Instance()->missionType);
    selectIndex_ = -1;
    btn_start->SetEnabled(false);
    list_ranAtt->SetCount(0);
    list_ranAtt->Choose(-1);
    mask->SetVisible(true);
    ui::Tween::StopAll(*mask); // the waits of the hand before
    // Both waits start together, so the cards are dealt at 0.3 s and can be touched at 0.8 s.
    ui::Tween::Wait(SecondsToDeal).For(*mask).OnEnd({this, [this](ui::Tween&) { Deal(); }});
    ui::Tween::Wait(SecondsToTouch).For(*mask).OnEnd({this, [this](ui::Tween&) { mask->SetVisible(false); }});
}

void RandomAttWindow::Deal() {
    if (getCards_.empty())
        return Leave();
    // The cells are sized before Fill, because ItemRenderer stores into them by index and CardAt
    // throws outside the range.
    cells_.assign(getCards_.size(), {});
    list_ranAtt.Fill(static_cast<int>(getCards_.size()), {this, &RandomAttWindow::ItemRenderer});
}

void RandomAttWindow::ItemRenderer(const BtnCardItem& cell, int index) {
    // The view is kept in cells_, and it is this copy that remembers whether it has been turned.
    BtnCardItem& card = CardAt(index) = cell;
    card.Init(*getCards_[static_cast<std::size_t>(index)]);
    card.self->clicked.Set({this, [this, index] { ItemClick(index); }});
    if (style_ == Style::FaceUp)
        card.Open();
    else if (style_ == Style::Together)
        card.Turn(false);
    else if (style_ == Style::InTurn)
        ui::Tween::Wait(static_cast<float>(index) * SecondsBetweenTurns)
            .For(*mask)
            .OnEnd({this, [this, index](ui::Tween&) { CardAt(index).Turn(false); }});
}

void RandomAttWindow::OnFrame() {
    // The mask stops touches only, so keys have to be held back here for as long as it shows.
    if (mask->IsVisible() || FairyUIManager::Instance()->AwaitsAnswer(this))
        return;
    for (int i = 0; i < std::ssize(cells_); ++i)
        if (input::Input::Current().IsPressed("card" + std::to_string(i + 1)))
            ItemClick(i);
}

void RandomAttWindow::ItemClick(int index) {
    if (index == selectIndex_)
        return;
    // The index is -1 until the first pick, so the start transition plays once a hand and not when
    // the choice changes.
    if (std::exchange(selectIndex_, index) < 0)
        start->Play();
    AudioManager::Instance()->PlaySound(UISound::Set);
    list_ranAtt->Choose(index);
    btn_start->SetEnabled(true);
    if (style_ == Style::WhenTapped)
        CardAt(index).Turn(true);
}

void RandomAttWindow::StartWithCard() {
    // The button is enabled by a pick alone, so the index is 0 or more here; -1 would make at()
    // throw.
    CardMgr::Instance()->Use(getCards_.at(static_cast<std::size_t>(selectIndex_)));
    Leave();
}

void RandomAttWindow::Leave() {
    FightSoon();
    DestoryCurPanel();
}
