/*
 * btn_no and btn_quit both play the transition close, whose end destroys the panel.
 */
#include "screens/common/dialogs/VisionLowWindow.h"

FIELDS(VisionLowWindow, btn_no, btn_ok, btn_quit, close)

void VisionLowWindow::OnAddEvent() {
    OnDecision(btn_no, &VisionLowWindow::Leave, UISound::Cancel);
    OnDecision(btn_quit, &VisionLowWindow::Leave, UISound::Cancel);
    OnClick(btn_ok, [] {});
}
