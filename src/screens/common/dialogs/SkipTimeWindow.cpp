#include "screens/common/dialogs/SkipTimeWindow.h"

#include "app/audio/AudioManager.h"
#include "app/ui/FairyUIManager.h"

FIELDS(SkipTimeWindow, btn_close, btn_ads, btn_ok)

void SkipTimeWindow::OnAddEvent() {
    btn_ads->SetVisible(false);
    btn_close->clicked.Set([] {
        AudioManager::Instance()->PlaySound(UISound::Cancel);
        FairyUIManager::Instance()->HideSkipTimeWindow();
    });
}

void SkipTimeWindow::DoShowAnimation() {
    FairyUIBase::DoShowAnimation();
    btn_ok->clicked.Set([] {
        if (const auto& item = FairyUIManager::Instance()->upTipItem; item && item->yesAction)
            PanelAction(item->yesAction)(); // a copy: it may close the question
        AudioManager::Instance()->PlaySound(UISound::Click);
    });
}
