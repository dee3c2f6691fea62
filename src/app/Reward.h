#pragma once

#include "core/Types.h"

#include <string>

/// One thing that is won, bought or given, and a line of the reward window.
struct GetRewardItem {
    GetRewardType getRewardType = GetRewardType::Item;
    std::string id{}; ///< name of an ItemType, or id of a weapon, a piece of gear, a car
    int getCount = 0;

    static GetRewardItem Of(ItemType item, int count) {
        return {GetRewardType::Item, std::string(NameOf(item)), count};
    }
    bool operator==(const GetRewardItem&) const = default;
};
