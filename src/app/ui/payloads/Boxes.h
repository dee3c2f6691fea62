#pragma once

#include "app/ItemSnatch.h"

#include <vector>

// Supply boxes.

enum class GetTreasureType { None = -1, NormalTreasure, SpecialTreasure };

/// What came out of supply boxes. Not a GetRewardItem.
struct GetrewardItem {
    std::vector<ItemSnatch> ItemList{};
    bool isten = false;
    GetTreasureType type = GetTreasureType::None;
};
