#include "rules/liveops/pass/PassReward.h"

#include "app/ui/Texts.h"
#include "engine/files/Preferences.h"
#include "rules/arsenal/WeaponManager.h"
#include "rules/economy/ItemManager.h"

namespace {

void Exchange(PassReward& reward, const std::string& weapon) {
    const WeaponManager& weapons = *WeaponManager::Instance();
    reward.code = weapons.ReturnWeaponPrice(weapon);
    const GetRewardItem price = ItemManager::AnalysisCode(reward.code).value();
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
    PassReward reward{row, type, isSpecial ? entity.specialIcon : entity.normalIcon, "", "", ""};
    if (reward.IsAdsFree())
        return reward;
    reward.code = isSpecial ? entity.specialReward : entity.normalReward;
    const auto thing = ItemManager::AnalysisCode(reward.code);
    if (!thing)
        return reward;
    reward.count = std::to_string(thing->getCount);
    if (isSpecial && thing->getRewardType == GetRewardType::Weapon &&
        WeaponManager::Instance()->CheckWeaponUnlock(thing->id))
        Exchange(reward, thing->id);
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
        ItemManager::Instance()->AddAllReward(code, true, icon, description);
    pass.RewardCollect(std::to_string(row), type);
    return true;
}
