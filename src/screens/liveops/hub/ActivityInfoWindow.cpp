/*
 * Explains one event mode with the texts and pictures of its table row. The row must be put into
 * activityInfoItem of FairyUIManager before the window opens; without it the window closes itself.
 */
#include "screens/liveops/hub/ActivityInfoWindow.h"

#include "app/ui/FairyUIManager.h"
#include "data/rows/Progress.h"

FIELDS(ActivityInfoWindow, gloader_icon, gloader_info, text_title, text_desc, btn_close)

void ActivityInfoWindow::DoShowAnimation() {
    FairyUIBase::DoShowAnimation();
    const std::optional<ActivityInfoItem>& item = FairyUIManager::Instance()->activityInfoItem;
    if (!item || !item->activityEntity)
        return CloseForLackOfPayload();
    const ActivityEntity& row = *item->activityEntity;
    text_title->SetTextId(row.title);
    text_desc->SetTextId(row.windowDesc);
    gloader_icon->SetIcon(row.windowTitleUrl);
    gloader_info->SetIcon(row.windowDescUrl);
}
