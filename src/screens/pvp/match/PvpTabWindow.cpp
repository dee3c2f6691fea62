/*
 * Shows both teams during a team match, and doubles as the waiting screen after the player's
 * death. The payload's die flag decides which: alive, the window can be closed and OnFrame does
 * nothing; dead, it can't, and OnFrame counts down to its own hiding. Paying for a return ends the
 * wait early through DoMyRelive.
 */
#include "screens/pvp/match/PvpTabWindow.h"

#include "app/ui/TimeLeft.h"
#include "app/ui/payloads/Modes.h"
#include "gameplay/pvp/PvpMultiCtrl.h"
#include "rules/economy/ItemManager.h"
#include "screens/common/purse/Price.h"
#include "screens/pvp/match/PvpLableItem.h"
#include "screens/pvp/match/PvpScoreInfoPanel.h"

FIELDS(PvpTabWindow, list_info, btn_re, btn_close, price, text_re, show, hide, idel)

void PvpTabWindow::OnAddEvent() {
    OnClick(btn_close, &PvpTabWindow::Close);
    OnClick(btn_re, &PvpTabWindow::BuyReturn);
}

void PvpTabWindow::DoShowAnimation() {
    FairyUIBase::DoShowAnimation();
    const auto item = PayloadOrDefault<PvpTabWindowItem>();
    isDead_ = item.die;
    // A copy to count down here, so the shared value stays whole for the next death.
    reTime_ = PvpMultiCtrl::reliveTime;
    btn_close->SetVisible(!isDead_);
    btn_re->SetVisible(isDead_);
    ShowPrice(*price, ItemType::Diamond, reLiveDim);
    text_re->SetText("");
    ShowTeams();
    (item.playshow ? show : idel)->Play();
}

void PvpTabWindow::DoHideAnimation() {
    FairyUIBase::DoHideAnimation();
    // Cleared on hiding, as Close refuses while it is set.
    isDead_ = false;
    if (PvpScoreInfoPanel::Instance)
        PvpScoreInfoPanel::Instance->ShowTabBtn(true);
}

void PvpTabWindow::Close() {
    // The key in PvpScoreInfoPanel also ends up here, so this test keeps it from closing the board
    // of a dead player.
    if (!isDead_)
        HideAfter(hide, &PvpTabWindow::HideCurPanel);
}

void PvpTabWindow::ShowTeams() { ShowBothTeams(*list_info, true); }

/// Once a second is enough for the lists.
void PvpTabWindow::OnFrame() {
    if (!isDead_)
        return;
    const PvpMultiCtrl* match = PvpMultiCtrl::Instance.Get();
    btn_re->SetEnabled(match && match->CanRelive()); // not once it is decided
    const int before = static_cast<int>(std::ceil(reTime_));
    reTime_ -= GetWorld().clock.delta;
    if (reTime_ <= 0)
        return HideCurPanel();
    // The ceilings tell when a whole second has been crossed: from 3.01 to 2.99 they go from 4 to
    // 3, and the text, which drops the fraction, says 2. Frames within one second leave the lists
    // alone.
    if (before != static_cast<int>(std::ceil(reTime_)) || text_re->GetText().empty()) {
        text_re->SetText(TranslateText("pvp_lastime") + " " + TwoDigits(static_cast<int>(reTime_)));
        ShowTeams();
    }
}

/// Paid once, and only while he waits.
void PvpTabWindow::BuyReturn() {
    PvpMultiCtrl* match = PvpMultiCtrl::Instance.Get();
    // Asked again at the click and before any cost, since the button's state dates from the last
    // frame.
    if (!match || !match->CanRelive())
        return;
    // The return happens in the callback of the payment, not beside it, so he comes back only when
    // Cost reports back.
    const auto back = WhileAlive([this, match] {
        match->DoMyRelive();
        HideCurPanel();
    });
    ItemManager::Instance()->Cost(ItemType::Diamond, reLiveDim, back, {}, CostType::PvpRevive,
                                  {.isOfAFight = true});
}
