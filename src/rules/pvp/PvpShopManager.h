#pragma once

#include "core/TSingleton.h"

#include <functional>

struct PvpShopEntity;

/// The token shop: what has been bought of each row in this season of the matches. The price of a row rises
/// with each purchase, up to the last one of its list.
class PvpShopManager : public TSingleton<PvpShopManager> {
public:
    static int GetBuyCountById(std::string_view id);
    static void SetBuyCountById(std::string_view id); ///< counts one more
    static void RefreshAllBuyCount();                 ///< a new season fills the shelves

    static int GetPrice(const PvpShopEntity& row); ///< of the next purchase, in tokens
    static int GetRest(const PvpShopEntity& row);  ///< how often it can still be bought
    /// A weapon while it is not owned, anything else while some of it is left.
    static bool CanBuy(const PvpShopEntity& row);
    static bool IsWeapon(const PvpShopEntity& row);

    /// Asks whether that is worth its tokens, and then buys it. With too few tokens nothing happens.
    void BuyPvpShopEntity(const PvpShopEntity& row, const std::function<void()>& onSuccess);

private:
    static bool Buy(const PvpShopEntity& row, int price);
};
