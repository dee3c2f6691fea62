/*
 * Lists the fields of the rows for weapons, their parts and upgrades, and gear. Members with a
 * Cell type, such as price or the upgrade steps, reach a visitor as one plain text: "150/20" is
 * not split here, and whoever uses the row must take the numbers apart.
 */
#include "data/rows/Arsenal.h"

FIELDS(WeaponEntity, id, name, icon, vip, level, sort, numberUrl, excludeProperty, weaponType, price, damage,
       range, stability, zoomLevels, clipSize, reloadTime, use, scopeid, scopeIcon, getrewardIcon, rewardIcon,
       displayScale, shootClip, bundleName, festival)
FIELDS(WeaponPartsEntity, id, muzzlePrefab, muzzlePosition, mufflerPrefab, mufflerPosition, scopeUIPosition,
       scopeGamePosition)
FIELDS(WeaponUpgradeEntity, id, gunID, category, damage, range, stability, zoomLevels, clipSize, reloadTime,
       coinCost, diamondCost, tokenCost, waitTime, accCost)
FIELDS(EquipmentEntity, id, tip, quality, capacity, everCapacity, url, equipName, equipTitle, cost_token,
       cost_Diamond, mainPermit, up_hp_percent, up_hp, up_attack, up_defense_percent, up_defense,
       up_CriDamage, Path, Series, Extra, RewardCode, bundle, Festival)
