#pragma once

#include "core/TSingleton.h"
#include "core/Types.h"
#include "data/records/EconomyRecords.h"
#include "data/saves/ISaveAble.h"

struct ShopEntity;

/// What the shop has sold, and the deals of the day. Every change is saved at once. Paying is
/// `QVSDKManager::BuyShopEntity`.
class ShopManager : public TSingleton<ShopManager>, public ISaveAble<ShopData> {
public:
    using Rows = std::vector<const ShopEntity*>;
    static constexpr std::string_view FreeDiamondsId = "15"; ///< the row whose first take of a day is free

    // Everybody has these.
    static constexpr bool IsVip = true, pobingisUnlock = true, rpgIsUnlock = true;

    /// Two deals for a film, one of tokens, a weapon and an item. The last two are drawn at the day's first
    /// call, for the chapter that the player has then. A kind that has no row is left out, and so is every
    /// weapon, here and in packs, until the player may choose one.
    Rows DailyDeals();
    /// In diamonds, of a weapon that is one of them.
    std::optional<int> DealPriceOf(std::string_view weapon);
    /// Of another tab. Diamonds buy more coins in later chapters.
    static Rows Tab(ShopCategory category);
    /// Its limit is reached, or it is the deal or pack of a weapon that the player owns.
    bool IsSoldOut(const ShopEntity& row) const;
    bool IsFreeToday(const ShopEntity& row) const;       ///< needs no film this once
    static std::string NameGoods(const ShopEntity& row); ///< all that is in it: "Wagtail · 4000 coins"
    void RecordPurchase(const ShopEntity& row);          ///< against its limit, if it has one

    bool GetDayBuyShopId(std::string_view id) const;
    bool GetOnceBuyShopId(std::string_view id) const;
    void SaveDayBuyShopId(const std::string& id);
    void SaveOnceBuyShopId(const std::string& id);
    void SaveDayDisItemAndWeaponID(std::vector<std::string> weaponAndItem);

    int FreeAdsDiamond() const { return data_.FreeAdsDiamond; } ///< free takes of today
    void SaveDiamondCount();
    int JoinGP() const { return data_.JoinGP; } ///< visits to the page where the game is rated
    void SaveGPTime();

    static Rows& MyListAddAll(Rows& rows, const Rows& more);

    ShopData Save() const override { return data_; }
    void Load(const ShopData* stored) override;
    void OnCreated() override;

private:
    void GotServerTimeCallback(); ///< begins a new day, if one has come
    void BeginDay();
    const ShopEntity* DealOfTheDay(std::size_t slot, DayDiscountType type);
    void Remember(std::vector<std::string>& bought, const std::string& id);
    void Store();

    ShopData data_;
};
