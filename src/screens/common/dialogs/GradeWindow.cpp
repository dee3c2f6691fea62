/*
 * Either button hides the window; btn_close does so with the cancel sound.
 */
#include "screens/common/dialogs/GradeWindow.h"

FIELDS(GradeWindow, btn_ok, btn_close)

void GradeWindow::OnAddEvent() {
    OnClick(btn_ok, &GradeWindow::HideCurPanel);
    OnClick(btn_close, &GradeWindow::HideCurPanel, UISound::Cancel);
}
