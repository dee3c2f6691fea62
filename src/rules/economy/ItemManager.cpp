/*
 * Keeps the player's counts and is the gate for spending them. AddItem does both winning and
 * losing: it limits the new count, hands it to SetItem, which stores, saves and announces it, and
 * then reports the change to analytics and tasks. Cost and CostTwo first check the purse, then the
 * consent for diamonds, and only then take the price and run the success action, all under one
 * flush. A refusal at either check runs the fail action and takes nothing.
 */
#include "rules/economy/ItemManager.h"

#include "app/GameController.h"
#include "app/ui/FairyUIManager.h"
#include "app/ui/payloads/Messages.h"
#include "core/HouseNews.h"
#include "data/rows/Economy.h"
#include "data/saves/SaveManager.h"
#include "data/tables/ConfigManager.h"
#include "engine/files/Preferences.h"
#include "host/GameEvents.h"
#include "rules/economy/Room.h"
#include "rules/liveops/tasks/TaskMgr.h"
#include "rules/services/QVSDKManager.h"

namespace {

int CurrentPage() {
    // Page 0 is reported while there is no UI manager.
    return FairyUIManager::HasInstance() ? static_cast<int>(FairyUIManager::Instance()->curPage) : 0;
}

/// With the amount that was asked for, whatever the limits have made of it.
void Report(ItemType type, int amount, int total) {
    if (amount > 0) {
        if (GameController::SendsAnalytics())
            GameEvents::sendEarnVirtualCurrency(NameOf(type), amount);
        QVSDKManager::Instance()->GainLog(type, amount, CurrentPage(), total);
    } else if (type == ItemType::Power || type == ItemType::Coin) {
        // Tasks count spending as a positive number: an amount of -30 registers 30. The limit
        // keeps the negation from overflowing at the smallest int.
        TaskMgr::Instance()->RegisterTask(type == ItemType::Power ? TaskType::SpendPower
                                                                  : TaskType::SpendCash,
                                          -std::max(amount, -std::numeric_limits<int>::max()));
    }
}

const char* LackOf(ItemType type) {
    switch (type) {
    case ItemType::Diamond: return "popup_diamond_title";
    case ItemType::Coin: return "popup_cash_title";
    case ItemType::Token: return "equip_codetxt";
    case ItemType::Candy: return "codetext_lackcandy";
    default: return nullptr;
    }
}

} // namespace

// Stored counts replace the present ones only if there are any. Of entries with the same id the
// first wins. Rows of the table without an entry then start with their initCount, so an item added
// to the table reaches old saves too.
void ItemManager::Load(const ItemDatas* stored) {
    if (stored && !stored->lstItemData.empty()) {
        data_.lstItemData.clear();
        for (const ItemData& item : stored->lstItemData)
            if (std::ranges::find(data_.lstItemData, item.id, &ItemData::id) == data_.lstItemData.end())
                data_.lstItemData.push_back(item);
    }
    for (const ItemEntity& row : ConfigManager::Instance()->lstItemEntity)
        if (std::ranges::find(data_.lstItemData, row.id, &ItemData::id) == data_.lstItemData.end())
            data_.lstItemData.push_back({row.id, row.initCount, ""});
    SaveManager::Instance()->Save(*this);
}

const ItemData* ItemManager::Find(ItemType type) const {
    const auto item = std::ranges::find(data_.lstItemData, NameOf(type), &ItemData::id);
    return item == data_.lstItemData.end() ? nullptr : &*item;
}

int ItemManager::GetItem(ItemType type) const {
    const ItemData* item = Find(type);
    return item ? item->count : -1;
}

// Checks no limits; those are up to AddItem. The new count is stored and saved before the event is
// raised, so listeners that read it back get the new one.
void ItemManager::SetItem(ItemType type, int amount) {
    const auto item = std::ranges::find(data_.lstItemData, NameOf(type), &ItemData::id);
    if (item == data_.lstItemData.end())
        return;
    item->count = amount;
    SaveManager::Instance()->Save(*this);
    EngineNotifications::RaiseItemyChanged(type, amount);
}

