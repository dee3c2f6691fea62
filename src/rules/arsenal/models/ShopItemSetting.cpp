#include "rules/arsenal/models/ShopItemSetting.h"

FIELDS(SettingInfo, pos, rot, scale)
FIELDS(ShopItemSetting, id, ammoPoint, bodyPoint, clipPoint, muzzlePoint, scopePoint, originInfo, ammoInfo,
       bodyInfo, clipInfo, muzzleInfo, scopeInfo, mufflerInfo, body)
