#pragma once

#include "app/Reward.h"

#include <vector>

/// What is granted together. The text of a table is one too: "Item_Diamond_550,Weapon_205_1". An empty
/// one is nothing; what cannot be read in it is logged and left out.
struct RewardList : std::vector<GetRewardItem> {
    RewardList() = default;
    RewardList(std::initializer_list<GetRewardItem> rewards) : vector(rewards) {}
    RewardList(std::string_view code);
    RewardList(const std::string& code) : RewardList(std::string_view(code)) {}
    RewardList(const char* code) : RewardList(std::string_view(code)) {}
};
