#pragma once

#include "core/Types.h"

#include <string>

/// Something that a run has brought in, as its windows list it.
struct AgentRewardEntity {
    std::string url;  ///< icon
    std::string code; ///< "Item_Coin_120"
    std::string desc; ///< its name in the player's language
    std::string count;
    std::string BGUrl;  ///< ground of the line
    bool extra = false; ///< listed for itself, not in the sum of its kind

    AgentRewardEntity() = default;
    explicit AgentRewardEntity(std::string reward, bool isExtra = false); ///< by its code
    AgentRewardEntity(ItemType item, int amount);

    ItemType Item() const;
    int Amount() const;
};
