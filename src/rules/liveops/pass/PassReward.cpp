#include "rules/liveops/pass/PassReward.h"

#include "app/Reward.h"
#include "app/ui/Texts.h"
#include "engine/files/Preferences.h"
#include "rules/arsenal/WeaponManager.h"
#include "rules/economy/ItemManager.h"

namespace {

void Exchange(PassReward& reward, const std::string& weapon) {
    const WeaponManager& weapons = *WeaponManager::Instance();
    const GetRewardItem price = weapons.ReturnWeaponPrice(weapon);
    reward.rewards = {price};
    const std::string currency = price.id == "Coin"      ? Texts::Say("pvp_shop_title02")
                                 : price.id == "Diamond" ? Texts::Say("pvp_shop_title03")
                                                         : price.id;
    reward.description = Texts::Say(
        "battlepass_switch", {weapons.GetWeaponName(weapon), std::to_string(price.getCount), currency});
}

} // namespace

PassReward PassReward::Of(int row, PermitType type) {
    const PermitEntity& entity = PermitManager::GetPassRewardList()[static_cast<std::size_t>(row)];
    const bool isSpecial = type == PermitType::Special;
    PassReward reward{row, type, isSpecial ? entity.specialIcon : entity.normalIcon, "", {}, ""};
    if (reward.IsAdsFree())
        return reward;
    reward.rewards = isSpecial ? entity.specialReward : entity.normalReward;
    if (reward.rewards.size() != 1)
        return reward;
    const GetRewardItem thing = reward.rewards.front();
    reward.count = std::to_string(thing.getCount);
    if (isSpecial && thing.getRewardType == GetRewardType::Weapon &&
        WeaponManager::Instance()->CheckWeaponUnlock(thing.id))
        Exchange(reward, thing.id);
    return reward;
}

bool PassReward::Claim() const {
    PermitManager& pass = *PermitManager::Instance();
    if (!pass.CanCollect(row, type))
        return false;
    const Preferences::OneFlush together;
    if (IsAdsFree())
        pass.GamePassFreeAdsCollect();
    else
        ItemManager::Instance()->AddAllReward(rewards, true, icon, description);
    pass.RewardCollect(std::to_string(row), type);
    return true;
}
