#pragma once

#include "app/Reward.h"

/// Something that a run has brought in, as its windows list it.
struct AgentRewardEntity {
    GetRewardItem reward;
    std::string url;    ///< icon
    std::string desc;   ///< its name in the player's language
    std::string BGUrl;  ///< ground of the line
    bool extra = false; ///< listed for itself, not in the sum of its kind

    AgentRewardEntity() = default;
    explicit AgentRewardEntity(GetRewardItem found, bool isExtra = false);
    AgentRewardEntity(ItemType item, int amount) : AgentRewardEntity(GetRewardItem::Of(item, amount)) {}

    ItemType Item() const { return MemberOf<ItemType>(reward.id).value_or(ItemType::None); }
    int Amount() const { return reward.getCount; }
};
