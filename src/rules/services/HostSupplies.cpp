/*
 * Gathers from the loaded tables what the host needs to make up rivals and to reward places on its
 * boards. SupplyHost is the only entry: it builds the lists of weapons, cars, gear and countries
 * once, as copies. Rewards and texts go over as functions instead, which read the tables each time
 * the host asks.
 */
#include "rules/services/HostSupplies.h"

#include "app/Reward.h"
#include "app/ui/Texts.h"
#include "core/GameUtil.h"
#include "data/rows/Arsenal.h"
#include "data/rows/Economy.h"
#include "data/rows/Pvp.h"
#include "data/rows/Racing.h"
#include "data/rows/Texts.h"
#include "data/tables/ConfigManager.h"
#include "host/HostService.h"
#include "rules/arsenal/WeaponData.h"
#include "rules/arsenal/gear/EquipmentManager.h"
#include "rules/economy/ItemManager.h"

namespace {

/// Rifles that anybody can buy, by the chapter that brings them.
std::vector<desk::Supplies::Gear> RivalsWeapons() {
    // Where yields pointers into the table, so sorting them leaves the table's own order alone.
    auto rifles = ConfigManager::Instance()->lstWeaponEntity.Where([](const WeaponEntity& weapon) {
        return weapon.use && weapon.weaponType == NameOf(WeaponClassify::Sniper);
    });
    // Stable, so rifles of the same level stay in the order of the table.
    std::ranges::stable_sort(rifles, {}, &WeaponEntity::level);
    std::vector<desk::Supplies::Gear> weapons;
    for (const WeaponEntity* rifle : rifles) {
        // The damage is cut to a whole number before it is added to the bare power that comes
        // without a weapon.
        const auto powerAt = [rifle](int level) {
            return EquipmentManager::BarePower +
                   static_cast<int>(WeaponData(*rifle, level).weaponProperty.damage);
        };
        // The two figures are the power at level 0 and at the highest level, the range a rival's
        // rifle can have.
        weapons.push_back({rifle->id, powerAt(0), powerAt(ComponentData::MAX_LEVEL)});
    }
    return weapons;
}

/// The hundreds of an id tell where the piece is worn; everybody wears the first four.
std::vector<std::vector<desk::Supplies::Gear>> RivalsGear() {
    // The index is the id divided by 100: 203 goes to gear[2], while 412 gives 4 and is left out.
    // The last figure of an entry is the power at full level: capacity 100 with 10 for each of 20
    // levels makes 300.
    std::vector<std::vector<desk::Supplies::Gear>> gear(4);
    for (const EquipmentEntity& piece : ConfigManager::Instance()->lstEquipmentEntity)
        if (const auto part = static_cast<std::size_t>(GameUtil::ToInt(piece.id) / 100); part < gear.size())
            gear[part].push_back(
                {piece.id, piece.capacity,
                 piece.capacity + piece.everCapacity * EquipmentManager::GetMaxLevel(piece.id)});
    for (auto& pieces : gear)
        std::ranges::stable_sort(pieces, {}, &desk::Supplies::Gear::power);
    return gear;
}

template <class Row> std::vector<std::string> IdsOf(const TableList<Row>& table) {
    std::vector<std::string> ids;
    for (const Row& row : table)
        ids.push_back(row.id);
    return ids;
}

/// A mail names its things by the table of gifts.
std::vector<std::string> RewardsOfPlace(const std::string& board, int place) {
    const ConfigManager& tables = *ConfigManager::Instance();
    const RankEntity* rank = tables.GetRankEntity(place);
    if (!rank)
        return {};
    // Any board other than the two named here pays the pvp reward.
    const std::string& code = board == NameOf(RankMode::AGENT_Normal)  ? rank->agentReward
                              : board == NameOf(RankMode::Racing_Loop) ? rank->racingReward
                                                                       : rank->pvpReward;
    std::vector<std::string> entries;
    for (const GetRewardItem& reward : RewardList(code)) {
        // Kind and item must both match. The entry then carries the row's own id and not the
        // item's, because TakeGift finds the row by that id when the mail is opened.
        const CDKEntity* gift = tables.lstCDKEntity.First([&](const CDKEntity& row) {
            return row.Name == NameOf(reward.getRewardType) && row.itemId == reward.id;
        });
        // A reward without a row is logged and left out; the others of the same place are still
        // sent.
        if (gift)
            entries.push_back(gift->Name + '_' + gift->id + '_' + std::to_string(reward.getCount));
        else
            Log::Error("the table of gifts has no row for " + reward.id);
    }
    return entries;
}

} // namespace

void SupplyHost() {
    const ConfigManager& tables = *ConfigManager::Instance();
    // Assigns all supplies at once, so a second call replaces the earlier ones.
    HostService::Start().server.supplies = {
        .weapons = RivalsWeapons(),
        .cars = IdsOf(tables.lstRacingCarEntity),
        .gear = RivalsGear(),
        .countries = IdsOf(tables.lstCountryEntity),
        .rewardsOf = RewardsOfPlace,
        .say = [](const std::string& id, const std::string& value) { return Texts::Say(id, {value}); }};
}
