/*
 * Shows the week of gifts with the due one already stamped, and hands over to SevenDayManager as
 * the window closes.
 */
#include "screens/liveops/gifts/ChrisDaySevenPanel.h"

#include "core/HouseNews.h"
#include "rules/liveops/gifts/SevenDayManager.h"
#include "screens/liveops/gifts/SignInWeek.h"

FIELDS(ChrisDaySevenPanel, week, btn_colse, show, close)

void ChrisDaySevenPanel::OnAddEvent() {
    OnClick(btn_colse, [this] {
        HideAfter(close, [] {
            SevenDayManager::Instance()->HideSevenDayPanel();
            EngineNotifications::RaiseSevenAction();
        });
    });
}

void ChrisDaySevenPanel::DoShowAnimation() {
    FairyUIBase::DoShowAnimation();
    // The cross stays dead until the callback of show, so the opening can't be cut short.
    btn_colse->SetTouchable(false);
    show->Play({this, [this] { btn_colse->SetTouchable(true); }});
    const SevenDayManager& gifts = *SevenDayManager::Instance();
    const int day = gifts.ReturnSignDay();
    SignInWeek::Show(*week, gifts.NeedSignIn(), true);
    // With day 3 due, Show has stamped 1 and 2; this adds 3 and plays day_3.
    if (gifts.NeedSignIn() && day >= 1 && day <= SevenDayManager::Days) {
        SignInWeek::Stamp(*week, day, true);
        GetChild<ui::Transition>("day_" + std::to_string(day)).Play();
    }
}
