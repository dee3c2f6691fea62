#include "rules/agent/AgentRewardEntity.h"

#include "core/GameUtil.h"
#include "rules/economy/ItemManager.h"

namespace {

/// Of a code: kind, item, amount.
std::string WordOf(const std::string& code, std::size_t index) {
    const std::vector<std::string> words = GameUtil::ToListString(code, '_');
    return index < words.size() ? words[index] : "";
}

} // namespace

AgentRewardEntity::AgentRewardEntity(std::string reward, bool isExtra)
    : code(std::move(reward)), count(WordOf(code, 2)), extra(isExtra) {
    const std::string item = WordOf(code, 1);
    url = ItemManager::GetItemURL(item);
    desc = ItemManager::GetItemDesc(item);
    BGUrl = ItemManager::GetItemBGUrl(item);
}

AgentRewardEntity::AgentRewardEntity(ItemType item, int amount)
    : AgentRewardEntity("Item_" + std::string(NameOf(item)) + "_" + std::to_string(amount)) {}

ItemType AgentRewardEntity::Item() const {
    return MemberOf<ItemType>(WordOf(code, 1)).value_or(ItemType::None);
}

int AgentRewardEntity::Amount() const { return GameUtil::ToInt(count); }
