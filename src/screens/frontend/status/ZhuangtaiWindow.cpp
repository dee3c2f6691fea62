/*
 * Keeps four currency counters in step with what is owned and turns the rewards just shown into
 * flying pieces. A changed item refreshes its own counter, while reward news empties the shared
 * list, sends pieces into sky and starts the held amounts rolling. The pop-up hangs on explained_,
 * which names the counter it explains and is null while it is closed; opening, closing and the
 * check after each frame go through it.
 */
#include "screens/frontend/status/ZhuangtaiWindow.h"

#include "app/audio/AudioManager.h"
#include "app/ui/FairyUIManager.h"
#include "app/ui/PanelTable.h"
#include "core/HouseNews.h"
#include "core/PanelName.h"
#include "engine/ui/Root.h"
#include "rules/economy/RefillTimer.h"
#include "rules/liveops/gifts/MailMgr.h"
#include "screens/frontend/status/RewardFlight.h"

FIELDS(ZhuangtaiWindow, com_energy, com_coins, com_diamonds, com_tokens, btn_mail, btn_set, badge, sky, popup,
       popup_arrow, text_energyTime, text_ticketTime, about, powerMove, shake, drop)

namespace {
constexpr float PopupToEdge = 32; ///< points

/// Where this is sold; energy is among the offers of the day.
int ShopTabOf(ItemType type) { return type == ItemType::Diamond ? 2 : type == ItemType::Coin ? 3 : 0; }

// The first visible screen in the order of the table, or a default PanelName when none is visible.
// It serves only to notice that the screen under the pop-up has changed.
PanelName ScreenShown() {
    const auto screens = PanelTable::Screens();
    const auto shown = std::ranges::find_if(
        screens, [](PanelName each) { return FairyUIManager::Instance()->PanelIsShow(each); });
    return shown == screens.end() ? PanelName() : *shown;
}
} // namespace

ZhuangtaiWindow* ZhuangtaiWindow::Instance() {
    const FairyUIManager* windows = FairyUIManager::Instance();
    return windows ? windows->GetPanel<ZhuangtaiWindow>(PanelName::ZhuangtaiWindow) : nullptr;
}

std::array<PurseCounter*, 4> ZhuangtaiWindow::Counters() const {
    return {com_energy.Get(), com_coins.Get(), com_diamonds.Get(), com_tokens.Get()};
}

// Null for an item that has no counter on the bar, so news about other items passes without
// effect.
PurseCounter* ZhuangtaiWindow::CounterOf(ItemType type) const {
    const auto counters = Counters();
    const auto found = std::ranges::find(counters, type, &PurseCounter::Type);
    return found == counters.end() ? nullptr : *found;
}

void ZhuangtaiWindow::OnAddEvent() {
    // The types must be set before the loop below, which copies them into the click handlers and
    // picks the shop tab by them.
    com_energy->Count(ItemType::Power);
    com_coins->Count(ItemType::Coin);
    com_diamonds->Count(ItemType::Diamond);
    com_tokens->Count(ItemType::Token);
    for (const PurseCounter* counter : Counters()) {
        OnClick(counter->btn_info, [this, type = counter->Type()] { TogglePopup(type); });
        OnClick(counter->btn_shop, [this, tab = ShopTabOf(counter->Type())] {
            ClosePopup();
            FairyUIManager::Instance()->ShowShopPanelByIndex(tab);
        });
    }
    for (const auto& [button, window] :
         {std::pair(btn_mail, PanelName::MailWindows), {btn_set, PanelName::SetWindow}})
        OnClick(button, [this, opened = window] {
            ClosePopup();
            ShowPanel(opened);
        });
    ui::Root::Current().touchBegan.Add({this, &ZhuangtaiWindow::EndPopup});
    Listen(EngineNotifications::ItemChanged, &ZhuangtaiWindow::ItemChangedCallback);
    Listen(EngineNotifications::GetRewardShowAnimation, &ZhuangtaiWindow::FlyRewards);
    Listen(EngineNotifications::ZhuangtaiHandler, &ZhuangtaiWindow::ClosePopup);
    Listen(EngineNotifications::MailsAlert, &ZhuangtaiWindow::CheckMail);
}

/// A show counts everything, so nothing flies any more.
void ZhuangtaiWindow::DoShowAnimation() {
    // Rewards still waiting and pieces still in the air are dropped, because ShowAll below puts
    // the full amounts on the counters at once. Letting them fly as well would show the same gain
    // twice.
    TweenAnimationManager::Instance()->showitemList.clear();
    sky->Clear();
    ClosePopup();
    CheckMail();
    for (PurseCounter* counter : Counters()) {
        counter->OfferShop(counter->Type() != ItemType::Token);
        counter->ShowAll();
    }
}

