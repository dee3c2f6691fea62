/*
 * Turns reward texts into rewards and hands them out. RewardList splits a text into pieces and
 * AnalysisCode reads each one; AddAllReward passes a list through Exchange, grants what comes out
 * of it one by one, and may show it in a window. It returns the exchanged list, which can differ
 * from the one it was given, so a caller that reports rewards needs the answer and not its own
 * list.
 */
#include "app/ui/FairyUIManager.h"
#include "app/ui/payloads/Messages.h"
#include "core/DebugUtil.h"
#include "core/GameUtil.h"
#include "data/tables/ConfigManager.h"
#include "engine/base/Numbers.h"
#include "engine/files/Preferences.h"
#include "rules/arsenal/WeaponManager.h"
#include "rules/arsenal/gear/EquipmentManager.h"
#include "rules/economy/Exchange.h"
#include "rules/economy/ItemManager.h"
#include "rules/racing/RacingCarMgr.h"

namespace {

bool Exists(GetRewardType kind, std::string_view id) {
    switch (kind) {
    case GetRewardType::Item: return MemberOf<ItemType>(id).has_value();
    case GetRewardType::Weapon: return WeaponManager::Instance()->CheckWeaponExsist(id);
    case GetRewardType::Equipment: return EquipmentManager::Instance()->CheckEquipExsist(id);
    case GetRewardType::Car: return ConfigManager::Instance()->GetRacingCarEntity(id) != nullptr;
    // Other kinds are accepted with whatever id they carry.
    default: return true;
    }
}

} // namespace

std::optional<GetRewardItem> ItemManager::AnalysisCode(std::string_view piece) {
    const auto words = GameUtil::ToListString(piece, '_');
    const auto kind = MemberOf<GetRewardType>(words.front());
    // Exactly three words are needed: "Weapon_205_1" is read, "Weapon_205" is not. Testing `count`
    // before Exists also keeps words[1] from being read when it is missing.
    const auto count = words.size() == 3 ? ReadNumber<int>(words[2]) : std::nullopt;
    if (!kind || !count || !Exists(*kind, words[1]))
        return std::nullopt;
    return GetRewardItem{*kind, words[1], *count};
}

RewardList::RewardList(std::string_view code) {
    if (code.empty())
        return;
    for (const std::string& piece : GameUtil::ToListString(code))
        if (auto reward = ItemManager::AnalysisCode(piece))
            push_back(std::move(*reward));
        else
            DebugUtil::LogError("this reward cannot be read: " + piece);
}

// Only items use the count; a weapon, a piece of equipment or a car is handed over once by its id.
void ItemManager::Grant(const GetRewardItem& reward) {
    switch (reward.getRewardType) {
    case GetRewardType::Item:
        return AddItem(MemberOf<ItemType>(reward.id).value_or(ItemType::None), reward.getCount);
    case GetRewardType::Weapon: return WeaponManager::Instance()->UnlockWeapon(reward.id);
    case GetRewardType::Equipment: EquipmentManager::Instance()->UnlockEquipment(reward.id); return;
    case GetRewardType::Car: return RacingCarMgr::Instance()->TakeCar(reward.id);
    default: return;
    }
}

RewardList ItemManager::AddAllReward(const RewardList& rewards, bool show, PanelAction close) {
    const Preferences::OneFlush together;
    const Exchange came = Exchange::Of(rewards);
    for (const GetRewardItem& reward : came.rewards)
        Grant(reward);
    // `close` travels with the window, so without `show` it is not called.
    if (show)
        FairyUIManager::Instance()->ShowGetRewardWindow({.listGetRewardItems = came.rewards,
                                                         .closeAction = std::move(close),
                                                         .descString = came.description});
    return came.rewards;
}

// Grants nothing: the list is shown as it stands, without an exchange.
void ItemManager::ShowRewardWindow(RewardList rewards, PanelAction close) {
    FairyUIManager::Instance()->ShowGetRewardWindow(
        {.listGetRewardItems = std::move(rewards), .closeAction = std::move(close)});
}
