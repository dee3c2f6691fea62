/*
 * Works out how much of an item may be held and how much still fits.
 */
#include "rules/economy/Room.h"

#include "app/ui/Texts.h"
#include "data/rows/Economy.h"
#include "data/tables/ConfigManager.h"
#include "rules/economy/ItemManager.h"

int MostOf(ItemType type) {
    const ItemEntity* row = ConfigManager::Instance()->GetItemEntityById(NameOf(type));
    // An item without a row has no room at all.
    return !row                      ? 0
           : type == ItemType::Power ? std::min(row->maxCount, ItemManager::MostPower)
                                     : row->maxCount;
}

int RoomFor(ItemType type) {
    // A negative holding counts as none, and an overfull one leaves no room: 60 of 50 gives 0.
    return std::max(0, MostOf(type) - std::max(0, ItemManager::Instance()->GetItem(type)));
}

std::string SayMost(ItemType type) {
    return Texts::Say("item_most", {ItemManager::GetItemDesc(NameOf(type)), std::to_string(MostOf(type))});
}
