#pragma once

#include "core/Types.h"
#include "data/rows/Cells.h"

/// Something that is counted. The id is the name of its ItemType.
struct ItemEntity {
    std::string id;
    TextId name;
    std::string icon;
    int initCount = 0; ///< of a new player
    int maxCount = 0;
    std::string rewardIcon; ///< behind it in the reward window
    std::string aniIcon, acAniIcon;
    std::string spinicon;
    std::string luckyDraw;
    std::string rankBgIcon;

    const FieldList& Fields() const;
};

struct ShopEntity {
    std::string id;
    std::string tip; ///< a note for authors
    int payId = 0;
    float price = 0;
    int quality = 0; ///< order among the entries of its tab
    NameOrNone<ShopCategory> category;
    NameOrNone<DayDiscountType> dayDiscountType;
    int correspondingChapters = 0; ///< of a daily offer
    std::string dayDiscountValue;  ///< on its badge: "30%"
    NameOrNone<ShopPriceType> priceType;
    NameOrNone<ShopCountType> countType; ///< none: can be bought again and again
    RewardCode code;
    std::string precode, newGiftWindow; ///< notes for authors
    TextIdOrNone name;
    TextIdOrNone desc;
    std::string descForWin; ///< a note for authors
    std::string icon;
    std::string bgUrl; ///< the ground of its card
    std::string bigBgType;
    bool limit = false;     ///< a note for authors
    std::string buttonIcon; ///< what it is paid with
    std::string recomGift;  ///< a note for authors

    const FieldList& Fields() const;
};

/// The candy shop of the festival.
struct SugarShopEntity {
    std::string id;
    RewardCode rewardCode;
    bool RewardType = false; ///< the buyer chooses a piece of a suit, in place of the reward
    std::string rewardUrl;
    int getTime = 0;       ///< how often it can be bought, -1: without limit
    Numbers<'|'> getPrice; ///< with `PriceAdd` one price for each purchase
    bool PriceAdd = false;
    TextId title;

    const FieldList& Fields() const;
};

/// What a mail can grant.
struct CDKEntity {
    std::string id;
    NameOrNone<GetRewardType> Name;
    std::string itemId;

    const FieldList& Fields() const;
};
