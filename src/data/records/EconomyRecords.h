#pragma once

#include "data/records/RecordFields.h"

struct RecomGiftData {
    std::string shopid;
    bool owned = false;
    bool show = false;

    const FieldList& Fields() const;
};

struct ShopData {
    bool isVip = false; ///< always written as false
    bool isMonthlyCard = false;
    bool PobingIsUnlock = false; ///< the offer that exists once is taken
    bool RpgIsUnlock = false;
    bool RpgShowTime = false; ///< not used yet
    Date GetMonthlyCardRewardTime;
    int GetMonthlyCardRewardCount = 0;
    std::vector<std::string> dayBuyShopId, onceBuyShopId; ///< entries bought today, and once for all
    Daily firstLoginTimeForDay;
    std::vector<std::string> dayDisItemAndWeapon; ///< offers of today that are taken
    int FreeAdsDiamond = 0;
    int JoinGP = 0; ///< visits to the page where the game is rated
    bool haveWeeklyCard = false;
    Date weeklyCardEndTime;
    Date weeklyGetTime;
    std::string RecommendGiftId;
    Date RecommendGiftEndTime;
    std::vector<RecomGiftData> GiftDatalist;

    const FieldList& Fields() const;
};

/// The jackpot. `threeget` and the like: the gift for so many draws is taken today.
struct LotteryDatas {
    int NineGetTime = 0;
    bool threeget = false, sixget = false, nineget = false;
    int GetTimes = 0; ///< draws today
    Daily startTime;  ///< of the last draw
    Daily NineTime;
    bool firstGet = false; ///< today's free draw is used

    const FieldList& Fields() const;
};

struct playerSpinSaveData {
    int Spinid = 0;
    bool owned = false;

    const FieldList& Fields() const;
};

struct PlayerSpins {
    std::vector<playerSpinSaveData> spinsavedatalist; ///< fields of the special wheel that are taken
    int SpecialTime = 0;                              ///< its list of prizes

    const FieldList& Fields() const;
};

struct SugarShopData {
    std::string id;
    int Gettime = 0; ///< times bought
    bool Get = false;

    const FieldList& Fields() const;
};

struct SugarShopDatas {
    std::vector<SugarShopData> sugarDataslist;

    const FieldList& Fields() const;
};
