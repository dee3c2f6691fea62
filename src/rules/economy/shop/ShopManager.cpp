/*
 * Decides which shop rows are on offer and keeps what the player has bought. The drawn deals, the
 * purchases and the count of free takes live in `data_`; BeginDay clears the daily part of it,
 * called from Load for a new player and from the server-time callback when the stored date is not
 * today. The lists come from the tables, pass through OnSale, which hides weapons while their door
 * is closed, and point at table rows instead of copying them. RecordPurchase fills the lists of
 * ids that IsSoldOut later reads.
 */
#include "rules/economy/shop/ShopManager.h"

#include "core/HouseNews.h"
#include "data/rows/Economy.h"
#include "data/saves/SaveManager.h"
#include "data/tables/ConfigManager.h"
#include "rules/arsenal/WeaponManager.h"
#include "rules/economy/ItemManager.h"
#include "rules/progress/Campaign.h"
#include "rules/progress/MissionsManager.h"

namespace {

ShopManager::Rows DealsOf(DayDiscountType type) {
    ShopManager::Rows rows = ItemManager::GetShopEntityByShopCategory(ShopCategory::DayDiscount);
    std::erase_if(rows, [&](auto* row) { return MemberOf<DayDiscountType>(row->dayDiscountType) != type; });
    return rows;
}

// An index past the end gives null, so a caller can ask for a second film without counting first;
// OnSale drops the nulls.
const ShopEntity* RowAt(const ShopManager::Rows& rows, std::size_t index) {
    return index < rows.size() ? rows[index] : nullptr;
}

/// Of the deal or the pack of one; empty for all others.
std::string WeaponOf(const ShopEntity& row) {
    if (MemberOf<ShopCategory>(row.category) != ShopCategory::Gift &&
        MemberOf<DayDiscountType>(row.dayDiscountType) != DayDiscountType::Weapon)
        return "";
    const RewardList goods(row.code);
    // Only the first piece counts: a pack that lists coins first and a weapon second has no weapon
    // here, and stays visible while weapons are closed.
    return !goods.empty() && goods[0].getRewardType == GetRewardType::Weapon ? goods[0].id : "";
}

ShopManager::Rows OnSale(ShopManager::Rows rows) {
    // The door is read once for the whole list. The null test has to stay in front, since WeaponOf
    // takes a reference to the row.
    std::erase_if(rows, [areWeapons = Campaign::IsOpen(Campaign::Door::Weapons)](auto* row) {
        return !row || (!areWeapons && !WeaponOf(*row).empty());
    });
    return rows;
}

} // namespace

std::string ShopManager::NameGoods(const ShopEntity& row) {
    std::string names;
    for (const GetRewardItem& piece : RewardList(row.code))
        names += (names.empty() ? "" : " · ") +
                 (piece.getRewardType == GetRewardType::Weapon
                      ? WeaponManager::GetWeaponName(piece.id)
                      : ItemManager::GetItemTypeString(piece.getCount, piece.id, false));
    return names;
}

void ShopManager::OnCreated() {
    Listen(EngineNotifications::GotServerTime, &ShopManager::GotServerTimeCallback);
}

void ShopManager::Load(const ShopData* stored) {
    data_ = stored ? *stored : ShopData();
    // These two flags come from the constants, whatever the stored record holds.
    data_.PobingIsUnlock = pobingisUnlock;
    data_.RpgIsUnlock = rpgIsUnlock;
    // A stored record keeps its day if that is still today; a new player has none, so his first
    // day begins here and is saved.
    if (stored)
        GotServerTimeCallback();
    else
        BeginDay();
}

void ShopManager::GotServerTimeCallback() {
    if (!data_.firstLoginTimeForDay.IsToday())
        BeginDay();
}

// Purchases of the once-only kind and JoinGP survive the change of day. Clearing the drawn deals
// makes the next DailyDeals draw again, and setting the date keeps a second server time on the
// same day from clearing anything.
void ShopManager::BeginDay() {
    data_.dayBuyShopId.clear();
    data_.dayDisItemAndWeapon.clear();
    data_.firstLoginTimeForDay = Daily::Today();
    data_.FreeAdsDiamond = 0;
    Store();
}

ShopManager::Rows ShopManager::DailyDeals() {
    const Rows films = DealsOf(DayDiscountType::Ads);
    const ShopEntity* item = DealOfTheDay(1, DayDiscountType::Item);
    const ShopEntity* weapon = DealOfTheDay(0, DayDiscountType::Weapon);
    // Weapon first, item second: DealOfTheDay reads slot 0 for the weapon and slot 1 for the item.
    // A kind without a row leaves an empty id, so that the other one keeps its slot.
    const std::vector<std::string> picks{weapon ? weapon->id : "", item ? item->id : ""};
    // When both stored rows are still found, the picks equal the record and nothing is written.
    if (picks != data_.dayDisItemAndWeapon)
        SaveDayDisItemAndWeaponID(picks);

    // A weapon is drawn and stored even while weapons are closed. OnSale merely hides it, so the
    // same one appears if the door opens later that day.
    return OnSale(
        {RowAt(films, 1), RowAt(films, 0), RowAt(DealsOf(DayDiscountType::Token), 0), weapon, item});
}

