/*
 * Lists the fields that the shop, jackpot, wheel and sugar shop records show to a visitor.
 * RecordJson looks fields up by these names, so after a renaming the value in an older save is
 * passed over and the member keeps its default.
 */
#include "data/records/EconomyRecords.h"

FIELDS(RecomGiftData, shopid, owned, show)
FIELDS(ShopData, isVip, isMonthlyCard, PobingIsUnlock, RpgIsUnlock, RpgShowTime, GetMonthlyCardRewardTime,
       GetMonthlyCardRewardCount, dayBuyShopId, onceBuyShopId, firstLoginTimeForDay, dayDisItemAndWeapon,
       FreeAdsDiamond, JoinGP, haveWeeklyCard, weeklyCardEndTime, weeklyGetTime, RecommendGiftId,
       RecommendGiftEndTime, GiftDatalist)
FIELDS(LotteryDatas, NineGetTime, threeget, sixget, nineget, GetTimes, startTime, NineTime, firstGet)
FIELDS(playerSpinSaveData, Spinid, owned)
FIELDS(PlayerSpins, spinsavedatalist, SpecialTime)
FIELDS(SugarShopData, id, Gettime, Get)
FIELDS(SugarShopDatas, sugarDataslist)
