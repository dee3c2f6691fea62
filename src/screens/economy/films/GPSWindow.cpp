/*
 * Offers a hint for a film: it reads the manager's tipItem on opening, and closes if there is
 * none.
 */
#include "screens/economy/films/GPSWindow.h"

#include "app/ui/FairyUIManager.h"
#include "rules/services/QVSDKManager.h"

FIELDS(GPSWindow, btn_ok, btn_close)

void GPSWindow::OnAddEvent() {
    OnClick(
        btn_close, [] { FairyUIManager::Instance()->HideUseGpsWindow(); }, UISound::Cancel);
}

void GPSWindow::DoShowAnimation() {
    const std::optional<TipItem>& tipItem = FairyUIManager::Instance()->tipItem;
    if (!tipItem)
        return CloseForLackOfPayload();
    FairyUIBase::DoShowAnimation();
    // The action is copied into the handler, so the button does not depend on tipItem staying set.
    OnClick(btn_ok, [hint = tipItem->yesAction] { QVSDKManager::Instance()->ShowAdAndVideo(-5, hint); });
}
