/*
 * Deals a hand of cards between two fights, lets the player take them and shows their effect on
 * health and armour. The path runs from Deal over DealCard and TurnedUp to a press, then through
 * Take and FlyToBag to Landed, which opens the hand again or closes the window. isBusy_ is the
 * lock along this path: it is set from the start and by each new hand, take and close, and let go
 * only when the last card is up or a taken one has landed. taken_ decides whether the next card is
 * free and which offers show.
 */
#include "screens/agent/cards/ActivityRandomWindow.h"

#include "app/audio/AudioManager.h"
#include "app/ui/FairyUIManager.h"
#include "app/ui/TweenAnimationManager.h"
#include "core/FightNews.h"
#include "core/ModeNews.h"
#include "core/PanelName.h"
#include "engine/input/Input.h"
#include "gameplay/agent/AgentCards.h"
#include "gameplay/missions/MissionCtrl.h"
#include "gameplay/shooting/player/PlayerController.h"
#include "host/VXRSDK.h"
#include "rules/agent/AgentMgr.h"
#include "rules/arsenal/WeaponData.h"
#include "rules/services/QVSDKManager.h"
#include "screens/arsenal/showing/WeaponView.h"
#include "screens/fight/hud/FightingPanel.h"
#include "screens/fight/hud/StatusBars.h"
#include "screens/fight/offers/FightSoon.h"

FIELDS(ActivityRandomWindow, list_ranAtt, list_bullet, btn_refresh, btn_close, btn_bag, text_desc, bar_hp,
       bar_armor, graph_hpeffect_1, graph_fulleffect, Agent, close)

namespace {

// isTaken_ in the header has three places and is read with at(), which throws beyond them, so a
// larger HandSize needs a larger array.
constexpr int HandSize = 3, CardFilm = -12, HandFilm = -15;
constexpr float SecondsToDeal = 0.5f, ShortWait = 0.2f;

const TweenAnimationManager& Tuning() { return *TweenAnimationManager::Instance(); }

/// Cards turn one after the other, and can all be taken from the same moment on.
float WaitBefore(int index) { return Tuning().Card_Delay_time * static_cast<float>(index) + ShortWait; }

CardMgr::Cards Draw(bool byFilm) {
    return CardMgr::Instance()->GetAgentCardsFight(byFilm, AgentMgr::Instance()->CardRun());
}

// Rounded up, so that a rest of 0.4 reads as 1 and not as 0.
std::string Whole(float value) { return std::to_string(static_cast<int>(std::ceil(value))); }

} // namespace

void ActivityRandomWindow::OnAddEvent() {
    AgentMgr::Instance()->PlayerState = AgentState::None;
    HoldEffect(*graph_hpeffect_1, "particles/UI/HPadd");
    HoldEffect(*graph_fulleffect, "particles/UI/GuaDian_WanJiaHuDun");
    OnClick(btn_close, &ActivityRandomWindow::OnClose);
    OnClick(btn_bag, [] { ShowPanel(PanelName::BagWindow); });
    OnClick(btn_refresh, [this] {
        QVSDKManager::Instance()->ShowAdAndVideo(HandFilm, WhileAlive([this] { Refresh(); }));
    });
    // The cells are laid by this renderer once Deal sets the count, so hand_ has to be drawn
    // before that.
    list_ranAtt->SetRenderer({this, [this](int index, ui::Group&) { DealCard(index, false); }});
    Listen(EngineNotifications::FightAddHpAction, &ActivityRandomWindow::AddHpAction);
    Listen(EngineNotifications::agentPlayerArmor, &ActivityRandomWindow::RefreshArmor);
}