void ZhuangtaiWindow::OnAfterFrame() {
    // This closes the frame for the counters: what they show now becomes the floor for the next
    // Show, lowered only by what is spent.
    for (PurseCounter* counter : Counters())
        counter->MarkSeen();
    const ui::Button* framed = ui::Root::Current().Framed();
    // The pop-up goes when another screen has come up, or when a button other than the info button
    // of its own counter is framed. With nothing framed, only the screen decides. Otherwise it is
    // laid out again, which keeps the two refill times running.
    if (explained_ && (ScreenShown() != page_ || (framed && framed != explained_->btn_info.Get())))
        ClosePopup();
    else if (explained_)
        ShowPopup();
}

void ZhuangtaiWindow::ItemChangedCallback(ItemType type, int /*count*/) {
    if (PurseCounter* counter = CounterOf(type))
        counter->Show();
}

/// A count begins to roll when its first piece lands.
void ZhuangtaiWindow::FlyRewards() {
    // The list is left as it is here; the next show of the bar clears it and counts everything
    // outright.
    if (!IsActive() || GetWorld().IsEnding())
        return;
    TweenAnimationManager& feel = *TweenAnimationManager::Instance();
    // Taking the list and leaving an empty one behind keeps a second notice from flying the same
    // rewards again.
    const std::vector<RewardShowItem> rewards = std::exchange(feel.showitemList, {});
    for (PurseCounter* counter : Counters()) {
        // A counter for which nothing flies rolls at once, and RollUp does nothing where no amount
        // is held back. Several rewards of one kind share a single roll, since the held amount is
        // already their sum.
        float wait = 0;
        for (const RewardShowItem& reward : rewards)
            if (reward.itemtype == counter->Type()) {
                FlyReward(reward, *sky, *counter);
                wait = feel.FirstRewardFlyTime + feel.SecondRewardFlyTime;
            }
        counter->RollUp(wait);
    }
}

void ZhuangtaiWindow::StartMissionOpen(PanelAction action) {
    ZhuangtaiWindow* bar = Instance();
    // Without a visible bar there is nothing to play, so the action runs directly. An empty action
    // is allowed on both paths.
    if (!bar || !bar->mainUI->IsVisible())
        return action ? action() : void();
    AudioManager::Instance()->PlaySound(UISound::MissionStart);
    bar->powerMove->Play();
    // The callback captures the transition and the action but not the bar, and checks the
    // transition before stopping it. The action therefore runs even if the bar is gone by then.
    const auto end = [move = bar->powerMove, action = std::move(action)] {
        if (move)
            move->Stop();
        if (action)
            action();
    };
    FairyUIManager::Instance()->AfterRealSeconds(bar->powerMove->Length(), end); // it outlives the bar
}

void ZhuangtaiWindow::CheckMail() {
    // The answer may come after the bar has gone; WhileAlive ties the callback to the life of this
    // window.
    MailMgr::Instance()->CheckMailsAlert(WhileAlive([this](bool hasNews) { ShowMailBadge(hasNews); }));
}

void ZhuangtaiWindow::ShowMailBadge(bool hasNews) {
    badge->SetVisible(hasNews);
    // A shake that is already playing is left alone, so repeated mail alerts don't start it over.
    if (!hasNews)
        shake->Stop();
    else if (!shake->IsPlaying())
        shake->PlayAgain(-1);
}

// --- What a currency is for

void ZhuangtaiWindow::TogglePopup(ItemType type) {
    // A second press on the same counter closes the pop-up, while a press on another moves it
    // there without closing first.
    if (explained_ && explained_->Type() == type)
        return ClosePopup();
    explained_ = CounterOf(type);
    // Remembered so that OnAfterFrame can tell when the player has gone to another screen.
    page_ = ScreenShown();
    about->Turn(NameOf(type));
    popup->SetVisible(true);
    drop->Play();
    ShowPopup();
}

void ZhuangtaiWindow::ClosePopup() {
    explained_ = nullptr;
    popup->SetVisible(false);
}

/// Any press beside the bar ends it, and does besides what it does.
void ZhuangtaiWindow::EndPopup(const ui::Touch& touch) {
    // Climbs from the pressed object through its parents. Reaching mainUI means the press was on
    // the bar, whose own buttons deal with the pop-up; running out of parents means it was
    // outside. Without this test a press on the info button would close the pop-up first and the
    // click would then open it again.
    const ui::Object* pressed = explained_ ? &ui::Root::Current().At(touch.place) : nullptr;
    while (pressed && pressed != mainUI.Get())
        pressed = pressed->Parent();
    if (explained_ && !pressed)
        ClosePopup();
}

void ZhuangtaiWindow::ShowPopup() {
    const float middle = explained_->InRoot().Middle().x, width = popup->Size().x;
    // Centred under the counter unless that brings it too near the right edge. On a bar 1000 wide,
    // a pop-up of 300 for a counter at 900 would start at 750 but is held at 668; the arrow's
    // middle then sits 232 into it, still on the counter.
    const float left = std::min(middle - width / 2, mainUI->Size().x - PopupToEdge - width);
    popup->SetX(left);
    popup_arrow->SetX(middle - left - popup_arrow->Size().x / 2);
    text_energyTime->SetText(PowerManager::Instance()->GetNextTime());
    text_ticketTime->SetText(TicketManager::Instance()->GetNextTime());
}
