/*
 * Starts a fresh ten-second timeout when shown without a payload, stopping any earlier one, and
 * stops it again on hiding.
 */
#include "screens/common/dialogs/BuyBgWindow.h"

void BuyBgWindow::DoShowAnimation() {
    FairyUIBase::DoShowAnimation();
    if (delay_)
        delay_->Stop();
    if (!actionItemBase.has_value())
        delay_ = &ui::Tween::Wait(10).For(*mainUI).OnEnd({this, &BuyBgWindow::HideCurPanel});
}

void BuyBgWindow::DoHideAnimation() {
    FairyUIBase::DoHideAnimation();
    if (delay_)
        delay_->Stop();
}
