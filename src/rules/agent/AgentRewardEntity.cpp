/*
 * Looks up a reward's display data by its id; `reward` is declared first, so it is set before they
 * read it.
 */
#include "rules/agent/AgentRewardEntity.h"

#include "rules/economy/ItemManager.h"

AgentRewardEntity::AgentRewardEntity(GetRewardItem found, bool isExtra)
    : reward(std::move(found)), url(ItemManager::GetItemURL(reward.id)),
      desc(ItemManager::GetItemDesc(reward.id)), BGUrl(ItemManager::GetItemBGUrl(reward.id)), extra(isExtra) {
}
