/*
 * Lists the card structs' fields through FIELDS, and raises a buff refresh after storing a use
 * count, so that listeners read the new one.
 */
#include "app/Cards.h"

#include "core/FightNews.h"
#include "engine/base/Fields.h"

FIELDS(WeaponTrial, quality, url, id, level)
FIELDS(FightAddition, quality, url, type, value, odds, disposable, relatesSet, cardType, cardDesc, showOn)
FIELDS(FightAddition::RelateSet, id, oddsAdd)
FIELDS(SettlementAddition, quality, url, type, value, odds)

void CardEntity::SetUsedTimes(int times) {
    usedTimes_ = times;
    EngineNotifications::RaiseBuffRefresh();
}
