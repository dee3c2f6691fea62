/*
 * Draws and grants the prizes of two wheels. The normal wheel grants at once; the special one
 * first stores its place and level as owed, and PayOwed later grants the prize, marks the field as
 * owned and saves. Once all eight fields are owned, the next list starts with none owned. Fields
 * are looked up by place in both the list and the saved record, so Load checks a record before it
 * takes it over.
 */
#include "rules/economy/draws/SpinManager.h"

#include "app/ui/FairyUIManager.h"
#include "core/MissionId.h"
#include "data/rows/Missions.h"
#include "data/saves/PlayerPrefsMgr.h"
#include "data/saves/SaveManager.h"
#include "data/tables/ConfigManager.h"
#include "engine/files/Preferences.h"
#include "rules/arsenal/WeaponManager.h"
#include "rules/arsenal/gear/GearLooks.h"
#include "rules/economy/ItemManager.h"
#include "rules/economy/LateRewards.h"
#include "rules/economy/draws/OwedTurn.h"
#include "rules/economy/draws/WeightedDraw.h"
#include "rules/progress/MissionsManager.h"

#include <ranges>

FIELDS(Spin, id, Type, quality, rewardId, rewardType, Count, weight, url, incremental, everChapter)
FIELDS(SpinManager, SpinCurve, normalSpinsList, SpeciaSpinList)

/// By hand, since FIELDS has a `list` of its own.
const FieldList& SpinList::Fields() const {
    static const FieldList fields(Origin(this), "list", {list});
    return fields;
}

namespace {

constexpr OwedTurn OwedSpin("OWED_SPIN");
constexpr float HeaviestField = 0x1p27f; // eight of them fit 32 bits

int PaidCount(const Spin& field, int chapter) {
    // Without the flag or the won level the plain count stands. A count of 100 at 0.5 in chapter 3
    // grows by 0.5 × 2 × 100 and pays 200; chapter 1 adds nothing.
    if (!field.incremental || !MissionsManager::Instance()->CheckMissionPass(1, 30))
        return field.Count;
    // In single precision: 600 at 0.7 is 420 more, where a double would cut it to 419.
    const float growth =
        field.everChapter * static_cast<float>(chapter - 1) * static_cast<float>(field.Count);
    return field.Count + static_cast<int>(growth);
}

GetRewardItem RewardOf(const Spin& field, int chapter) {
    if (field.Type == SpinType::Item)
        return GetRewardItem::Of(field.rewardType, PaidCount(field, chapter));
    return {field.Type == SpinType::Weapon ? GetRewardType::Weapon : GetRewardType::Equipment,
            std::to_string(field.rewardId), 1};
}

} // namespace

void SpinManager::Load(const PlayerSpins* stored) {
    // A record that does not fit starts the last list afresh, because the size passed on is cut to
    // the last index: with three lists, 3 becomes 2. With no record at all it is the first list.
    if (stored && Fits(*stored))
        data_ = *stored;
    else
        SetEmptySpinList(stored ? static_cast<int>(SpeciaSpinList.size()) : 0);
}

bool SpinManager::Fits(const PlayerSpins& record) const {
    const auto& slots = record.spinsavedatalist;
    // Slots are indexed by place, so their ids must run from 0 to 7 in order. A record with every
    // field owned is refused too, as it would leave nothing to draw.
    return record.SpecialTime >= 0 && record.SpecialTime < std::ssize(SpeciaSpinList) &&
           std::ranges::equal(slots, std::views::iota(0, FieldCount), {}, &playerSpinSaveData::Spinid) &&
           !std::ranges::all_of(slots, &playerSpinSaveData::owned);
}

void SpinManager::SetEmptySpinList(int index) {
    data_.spinsavedatalist.clear();
    for (int place = 0; place < FieldCount; ++place)
        data_.spinsavedatalist.push_back({.Spinid = place});
    data_.SpecialTime = std::min(index, static_cast<int>(SpeciaSpinList.size()) - 1);
    SaveManager::Instance()->Save(*this);
}

