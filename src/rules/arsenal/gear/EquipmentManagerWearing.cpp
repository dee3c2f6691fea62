/*
 * Keeps the list of worn gear, data_.BeEqulist, with at most one entry for each slot that Put
 * fills. SetChange picks a slot through SetWear and hands over to Wear, which checks the piece,
 * stores it by Put and tells listeners. ChangeXiugaiqi enters at Wear with a slot already chosen.
 * FillBodySlots and SetReBeEquipmentList call Put directly, without those checks.
 */
#include "core/GameUtil.h"
#include "core/HouseNews.h"
#include "rules/arsenal/gear/EquipmentManager.h"

bool EquipmentManager::Fits(Id id, BeWearingType slot) {
    const EquimentType kind = GetEquimentType(id);
    if (kind == EquimentType::Modifier)
        return slot == BeWearingType::Modifier1 || slot == BeWearingType::Modifier2;
    // The cast works only while the clothing members of both enumerations share their numbers;
    // SetWear relies on this too.
    return IsClothing(kind) && slot == static_cast<BeWearingType>(kind);
}

std::string EquipmentManager::WornIn(BeWearingType slot) const {
    const auto worn = std::ranges::find(data_.BeEqulist, slot, &BeEquipData::Type);
    return worn == data_.BeEqulist.end() ? "" : worn->id;
}

EquipmentManager::Names EquipmentManager::WornIds() const {
    Names ids;
    for (const BeEquipData& worn : data_.BeEqulist)
        ids.push_back(worn.id);
    return ids;
}

// Unknown ids become default rows here, and two slots holding the same piece yield one row.
// GetCurEquipments keeps the raw ids and their repeats, as in "3*104*414*414".
EquipmentManager::Rows EquipmentManager::GetCurEquipmentEntityList() const {
    Rows rows;
    for (const BeEquipData& worn : data_.BeEqulist)
        if (const EquipmentEntity* row = GetEntity(worn.id); row && !std::ranges::count(rows, row))
            rows.push_back(row);
    return rows;
}

std::string EquipmentManager::GetCurEquipments() const {
    std::string ids;
    for (const BeEquipData& worn : data_.BeEqulist)
        ids += (ids.empty() ? "" : "*") + worn.id;
    return ids;
}

// Clothing gets its slot even when that is taken, so the new piece replaces the old. A modifier
// gets the first empty slot, or None when both are full.
BeWearingType EquipmentManager::SetWear(EquimentType kind) const {
    if (IsClothing(kind))
        return static_cast<BeWearingType>(kind);
    if (kind == EquimentType::Modifier)
        for (const BeWearingType slot : {BeWearingType::Modifier1, BeWearingType::Modifier2})
            if (WornIn(slot).empty())
                return slot;
    return BeWearingType::None;
}

bool EquipmentManager::FindHaveEmpty() const {
    return SetWear(EquimentType::Modifier) != BeWearingType::None;
}

void EquipmentManager::SetChange(Id id) {
    if (!Record(id))
        return;
    const EquimentType kind = GetEquimentType(id);
    // With both modifier slots full nothing is put on: the id is kept in SelectItemID and the
    // event is raised. This must return before Wear, as SetWear would have no slot to give.
    if (kind == EquimentType::Modifier && !FindHaveEmpty()) {
        SelectItemID = GameUtil::ToInt(id);
        SetEquipmetNewIsFalse(id);
        return EngineNotifications::RaiseChangeXGQ();
    }
    Wear(id, SetWear(kind));
    if (IsClothing(kind))
        EngineNotifications::RaiseEquipChanged();
}

void EquipmentManager::ChangeXiugaiqi(Id id, BeWearingType slot) {
    if (GetEquimentType(id) == EquimentType::Modifier)
        Wear(id, slot);
}

void EquipmentManager::Wear(Id id, BeWearingType slot) {
    EquipMentData* piece = Record(id);
    // Fits also stops a slot of None, which SetWear returns for kinds that cannot be worn.
    if (!piece || !Fits(id, slot))
        return;
    // The list and the New mark change before the events, so listeners that read them see the new
    // state.
    Put(id, slot);
    piece->New = false;
    EngineNotifications::RaiseEquipment();
    EngineNotifications::RaiseChangeEquipAction(static_cast<int>(slot));
    Store();
}

void EquipmentManager::Put(Id id, BeWearingType slot) {
    const auto worn = std::ranges::find(data_.BeEqulist, slot, &BeEquipData::Type);
    if (worn == data_.BeEqulist.end())
        data_.BeEqulist.push_back({std::string(id), slot});
    else
        worn->id = id;
}

void EquipmentManager::FillBodySlots() {
    for (const Id id : DefaultPieces)
        if (const BeWearingType slot = SetWear(GetEquimentType(id)); WornIn(slot).empty())
            Put(id, slot);
}

void EquipmentManager::SetReBeEquipmentList() {
    // Clearing must come first, because FillBodySlots leaves occupied slots alone. Worn modifiers
    // go as well.
    data_.BeEqulist.clear();
    FillBodySlots();
    Changed();
    EngineNotifications::RaiseEquipChanged();
}
