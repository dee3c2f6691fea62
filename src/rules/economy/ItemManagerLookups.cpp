/*
 * Answers questions about items from their configuration rows: pictures, names, wordings, drop
 * odds and the shop's entries by category. The picture getters pass through Of, which reads one
 * string field of the row with the given id; those that get a reward piece go through OfPiece
 * first, which cuts the id out. No item count is changed here, but the drop odds depend on the
 * current mode and mission.
 */
#include "app/GameController.h"
#include "app/ModeRules.h"
#include "app/ui/Texts.h"
#include "core/DebugUtil.h"
#include "core/GameUtil.h"
#include "data/rows/Economy.h"
#include "data/tables/ConfigManager.h"
#include "rules/economy/ItemManager.h"

namespace {

// An id without a row gives an empty string; `value` picks the field, so one lookup serves all the
// picture getters.
std::string Of(std::string_view id, std::string ItemEntity::*value) {
    const ItemEntity* row = ConfigManager::Instance()->GetItemEntityById(id);
    return row ? row->*value : "";
}

// The id is the second word: "Item_Diamond_550" looks up "Diamond". A text without an underscore
// gives an empty string.
std::string OfPiece(std::string_view piece, std::string ItemEntity::*value) {
    const auto words = GameUtil::ToListString(piece, '_');
    return words.size() > 1 ? Of(words[1], value) : "";
}

struct Wording {
    std::string_view amount, question;
};

Wording WordingOf(ItemType type) {
    switch (type) {
    case ItemType::Diamond: return {"signin_diamonds", "popup_diamonbuy_desc"};
    case ItemType::Coin: return {"signin_cash", "popup_cashbuy_desc"};
    case ItemType::Token: return {"signin_token", "popup_tokenbuy_desc"};
    case ItemType::Power: return {"signin_power", ""};
    case ItemType::Ticket: return {"signin_ticket", ""};
    case ItemType::AirdropBox: return {"signin_airdropbox", ""};
    case ItemType::LuxuryBox: return {"signin_luxurybox", ""};
    default: return {};
    }
}

} // namespace

std::string ItemManager::GetItemURL(std::string_view id) { return Of(id, &ItemEntity::icon); }
std::string ItemManager::GetItemAniURL(std::string_view id) { return Of(id, &ItemEntity::aniIcon); }
std::string ItemManager::GetItemBGUrl(std::string_view id) { return Of(id, &ItemEntity::rewardIcon); }
std::string ItemManager::GetItemGetBoxUrl(std::string_view id) { return Of(id, &ItemEntity::spinicon); }
std::string ItemManager::GetItemLuckDraw(std::string_view id) { return Of(id, &ItemEntity::luckyDraw); }
std::string ItemManager::GetItemacAniIconURL(std::string_view id) { return Of(id, &ItemEntity::acAniIcon); }

std::string ItemManager::GetItemDesc(std::string_view id) {
    const ItemEntity* row = ConfigManager::Instance()->GetItemEntityById(id);
    return row ? Texts::Say(row->name) : "";
}

int ItemManager::GetDropOdds(ItemType type) {
    const GameController& game = *GameController::Instance();
    // Outside a run nothing drops, whatever the type.
    if (!ModeRules::Current().isRun)
        return 0;
    // Without a mission there is no buff, and the base odds hold.
    const float more =
        game.missionCtrl ? game.missionCtrl->GetFightBuffTotal(FightAddition::Type::CashDropUp) : 0;
    if (more > 0)
        DebugUtil::LogTrace("钞票掉落概率增加" + std::to_string(static_cast<int>(more)) + "%");
    switch (type) {
    case ItemType::Diamond: return 1;
    case ItemType::Token: return 10;
    // The buff adds whole points to coins alone, its fraction cut off: 25.5 makes 10 + 25 = 35.
    case ItemType::Coin: return 10 + static_cast<int>(more);
    default: return 0;
    }
}

bool ItemManager::IsBox(ItemType type) {
    return type == ItemType::Diamond || type == ItemType::Coin || type == ItemType::Power ||
           type == ItemType::Token;
}

std::string ItemManager::GetItemacAniIconUrlByCode(std::string_view piece) {
    return OfPiece(piece, &ItemEntity::acAniIcon);
}
std::string ItemManager::GetRankIcon(std::string_view piece) {
    return OfPiece(piece, &ItemEntity::rankBgIcon);
}

std::string ItemManager::GetItemTypeString(int cost, std::string_view id, bool normal, bool skipTime) {
    const ItemType type = MemberOf<ItemType>(id).value_or(ItemType::None);
    const auto [amount, question] = WordingOf(type);
    // Ending a wait has a wording for diamonds alone, and it goes before the usual question; with
    // `normal` false both are passed over for the plain amount.
    const bool endsWait = normal && skipTime && type == ItemType::Diamond;
    return Texts::Say(endsWait ? "popup_upgrade_desc02" : normal ? question : amount, {std::to_string(cost)});
}

std::vector<const ShopEntity*> ItemManager::GetShopEntityByShopCategory(ShopCategory category) {
    auto entries = ConfigManager::Instance()->lstShopEntity.Where(
        [&](const ShopEntity& entry) { return entry.category == NameOf(category); });
    // Lowest quality value first; the stable sort leaves entries of equal quality in the order in
    // which Where gave them.
    std::ranges::stable_sort(entries, {}, &ShopEntity::quality);
    return entries;
}