std::string SpinManager::GetNormalUrl(const Spin& field) {
    if (!field.url.empty())
        return field.Type == SpinType::Weapon ? FairyUIManager::GetWeaponURl(field.url) : field.url;
    switch (field.Type) {
    case SpinType::Item: return ItemManager::GetItemAniURL(NameOf(field.rewardType));
    case SpinType::Equipment: return GearLooks::GetUrl(std::to_string(field.rewardId));
    case SpinType::Weapon: return WeaponManager::GetWeaponIcon(std::to_string(field.rewardId));
    default: return "";
    }
}

std::string SpinManager::GetRewardText(const Spin& field, int chapter) {
    return "×" + std::to_string(PaidCount(field, chapter));
}

// --- The normal wheel

int SpinManager::GetNormalRewardId() const { return WeightedDraw::Place(normalSpinsList, &Spin::weight); }

void SpinManager::GetNormalReward(int place, const MissionEntity& level, PanelAction close) {
    const Preferences::OneFlush together;
    PlayerPrefsMgr::SetNormalSpinisOver(level);
    const Spin& field = normalSpinsList.at(static_cast<std::size_t>(place));
    ItemManager::Instance()->AddAllReward({RewardOf(field, MissionId(level.id).chapter)}, true,
                                          std::move(close));
}

// --- The special wheel

const std::vector<Spin>& SpinManager::GetNowSpecialList() const {
    return SpeciaSpinList.at(static_cast<std::size_t>(data_.SpecialTime)).list;
}

/// The fields that are left share the weight of those that are gone, and keep it until the game ends.
int SpinManager::GetSpecialReward() {
    std::vector<Spin>& fields = SpeciaSpinList.at(static_cast<std::size_t>(data_.SpecialTime)).list;
    int gone = 0;
    for (const Spin& field : fields)
        gone += IsOwned(field.id) ? field.weight : 0;
    const int rest = WeightedDraw::Total(fields, &Spin::weight) - gone;
    // Keeps the division below from having a zero divisor.
    if (rest == 0)
        return 0;
    std::vector<Spin> left;
    for (Spin& field : fields) {
        if (IsOwned(field.id))
            continue;
        // With weights 10, 20, 30 and 40 and the last one gone, the rest is 60. The first gains 40
        // × 10 / 60, cut from 6.67 to 6, and weighs 16.
        const float share =
            static_cast<float>(gone) * static_cast<float>(field.weight) / static_cast<float>(rest);
        // The gone weights are shared out again at each draw, so the sums keep growing. The share
        // is capped while it is still a float, since converting one too large for an int is
        // undefined.
        field.weight = std::min(field.weight + static_cast<int>(std::min(share, HeaviestField)),
                                static_cast<int>(HeaviestField));
        left.push_back(field);
    }
    // `left` is shorter than the wheel, so an index in it is not a place: with only field 0 gone,
    // index 0 holds id 1.
    return left[static_cast<std::size_t>(WeightedDraw::Place(left, &Spin::weight))].id;
}

int SpinManager::BeginSpecialTurn(const MissionEntity& level) {
    // An earlier turn is settled first: Owe would overwrite it, and its field must be marked as
    // owned before the new draw.
    PayOwed(false, {});
    const int place = GetSpecialReward();
    OwedSpin.Owe({place, level.id});
    return place;
}

void SpinManager::PayOwed(bool show, PanelAction close) {
    const Preferences::OneFlush together;
    const auto turn = OwedSpin.Take(FieldCount);
    const MissionEntity* level =
        turn ? ConfigManager::Instance()->lstMissionEntity.Find(turn->mission) : nullptr;
    // Take has already removed the key, so a turn whose level is not found ends here without a
    // prize.
    if (!level)
        return;
    const auto place = static_cast<std::size_t>(turn->place);
    PlayerPrefsMgr::SetSpinIsOver(*level);
    // The prize is read before SetEmptySpinList can move on to another list, where the same place
    // may hold something else.
    LateRewards::Grant({RewardOf(GetNowSpecialList().at(place), MissionId(level->id).chapter)}, show,
                       std::move(close));
    data_.spinsavedatalist[place].owned = true;
    if (std::ranges::all_of(data_.spinsavedatalist, &playerSpinSaveData::owned))
        SetEmptySpinList(data_.SpecialTime + 1);
    else
        SaveManager::Instance()->Save(*this);
}
