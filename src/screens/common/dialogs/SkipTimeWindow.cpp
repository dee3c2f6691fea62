/*
 * Closing goes through the manager, while btn_ok runs the yesAction of the manager's upTipItem;
 * without an item or an action that tap does nothing.
 */
#include "screens/common/dialogs/SkipTimeWindow.h"

#include "app/ui/FairyUIManager.h"

FIELDS(SkipTimeWindow, btn_close, btn_ok)

void SkipTimeWindow::OnAddEvent() {
    OnClick(
        btn_close, [] { FairyUIManager::Instance()->HideSkipTimeWindow(); }, UISound::Cancel);
    OnClick(btn_ok, [] {
        if (const std::optional<TipItem> item = FairyUIManager::Instance()->upTipItem;
            item && item->yesAction)
            item->yesAction(); // of a copy: it may close the question
    });
}