std::optional<int> ShopManager::DealPriceOf(std::string_view weapon) {
    // This goes through DailyDeals, so asking for a price can itself draw and save the deals of
    // the day. While weapons are closed there is no price.
    const Rows deals = DailyDeals();
    const auto deal = std::ranges::find(deals, weapon, [](auto* row) { return WeaponOf(*row); });
    return deal == deals.end() ? std::nullopt : std::optional(static_cast<int>((*deal)->price));
}

ShopManager::Rows ShopManager::Tab(ShopCategory category) {
    const int chapter = MissionsManager::Instance()->GetPassMaxChapter();
    Rows rows = ItemManager::GetShopEntityByShopCategory(category);
    std::erase_if(rows, [&](auto* row) {
        // Chapter 0 marks a row for everybody. Otherwise the match is exact: a row for chapter 3
        // shows at chapter 3 and is gone at chapter 4.
        return row->correspondingChapters != 0 && row->correspondingChapters != chapter;
    });
    return OnSale(std::move(rows));
}

/// The stored one; drawn when there is none, or when the table has lost it.
const ShopEntity* ShopManager::DealOfTheDay(std::size_t slot, DayDiscountType type) {
    // After BeginDay the list is empty, so the slot test fails and a new deal is drawn.
    if (slot < data_.dayDisItemAndWeapon.size())
        if (const auto* row = ConfigManager::Instance()->GetShopEntityById(data_.dayDisItemAndWeapon[slot]))
            return row;
    const int chapter = MissionsManager::Instance()->GetPassMaxChapter();
    Rows rows = DealsOf(type);
    // Unlike in Tab, rows of chapter 0 are not exempt here. If none is left, RowAt turns the drawn
    // index into null.
    std::erase_if(rows, [&](auto* row) { return row->correspondingChapters != chapter; });
    return RowAt(rows, static_cast<std::size_t>(GetWorld().random.Range(0, static_cast<int>(rows.size()))));
}

bool ShopManager::IsSoldOut(const ShopEntity& row) const {
    return GetDayBuyShopId(row.id) || GetOnceBuyShopId(row.id) ||
           WeaponManager::Instance()->CheckWeaponUnlock(WeaponOf(row));
}

bool ShopManager::IsFreeToday(const ShopEntity& row) const {
    // Holds until SaveDiamondCount counts the first take; BeginDay sets the count back to 0.
    return row.id == FreeDiamondsId && data_.FreeAdsDiamond == 0;
}

void ShopManager::RecordPurchase(const ShopEntity& row) {
    // A row with any other count type is not recorded, so its purchases never make it sold out.
    const auto limit = MemberOf<ShopCountType>(row.countType);
    if (limit == ShopCountType::Day)
        SaveDayBuyShopId(row.id);
    else if (limit == ShopCountType::Once)
        SaveOnceBuyShopId(row.id);
}

bool ShopManager::GetDayBuyShopId(std::string_view id) const {
    return std::ranges::count(data_.dayBuyShopId, id) > 0;
}

bool ShopManager::GetOnceBuyShopId(std::string_view id) const {
    return std::ranges::count(data_.onceBuyShopId, id) > 0;
}

void ShopManager::SaveDayBuyShopId(const std::string& id) { Remember(data_.dayBuyShopId, id); }

void ShopManager::SaveOnceBuyShopId(const std::string& id) { Remember(data_.onceBuyShopId, id); }

void ShopManager::Remember(std::vector<std::string>& bought, const std::string& id) {
    // An id stands in its list once; buying it again neither adds it nor saves.
    if (std::ranges::count(bought, id) > 0)
        return;
    bought.push_back(id);
    Store();
}

void ShopManager::SaveDayDisItemAndWeaponID(std::vector<std::string> weaponAndItem) {
    data_.dayDisItemAndWeapon = std::move(weaponAndItem);
    Store();
}

void ShopManager::SaveDiamondCount() {
    ++data_.FreeAdsDiamond;
    Store();
}

void ShopManager::SaveGPTime() {
    ++data_.JoinGP;
    Store();
}

ShopManager::Rows& ShopManager::MyListAddAll(Rows& rows, const Rows& more) {
    // `more` must be a different list from `rows`, because a vector cannot insert a range of
    // itself.
    rows.insert(rows.end(), more.begin(), more.end());
    return rows;
}

void ShopManager::Store() { SaveManager::Instance()->Save(*this); }
