/*
 * Puts the row of the shooting range into the UI manager before its information window opens with
 * an empty payload.
 */
#include "Opening.h"

#include "app/ui/FairyUIManager.h"
#include "core/PanelName.h"
#include "data/rows/Progress.h"
#include "data/tables/Activities.h"

namespace {

const Opening aboutTheRange(PanelName::ActivityInfoWindow, "", [] {
    FairyUIManager::Instance()->activityInfoItem = {&RowOf(ActivityType::ShootRange)};
    return std::any();
});

} // namespace
