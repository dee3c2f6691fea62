#pragma once

#include "data/tables/ConfigManager.h"

/// What players read of a mode of the event hub. A row's place in the table is its mode.
inline const ActivityEntity& RowOf(ActivityType mode) {
    return ConfigManager::Instance()->lstActivityEntity[static_cast<std::size_t>(mode)];
}
