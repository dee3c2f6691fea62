/*
 * Both answers play the transition chose before the window hides, and btn_no then also hides the
 * panel that the payload names.
 */
#include "screens/common/dialogs/MissOutWindow.h"

FIELDS(MissOutWindow, btn_no, btn_yes, chose)

void MissOutWindow::OnAddEvent() {
    OnClick(
        btn_yes, [this] { HideAfter(chose); }, UISound::Cancel);
    OnClick(btn_no, &MissOutWindow::MissOut);
}

void MissOutWindow::MissOut() {
    HideAfter(chose, [offer = PayloadOrDefault<MissOutWindowItem>().panel] { HidePanel(offer); });
}
