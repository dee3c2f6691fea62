#include "Opening.h"

#include "app/ui/FairyUIManager.h"
#include "data/tables/ConfigManager.h"

namespace {

const Opening aboutTheRange(PanelName::ActivityInfoWindow, "", [] {
    FairyUIManager::Instance()->activityInfoItem = {ConfigManager::Instance()->lstActivityEntity.First(
        [](const ActivityEntity& row) { return row.id == "0"; })};
    return std::any();
});

} // namespace
