#include "screens/common/dialogs/GradeWindow.h"

#include "app/audio/AudioManager.h"

FIELDS(GradeWindow, btn_ok, btn_close)

void GradeWindow::OnAddEvent() {
    btn_ok->clicked.Set({this, [this] { Answer(UISound::Click); }});
    btn_close->clicked.Set({this, [this] { Answer(UISound::Cancel); }});
}

void GradeWindow::Answer(UISound sound) {
    AudioManager::Instance()->PlaySound(sound);
    HideCurPanel();
}
