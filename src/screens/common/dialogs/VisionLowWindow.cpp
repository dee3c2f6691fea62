#include "screens/common/dialogs/VisionLowWindow.h"

#include "app/audio/AudioManager.h"

FIELDS(VisionLowWindow, btn_no, btn_ok, btn_quit, show, close)

void VisionLowWindow::OnAddEvent() {
    btn_no->clicked.Set({this, &VisionLowWindow::Leave});
    btn_quit->clicked.Set({this, &VisionLowWindow::Leave});
    btn_ok->clicked.Set([] { AudioManager::Instance()->PlaySound(UISound::Click); });
}

void VisionLowWindow::Leave() {
    AudioManager::Instance()->PlaySound(UISound::Cancel);
    close->Play({this, &VisionLowWindow::DestoryCurPanel});
}