void ActivityRandomWindow::DoShowAnimation() {
    FairyUIBase::DoShowAnimation();
    hand_ = Draw(false);
    graph_hpeffect_1->SetVisible(false);
    btn_close->SetVisible(false);
    // isBusy_ is still true here, so this hides the offers until the cards lie face up.
    ShowOffers();
    AfterRealSeconds(SecondsToDeal, &ActivityRandomWindow::Deal);
    EngineNotifications::RaiseBagShow();
    if (const auto weapon = AgentMgr::Instance()->WeaponOfNextFight()) {
        list_bullet->SetRenderer(
            {this, [round = FightingPanel::RoundOf(*weapon)](int, ui::Group& cell) { cell.SetIcon(round); }});
        // One cell for each round of the clip: a clipSize of 30 gives 30 pictures of the same
        // round.
        list_bullet->SetCount(static_cast<int>(weapon->weaponProperty.clipSize));
    }
    ShowBars();
}

// --- The hand

void ActivityRandomWindow::Deal() {
    if (hand_.empty())
        return OnClose(); // no card is left that this run could use
    // A hand of five still shows three cards, a hand of two only two; the later steps go by this
    // count.
    list_ranAtt->SetCount(static_cast<int>(std::min<std::size_t>(hand_.size(), HandSize)));
}

ActivityCardItem* ActivityRandomWindow::CardAt(int index) const {
    return dynamic_cast<ActivityCardItem*>(list_ranAtt->Cell(index));
}

/// Into the place of one that lies there face up, when it `isNew`.
void ActivityRandomWindow::DealCard(int index, bool isNew) {
    ActivityCardItem& card = *CardAt(index);
    // Dresses the cell and, after its wait, turns it up. For a new hand it runs as the `end` of
    // the turn down, since Init lays the card face down at once and would otherwise cut off the
    // sight of the old one.
    const auto lay = [this, index, &card] {
        card.Init(hand_.at(static_cast<std::size_t>(index)));
        card.AskForFilm(taken_ > 0);
        card.clicked.Set({this, [this, index] { Press(index); }});
        card.Get<ui::Button>("btn_ads").clicked.Set({this, [this, index] { Press(index); }});
        ui::Tween::Wait(WaitBefore(index))
            .For(*list_ranAtt)
            .OnEnd({this, [this, index] {
                        CardAt(index)->Turn(true, {this, [this, index] { TurnedUp(index); }});
                    }});
    };
    if (isNew)
        card.Turn(false, {this, lay});
    else
        lay();
}

void ActivityRandomWindow::TurnedUp(int index) {
    // Each card reports here, but only the last one counts, as it has waited longest: with three
    // cards, 0 and 1 return and 2 goes on.
    if (index + 1 < list_ranAtt->Count())
        return;
    ui::Tween::Wait(ShortWait).For(*list_ranAtt).OnEnd({this, [this] {
                                                            // Cleared before the two calls below, since
                                                            // ShowOffers reads it.
                                                            isBusy_ = false;
                                                            SetInReach(true);
                                                            ShowOffers();
                                                        }});
}

void ActivityRandomWindow::Refresh() {
    // Checked again although the button is hidden in these cases, since the film lies between the
    // click and this call.
    if (isBusy_ || taken_ > 0)
        return;
    isBusy_ = true;
    SetInReach(false);
    ++AgentMgr::Instance()->cardRefreshTimes;
    hand_ = Draw(true);
    ShowOffers();
    for (int i = 0; i < list_ranAtt->Count(); ++i)
        DealCard(i, true);
}

void ActivityRandomWindow::SetInReach(bool isInReach) {
    // Places already taken are left out, as their cards are hidden. The rest ask for a film as
    // soon as taken_ is above 0.
    for (int i = 0; i < list_ranAtt->Count(); ++i)
        if (!isTaken_.at(static_cast<std::size_t>(i))) {
            CardAt(i)->SetInReach(isInReach);
            CardAt(i)->AskForFilm(taken_ > 0);
        }
    // OnFrame asks the button whether it is touchable, so this locks the bag's key too while cards
    // move.
    btn_bag->SetTouchable(isInReach);
}

/// A new hand, until a card is taken; the way on, from then on.
void ActivityRandomWindow::ShowOffers() {
    // While isBusy_ is set, all three are hidden. The method has to be called after each change of
    // isBusy_ or taken_, as nothing else updates them.
    btn_refresh->SetVisible(!isBusy_ && taken_ == 0);
    text_desc->SetVisible(!isBusy_ && taken_ == 0);
    btn_close->SetVisible(!isBusy_ && taken_ > 0);
}

