#include "app/ui/FairyUIManager.h"
#include "app/ui/payloads/Messages.h"
#include "core/DebugUtil.h"
#include "core/GameUtil.h"
#include "engine/base/Numbers.h"
#include "engine/files/Preferences.h"
#include "rules/arsenal/WeaponManager.h"
#include "rules/arsenal/gear/EquipmentManager.h"
#include "rules/arsenal/gear/GearLooks.h"
#include "rules/economy/ItemManager.h"
#include "rules/racing/RacingCarMgr.h"

namespace {

/// What a currency is called where something owned is changed into it.
std::string ZhuanhuaName(std::string_view currency) {
    return currency == "Coin"      ? Texts::Say("pvp_shop_title02")
           : currency == "Diamond" ? Texts::Say("pvp_shop_title03")
           : currency == "Token"   ? Texts::Say("medals_name")
                                   : "";
}

/// What comes in place of something that the player owns already.
struct Exchange {
    std::string name;
    GetRewardItem price;
};

std::optional<Exchange> ExchangeOf(const GetRewardItem& reward) {
    const WeaponManager& weapons = *WeaponManager::Instance();
    const EquipmentManager& gear = *EquipmentManager::Instance();
    if (reward.getRewardType == GetRewardType::Weapon && weapons.CheckWeaponUnlock(reward.id))
        return Exchange{weapons.GetWeaponName(reward.id), weapons.ReturnWeaponPrice(reward.id)};
    if (reward.getRewardType == GetRewardType::Equipment && gear.CheckEquipExsist(reward.id) &&
        gear.CheckEquipmentIsUnlock(reward.id))
        return Exchange{GearLooks::GetEQName(reward.id),
                        gear.GetDuihuanUrl(gear.GetEquimentQuality(reward.id))};
    return std::nullopt;
}

void Show(RewardList rewards, std::string title, std::string description, PanelAction close) {
    FairyUIManager::Instance()->ShowGetRewardWindow({.listGetRewardItems = std::move(rewards),
                                                     .closeAction = std::move(close),
                                                     .titleString = std::move(title),
                                                     .descString = std::move(description)});
}

} // namespace

std::optional<GetRewardItem> ItemManager::AnalysisCode(std::string_view piece) {
    const auto words = GameUtil::ToListString(piece, '_');
    const auto kind = MemberOf<GetRewardType>(words.front());
    const auto count = words.size() == 3 ? ReadNumber<int>(words[2]) : std::nullopt;
    if (!kind || !count || (kind == GetRewardType::Item && !MemberOf<ItemType>(words[1])))
        return std::nullopt;
    return GetRewardItem{*kind, words[1], *count};
}

RewardList::RewardList(std::string_view code) {
    for (const std::string& piece : GameUtil::ToListString(code))
        if (auto reward = ItemManager::AnalysisCode(piece))
            push_back(std::move(*reward));
        else
            DebugUtil::LogError("this reward cannot be read: " + piece);
}

void ItemManager::Grant(const GetRewardItem& reward) {
    switch (reward.getRewardType) {
    case GetRewardType::Item:
        return AddItem(MemberOf<ItemType>(reward.id).value_or(ItemType::None), reward.getCount);
    case GetRewardType::Weapon:
        if (WeaponManager& weapons = *WeaponManager::Instance(); !weapons.CheckWeaponUnlock(reward.id))
            weapons.UnlockWeapon(reward.id);
        return;
    case GetRewardType::Equipment: EquipmentManager::Instance()->UnlockEquipment(reward.id); return;
    case GetRewardType::Car: return RacingCarMgr::Instance()->SetCarUnlock(reward.id);
    default: return;
    }
}

void ItemManager::AddAllReward(const RewardList& rewards, bool show, std::string title,
                               std::string description, PanelAction close) {
    const Preferences::OneFlush together;
    for (const GetRewardItem& reward : rewards)
        Grant(reward);
    if (show)
        Show(rewards, std::move(title), std::move(description), std::move(close));
}

void ItemManager::AddReward(RewardList rewards, bool show, PanelAction close) {
    const std::optional<Exchange> exchange = rewards.empty() ? std::nullopt : ExchangeOf(rewards.front());
    if (!exchange)
        return AddAllReward(rewards, show, "", "", std::move(close));
    const auto& [name, price] = *exchange;
    const std::string currency = ZhuanhuaName(price.id);
    const bool isGear = rewards.front().getRewardType == GetRewardType::Equipment;
    rewards.front() = price;
    AddAllReward(rewards, show, isGear ? currency : "",
                 Texts::Say("battlepass_switch", {name, std::to_string(price.getCount), currency}),
                 std::move(close));
}

void ItemManager::ShowRewardWindow(RewardList rewards, PanelAction close) {
    Show(std::move(rewards), "", "", std::move(close));
}
