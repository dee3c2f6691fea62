#include "screens/common/dialogs/MissOutWindow.h"

#include "app/audio/AudioManager.h"

FIELDS(MissOutWindow, btn_no, btn_yes, show, chose)

void MissOutWindow::OnAddEvent() {
    btn_yes->clicked.Set({this, &MissOutWindow::LookAgain});
    btn_no->clicked.Set({this, &MissOutWindow::MissOut});
}

void MissOutWindow::DoShowAnimation() {
    show->Play();
    if (const auto* item = Payload<MissOutWindowItem>())
        offer_ = item->panel;
}

void MissOutWindow::LookAgain() {
    AudioManager::Instance()->PlaySound(UISound::Cancel);
    chose->Play({this, &MissOutWindow::HideCurPanel});
}

void MissOutWindow::MissOut() {
    AudioManager::Instance()->PlaySound(UISound::Click);
    chose->Play({this, [this] {
                     HideCurPanel();
                     HidePanel(offer_);
                 }});
}