void ItemManager::AddItem(ItemType type, int amount, bool rewardWd) {
    const ItemEntity* row = ConfigManager::Instance()->GetItemEntityById(NameOf(type));
    if (!row)
        return;
    const int before = GetItem(type);
    // Added in 64 bits, so a huge amount can't overflow before it is limited. With a most of 50,
    // 48 plus 5 gives 50.
    SetItem(type, static_cast<int>(std::clamp<std::int64_t>(std::int64_t{before} + amount, 0, MostOf(type))));
    // The window shows what really came, 2 in that example, while the report below gets the 5
    // asked for.
    if (rewardWd)
        FairyUIManager::Instance()->ShowGetRewardWindow(
            {.listGetRewardItems = {{GetRewardType::Item, row->id, GetItem(type) - before}}});
    Report(type, amount, GetItem(type));
}

// Not a mere question, as it may open a toast. An item that is not counted has -1 and so lacks
// even a price of 0.
bool ItemManager::Lacks(ItemType type, int num) const {
    if (GetItem(type) >= num)
        return false;
    if (const char* words = LackOf(type))
        FairyUIManager::Instance()->ShowTipWindow(words);
    return true;
}

bool ItemManager::Cost(ItemType type, int num, const PanelAction& success, const PanelAction& fail,
                       CostType costType, const Goods& goods) {
    const int diamonds = type == ItemType::Diamond ? num : 0;
    // Checked before the consent, so nobody is asked to confirm what he can't pay.
    const bool isShort = Lacks(type, num);
    // Lets the consent remember the price he was just told; for a price without diamonds it does
    // nothing.
    if (isShort)
        consent_.Refuse(goods, diamonds);
    if (isShort || !consent_.IsGiven(goods, diamonds)) {
        if (fail)
            fail();
        return false;
    }
    // Stands before the first change so that the taken price and what success grants are written
    // together.
    const Preferences::OneFlush together;
    AddItem(type, -num);
    if (success)
        success();
    // Logged after success, so the count includes whatever that changed. Free purchases are not
    // logged.
    if (num > 0)
        QVSDKManager::Instance()->UseLog(type, num, costType, CurrentPage(), GetItem(type));
    return true;
}

bool ItemManager::CostTwo(ItemType type1, ItemType type2, int num1, int num2, CostType costType,
                          const PanelAction& success, const PanelAction& fail, const Goods& goods) {
    // The consent looks at diamonds alone: 500 coins and 20 diamonds are judged as 20.
    const int diamonds = type1 == ItemType::Diamond ? num1 : type2 == ItemType::Diamond ? num2 : 0;
    // Stops at the first lack, so one toast appears at most, and asks for consent only when both
    // prices can be paid.
    if (Lacks(type1, num1) || Lacks(type2, num2) || !consent_.IsGiven(goods, diamonds)) {
        if (fail)
            fail();
        return false;
    }
    const Preferences::OneFlush together;
    AddItem(type1, -num1);
    AddItem(type2, -num2);
    if (success)
        success();
    // Both lines are logged only if both prices are above zero, and only after both were taken.
    if (num1 > 0 && num2 > 0)
        for (const auto& [type, num] : {std::pair(type1, num1), std::pair(type2, num2)})
            QVSDKManager::Instance()->UseLog(type, num, costType, CurrentPage(), GetItem(type));
    return true;
}

void ItemManager::ChrisCandyChange() {
    // With fewer than 5 candies the price is still 5, so Cost refuses and shows the toast. With 13
    // all 13 go, and the whole-number division gives 2 coins.
    const int candy = std::max(GetItem(ItemType::Candy), 5);
    Cost(ItemType::Candy, candy, [&] { AddAllReward({GetRewardItem::Of(ItemType::Coin, candy / 5)}, true); });
}
