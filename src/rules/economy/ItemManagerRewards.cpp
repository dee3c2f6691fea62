#include "app/ui/FairyUIManager.h"
#include "core/DebugUtil.h"
#include "core/GameUtil.h"
#include "engine/base/Numbers.h"
#include "engine/files/Preferences.h"
#include "rules/arsenal/WeaponManager.h"
#include "rules/arsenal/gear/EquipmentManager.h"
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
    std::string name, code;
};

std::optional<Exchange> ExchangeOf(const GetRewardItem& reward) {
    const WeaponManager& weapons = *WeaponManager::Instance();
    const EquipmentManager& gear = *EquipmentManager::Instance();
    if (reward.getRewardType == GetRewardType::Weapon && weapons.CheckWeaponUnlock(reward.id))
        return Exchange{weapons.GetWeaponName(reward.id), weapons.ReturnWeaponPrice(reward.id)};
    if (reward.getRewardType == GetRewardType::Equipment && gear.CheckEquipExsist(reward.id) &&
        gear.CheckEquipmentIsUnlock(reward.id))
        return Exchange{gear.GetEQName(reward.id), gear.ConversionOf(gear.GetEquimentQuality(reward.id))};
    return std::nullopt;
}

void Show(std::string_view code, std::string title, std::string description, PanelAction close) {
    FairyUIManager::Instance()->ShowGetRewardWindow(
        {.listGetRewardItems = ItemManager::GetCodeRewardList(code),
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

std::vector<GetRewardItem> ItemManager::GetCodeRewardList(std::string_view code) {
    std::vector<GetRewardItem> rewards;
    for (const std::string& piece : GameUtil::ToListString(code))
        if (auto reward = AnalysisCode(piece))
            rewards.push_back(std::move(*reward));
        else
            DebugUtil::LogError("this reward cannot be read: " + piece);
    return rewards;
}

void ItemManager::Grant(const GetRewardItem& reward) {
    switch (reward.getRewardType) {
    case GetRewardType::Item: return AddItem(*MemberOf<ItemType>(reward.id), reward.getCount);
    case GetRewardType::Weapon:
        if (WeaponManager& weapons = *WeaponManager::Instance(); !weapons.CheckWeaponUnlock(reward.id))
            weapons.UnlockWeapon(reward.id);
        return;
    case GetRewardType::Equipment: EquipmentManager::Instance()->UnlockEquipment(reward.id); return;
    case GetRewardType::Car: return RacingCarMgr::Instance()->SetCarUnlock(reward.id);
    default: return;
    }
}

void ItemManager::AddAllReward(std::string_view code, bool show, std::string title, std::string description,
                               PanelAction close) {
    const Preferences::OneFlush together;
    for (const GetRewardItem& reward : GetCodeRewardList(code))
        Grant(reward);
    if (show)
        Show(code, std::move(title), std::move(description), std::move(close));
}

void ItemManager::AddReward(std::string_view code, bool show, PanelAction close) {
    const std::string_view first = code.substr(0, code.find(','));
    const auto reward = AnalysisCode(first);
    const std::optional<Exchange> exchange = reward ? ExchangeOf(*reward) : std::nullopt;
    if (!exchange)
        return AddAllReward(code, show, "", "", std::move(close));
    const GetRewardItem instead = *AnalysisCode(exchange->code);
    const std::string currency = ZhuanhuaName(instead.id);
    AddAllReward(
        exchange->code + std::string(code.substr(first.size())), show,
        reward->getRewardType == GetRewardType::Equipment ? currency : "",
        Texts::Say("battlepass_switch", {exchange->name, std::to_string(instead.getCount), currency}),
        std::move(close));
}

void ItemManager::ShowRewardWindow(std::string_view code, PanelAction close) {
    Show(code, "", "", std::move(close));
}