/// The keys do what a press would do: nothing beneath the bag or a film.
void ActivityRandomWindow::OnFrame() {
    if (VXRSDK::isVideoRunning() || FairyUIManager::Instance()->AwaitsAnswer(this))
        return;
    const input::Input& input = input::Input::Current();
    if (input.IsPressed("bag") && btn_bag->IsTouchable())
        btn_bag->Click();
    // The keys are named from 1, the cells from 0: "card1" presses cell 0. Press does its own
    // checks, so a key can do no more than a tap.
    for (int i = 0; i < list_ranAtt->Count(); ++i)
        if (input.IsPressed("card" + std::to_string(i + 1)))
            Press(i);
}

bool ActivityRandomWindow::CanTake(int index) const {
    const ActivityCardItem* card = CardAt(index);
    // The null check on the card comes before it is asked anything, as CardAt gives null when the
    // cell is no ActivityCardItem.
    return !isBusy_ && card && card->IsFaceUp() && !isTaken_.at(static_cast<std::size_t>(index));
}

void ActivityRandomWindow::Press(int index) {
    if (!CanTake(index))
        return;
    if (taken_ == 0)
        return Take(index);
    // Take runs only after the film and asks CanTake once more, because the state may have changed
    // in between.
    QVSDKManager::Instance()->ShowAdAndVideo(CardFilm, WhileAlive([this, index] { Take(index); }));
}

void ActivityRandomWindow::Take(int index) {
    if (!CanTake(index))
        return;
    // The three marks are set before anything else happens. SetInReach and ShowOffers below read
    // them: the taken place is skipped, the other cards ask for a film, and no offer shows during
    // the flight.
    isTaken_.at(static_cast<std::size_t>(index)) = true;
    isBusy_ = true;
    ++taken_;
    AgentMgr::Instance()->CollectCard(CardAt(index)->NowCard());
    AudioManager::Instance()->PlaySound(UISound::SelectAgentCard);
    FlyToBag(index);
    AgentCards::HandleCard2Bag();
    SetInReach(false);
    ShowOffers();
}

void ActivityRandomWindow::FlyToBag(int index) {
    constexpr float Lift = 0.15f, Shrink = 0.15f, Flight = 0.35f, Fade = 0.55f;
    ActivityCardItem& card = *CardAt(index);
    // A copy flies in the window's own space while the card itself stays hidden in its list cell,
    // so the other cards keep their places.
    auto& copy = dynamic_cast<ActivityCardItem&>(mainUI->Add(ui::Build("Fight/ActivityCardItem")));
    copy.Init(card.NowCard());
    copy.Open();
    copy.AskForFilm(false);
    copy.SetPivot({0.5f, 0.5f}, true);
    // Start and goal are the centres of card and bag button, converted to mainUI's coordinates.
    copy.SetPosition(card.To(*mainUI, card.Size() / 2.f));
    card.SetVisible(false);
    const glm::vec2 bag = btn_bag->To(*mainUI, btn_bag->Size() / 2.f);
    const auto arrive = [this, &copy] {
        // The copy fades and frees itself apart from the bag's bounce: it needs 0.55 s, the bounce
        // 0.15 + 0.2 = 0.35 s, so Landed comes while the copy still fades.
        copy.FadeTo(0, Fade).OnEnd({&copy, &ui::Object::Free});
        btn_bag->ScaleTo(glm::vec2(1.5f), 0.15f)
            .OnEnd({this, [this] {
                        btn_bag->ScaleTo(glm::vec2(1), 0.2f).OnEnd({this, &ActivityRandomWindow::Landed});
                    }});
    };
    // The steps are chained by their ends: 0.15 s up, 0.15 s down to half size, 0.35 s to the bag.
    // With the bounce, Landed follows about 1 s after the take.
    copy.ScaleTo(glm::vec2(1.25f), Lift)
        .OnEnd({this, [=, this, &copy] {
                    copy.ScaleTo(glm::vec2(0.5f), Shrink)
                        .OnEnd({this, [=, this, &copy] {
                                    copy.ScaleTo(glm::vec2(0.1f), Flight);
                                    copy.MoveTo(bag, Flight).OnEnd({this, arrive});
                                }});
                }});
}

