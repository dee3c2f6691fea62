/*
 * Works out what a list of promised rewards really brings, without granting anything. Of walks the
 * list once: counted items are cut to the room left, and weapons or gear already owned, or
 * promised twice, turn into currency. It gathers the sentences that explain the changes as it
 * goes. The two smaller queries ask only about ownership at this moment and know nothing of
 * repeats within a list.
 */
#include "rules/economy/Exchange.h"

#include "app/ui/Texts.h"
#include "rules/arsenal/WeaponManager.h"
#include "rules/arsenal/gear/EquipmentManager.h"
#include "rules/arsenal/gear/GearLooks.h"
#include "rules/economy/Room.h"

#include <map>
#include <set>

namespace {

bool IsOwned(const GetRewardItem& thing) {
    const EquipmentManager& gear = *EquipmentManager::Instance();
    switch (thing.getRewardType) {
    case GetRewardType::Weapon: return WeaponManager::Instance()->CheckWeaponUnlock(thing.id);
    case GetRewardType::Equipment:
        // Gear counts only if it both exists and is unlocked.
        return gear.CheckEquipExsist(thing.id) && gear.CheckEquipmentIsUnlock(thing.id);
    default: return false;
    }
}

bool CanBeOwned(const GetRewardItem& thing) {
    return thing.getRewardType == GetRewardType::Weapon || thing.getRewardType == GetRewardType::Equipment;
}

// Only for what passes CanBeOwned: whatever is not a weapon is looked up as gear and valued by its
// quality.
GetRewardItem WorthOf(const GetRewardItem& thing) {
    const EquipmentManager& gear = *EquipmentManager::Instance();
    return thing.getRewardType == GetRewardType::Weapon
               ? WeaponManager::Instance()->ReturnWeaponPrice(thing.id)
               : gear.GetDuihuanUrl(gear.GetEquimentQuality(thing.id));
}

std::string NameOfCurrency(std::string_view currency) {
    return currency == "Coin"      ? Texts::Say("pvp_shop_title02")
           : currency == "Diamond" ? Texts::Say("pvp_shop_title03")
           : currency == "Token"   ? Texts::Say("medals_name")
                                   : "";
}

/// Not for what it takes: a count below zero stays.
GetRewardItem Fitting(GetRewardItem thing, std::map<ItemType, int>& rooms) {
    const auto type =
        thing.getRewardType == GetRewardType::Item ? MemberOf<ItemType>(thing.id) : std::nullopt;
    if (!type)
        return thing;
    // The room is kept from the first reward of a type and shared by the rest of the list. With
    // room for 10, two rewards of 8 become 8 and 2.
    int& room = rooms.try_emplace(*type, RoomFor(*type)).first->second;
    thing.getCount = std::min(thing.getCount, room);
    // A negative count takes up no room and doesn't add any either.
    room -= std::max(0, thing.getCount);
    return thing;
}

/// All that the player has already and that comes as one currency: a sentence for each would not find room.
struct Exchanged {
    std::string names;
    GetRewardItem worth;

    void Add(const GetRewardItem& thing, int count) {
        names += (names.empty() ? "" : ", ") + (thing.getRewardType == GetRewardType::Weapon
                                                    ? WeaponManager::GetWeaponName(thing.id)
                                                    : GearLooks::GetEQName(thing.id));
        worth.getCount += count;
    }
    std::string Describe() const {
        return Texts::Say("battlepass_switch",
                          {names, std::to_string(worth.getCount), NameOfCurrency(worth.id)});
    }
};

} // namespace

std::optional<GetRewardItem> Exchange::InPlaceOf(const GetRewardItem& thing) {
    return IsOwned(thing) ? std::optional(WorthOf(thing)) : std::nullopt;
}

bool Exchange::IsOwnedWhole(const RewardList& goods) {
    // Goods that can't be owned, such as coins, make this false. The check for empty is needed
    // because all_of is true for an empty list.
    return !goods.empty() && std::ranges::all_of(goods, IsOwned);
}

Exchange Exchange::Of(const RewardList& promised) {
    Exchange all;
    std::set<std::pair<GetRewardType, std::string>> coming;
    std::map<ItemType, int> rooms;
    std::set<std::string> tooMuch;
    std::vector<Exchanged> exchanged;
    const auto say = [&](const std::string& words) {
        all.description += (all.description.empty() ? "" : "\n") + words;
    };
    for (const GetRewardItem& thing : promised) {
        // The thing comes as itself if it can't be owned, or if it is neither owned nor seen
        // before in this list. The set fills only for missing weapons and gear, so the second copy
        // of a new weapon is exchanged for its worth.
        if (!CanBeOwned(thing) || (!IsOwned(thing) && coming.emplace(thing.getRewardType, thing.id).second)) {
            all.rewards.push_back(Fitting(thing, rooms));
            // A shrunken count proves that the id names an ItemType, since Fitting cuts nothing
            // else; so the type can be read unchecked. The set keeps it to one sentence for each
            // item.
            if (all.rewards.back().getCount < thing.getCount && tooMuch.insert(thing.id).second)
                say(SayMost(*MemberOf<ItemType>(thing.id)));
            continue;
        }
        const GetRewardItem& worth = all.rewards.emplace_back(WorthOf(thing));
        auto same =
            std::ranges::find(exchanged, worth.id, [](const Exchanged& each) { return each.worth.id; });
        // Starts at zero because Add below counts this worth too. Two owned weapons worth 100 and
        // 200 coins share one entry of 300, with both names.
        if (same == exchanged.end())
            same = exchanged.insert(same, Exchanged{{}, GetRewardItem{worth.getRewardType, worth.id, 0}});
        same->Add(thing, worth.getCount);
    }
    // Comes after the loop, when the names and sums are complete, so these sentences follow those
    // about items that don't fit.
    for (const Exchanged& each : exchanged)
        say(each.Describe());
    return all;
}
