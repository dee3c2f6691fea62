/*
 * Names the members of item, shop, candy shop and mail rows for their field lists. Code that goes
 * through a row by its list does not meet a member left out here.
 */
#include "data/rows/Economy.h"

FIELDS(ItemEntity, id, name, icon, initCount, maxCount, rewardIcon, aniIcon, acAniIcon, spinicon, luckyDraw,
       rankBgIcon)
FIELDS(ShopEntity, id, tip, payId, price, quality, category, dayDiscountType, correspondingChapters,
       dayDiscountValue, priceType, countType, code, precode, newGiftWindow, name, desc, descForWin, icon,
       bgUrl, bigBgType, limit, buttonIcon, recomGift)
FIELDS(SugarShopEntity, id, rewardCode, RewardType, rewardUrl, getTime, getPrice, PriceAdd, title)
FIELDS(CDKEntity, id, Name, itemId)