/// The third card ends the choice.
void ActivityRandomWindow::Landed() {
    isBusy_ = false;
    SetInReach(true);
    ShowOffers();
    // Compared with the cards dealt, not with a fixed three, so that a hand of two ends with the
    // second.
    if (taken_ == list_ranAtt->Count())
        OnClose();
}

// --- What the cards have done

void ActivityRandomWindow::ShowBars() {
    const PlayerController* player = MissionCtrl::Player();
    if (!player)
        return;
    // The bars' lengths follow the maxima, so a card that raises one makes its bar longer. Without
    // a player the bars stay as they are.
    bar_hp->SetSize({StatusBars::GetSize(player->maxHp), bar_hp->Size().y});
    bar_hp->SetFull(player->maxHp);
    bar_hp->SetValue(player->curHp);
    bar_hp->SetText(player->HpPercentString());
    Agent->Turn(player->maxShield > 0 ? "armour" : "health");
    bar_armor->SetSize({StatusBars::GetArmorSize(player->maxShield), bar_armor->Size().y});
    bar_armor->SetFull(player->maxShield);
    bar_armor->SetValue(player->curShield);
    bar_armor->SetText(Whole(player->curShield) + "/" + Whole(player->maxShield));
    graph_fulleffect->SetVisible(player->curShield > 0);
}

void ActivityRandomWindow::AddHpAction() {
    constexpr float SecondsOfCount = 0.5f, SecondsOfEffect = 2;
    const PlayerController* player = MissionCtrl::Player();
    if (!player)
        return;
    bar_hp->SetFull(player->maxHp);
    bar_hp->TweenTo(player->curHp, SecondsOfCount);
    bar_hp->SetText(player->HpPercentString());
    graph_hpeffect_1->SetVisible(true);
    AfterRealSeconds(SecondsOfEffect, [this] { graph_hpeffect_1->SetVisible(false); });
}

void ActivityRandomWindow::RefreshArmor() {
    constexpr float SecondsOfCount = 0.3f;
    const PlayerController* player = MissionCtrl::Player();
    if (!player)
        return;
    // ShowBars jumps to the new value, so the old one is kept, put back and counted up from. Going
    // from 0 to 50, the bar is set to 50, then back to 0, and runs to 50 in 0.3 s.
    const float before = bar_armor->Value();
    ShowBars();
    bar_armor->SetValue(before);
    bar_armor->TweenTo(player->curShield, SecondsOfCount);
    // Only armour that was not there before makes the effect swell and settle.
    if (before <= 0 && player->curShield > 0) {
        graph_fulleffect->SetScale({1.25f, 1.2f});
        graph_fulleffect->ScaleTo(glm::vec2(1), SecondsOfCount);
    }
}

// --- The way on

void ActivityRandomWindow::OnClose() {
    AudioManager::Instance()->PlaySound(UISound::CardColseSound);
    // Set for good: no card, key or offer works any more while the window hides.
    isBusy_ = true;
    SetInReach(false);
    ShowOffers();
    HideAfter(close, [this] {
        FightSoon();
        DestoryCurPanel();
        // Raised after the panel has been destroyed, so listeners no longer find this window open.
        EngineNotifications::RaiseCardUsed();
    });
}

void ActivityRandomWindow::OnDestroyed() {
    // The effects were put into the holders by OnAddEvent and go with the window. A holder may be
    // empty, hence both checks.
    for (const Ref<ui::Holder>& holder : {graph_hpeffect_1, graph_fulleffect})
        if (SceneObject* effect = holder ? holder->Held() : nullptr)
            effect->Destroy();
}
