/*
 * Shows what the run has won so far and ends it through FailExitGame if the player confirms;
 * cancelling only destroys this window.
 */
#include "screens/side/gamble/GambleQuitConfirmWindow.h"

#include "app/ui/Texts.h"
#include "screens/side/gamble/GambleScene.h"

FIELDS(GambleQuitConfirmWindow, btn_confirm, btn_cancel, text_choose, text_gun, text_cash, text_token,
       text_diamond, close)

void GambleQuitConfirmWindow::OnAddEvent() {
    OnClick(
        btn_cancel, [this] { HideAfter(close, &GambleQuitConfirmWindow::DestoryCurPanel); }, UISound::Cancel);
    // The scene is asked at the press, since the question can come up in the booth as well as on
    // the map.
    OnDecision(
        btn_confirm, [] { GambleRules().FailExitGame(IsInGambleScene()); }, UISound::Cancel);
}

void GambleQuitConfirmWindow::DoShowAnimation() {
    FairyUIBase::DoShowAnimation();
    const GambleManager& rules = GambleRules();
    text_gun->SetText(rules.GetWeaponNum());
    text_cash->SetText(rules.GetRewardTypeNum(ItemType::Coin));
    text_token->SetText(rules.GetRewardTypeNum(ItemType::Token));
    text_diamond->SetText(rules.GetRewardTypeNum(ItemType::Diamond));
    // A paid 40 without FirstWin gives the text that names 40; after FirstWin, or with nothing
    // paid, the other one is shown.
    const int paid = rules.Run().FirstWin ? 0 : rules.Run().RestartCostDiamond; ///< and could come back
    text_choose->SetText(paid > 0 ? Texts::Say("gamble_loseconfirm_desc", {std::to_string(paid)})
                                  : TranslateText("gamble_loseconfirm_descpass"));
}
