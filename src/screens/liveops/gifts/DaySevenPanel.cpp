/*
 * Lets the player take the gift of the day, plain or doubled, and redraws itself from the state
 * that SevenDayManager keeps. Both buttons only pass the press on, and Refresh then reads the
 * outcome back, so the panel holds no state of its own about the gifts. Refresh also runs at each
 * opening and when the server time arrives.
 */
#include "screens/liveops/gifts/DaySevenPanel.h"

#include "core/HouseNews.h"
#include "rules/liveops/gifts/SevenDayManager.h"
#include "screens/liveops/gifts/SignInWeek.h"

FIELDS(DaySevenPanel, week, btn_colse, btn_receive, btn_double, loop, close)

void DaySevenPanel::OnAddEvent() {
    OnClick(btn_colse, [this] { HideAfter(close, [] { EngineNotifications::RaiseSevenAction(); }); });
    OnClick(btn_receive, [this] {
        SevenDayManager::Instance()->OnClickSignInNew();
        Refresh();
    });
    Listen(EngineNotifications::GotServerTime, &DaySevenPanel::Refresh); // another day has its own gift
    OnClick(btn_double, [this] {
        // The answer may come after the panel has gone, hence WhileAlive.
        SevenDayManager::Instance()->OnClickDoubleSinginNew(WhileAlive([this] { Refresh(); }));
    });
}

void DaySevenPanel::DoShowAnimation() {
    FairyUIBase::DoShowAnimation();
    Refresh();
}

void DaySevenPanel::Refresh() {
    const SevenDayManager& gifts = *SevenDayManager::Instance();
    const bool isTaken = SevenDayManager::IsNormalSignIn(), isDoubled = SevenDayManager::IsDoubleSignIn();
    SignInWeek::Show(*week, gifts.CanSignIn());
    btn_receive->SetEnabled(gifts.CanSignIn());
    btn_receive->SetTextId(isTaken ? "monthlycard_button" : "achieve_get");
    btn_double->SetEnabled(gifts.CanDouble());
    // Three states: doubled already, taken once and open to a second helping, or not taken yet.
    btn_double->SetTextId(isDoubled ? "monthlycard_button" : isTaken ? "reward_again" : "reward_double");
    if (gifts.CanDouble())
        loop->PlayAgain(-1);
    else
        loop->Stop();
}
