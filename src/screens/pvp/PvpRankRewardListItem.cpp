/*
 * Draws a rank's name and icon with the reward of the asked type.
 */
#include "screens/pvp/PvpRankRewardListItem.h"

#include "core/GameUtil.h"
#include "data/rows/Pvp.h"
#include "rules/economy/ItemManager.h"

FIELDS(PvpRankRewardListItem, icon, Gloader_award, title, text_award)

void PvpRankRewardListItem::Init(const PvpRankEntity& rank, PvpRankRewardType type) {
    title->SetTextId("pvp_rankName" + std::to_string(rank.level));
    icon->SetIcon(rank.iconUrl);
    const std::vector<std::string> reward = GameUtil::ToListString(
        type == PvpRankRewardType::SeasonReward ? rank.seasonReward : rank.updradeReward, '_');
    // Three parts are needed: a_b_5 takes the icon from b and shows 5, while a_5 leaves both
    // blank.
    const bool pays = reward.size() > 2;
    Gloader_award->SetIcon(pays ? ItemManager::GetItemURL(reward[1]) : "");
    text_award->SetText(pays ? reward[2] : "");
}
