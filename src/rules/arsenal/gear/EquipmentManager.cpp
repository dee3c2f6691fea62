#include "rules/arsenal/gear/EquipmentManager.h"

#include "core/GameUtil.h"
#include "core/HouseNews.h"
#include "data/rows/Arsenal.h"
#include "data/saves/SaveManager.h"
#include "data/tables/ConfigManager.h"
#include "engine/base/DateText.h"

FIELDS(EquipmentManager, TembrixCode, TestEquId)

void EquipmentManager::OnCreated() {
    Listen(EngineNotifications::EquipmentCallback, &EquipmentManager::RefreshEquimentBonueList);
}

void EquipmentManager::Load(const EquipMentDatas* stored) {
    data_ = stored ? *stored : EquipMentDatas();
    if (!stored)
        data_.lastWatchAdTime = WriteDate(Date());
    for (const EquipmentEntity& row : ConfigManager::Instance()->lstEquipmentEntity)
        if (!GetData(row.id))
            data_.datalist.push_back({.id = row.id});
    for (EquipMentData& piece : data_.datalist) {
        piece.isUnlock |= piece.id == GetDefaultEquip(piece.id);
        if (CheckEquipExsist(piece.id))
            piece.level = std::clamp(piece.level, 0, GetMaxLevel(piece.id));
    }
    for (const BeEquipData& worn : std::exchange(data_.BeEqulist, {}))
        if (Fits(worn.id, worn.Type))
            Put(worn.id, worn.Type);
    FillBodySlots();
    Changed();
}

void EquipmentManager::Changed() {
    EngineNotifications::RaiseEquipment();
    Store();
}

void EquipmentManager::Store() { SaveManager::Instance()->Save(*this); }

// --- Owning

const EquipMentData* EquipmentManager::GetData(Id id) const {
    const auto piece = std::ranges::find(data_.datalist, id, &EquipMentData::id);
    return piece == data_.datalist.end() ? nullptr : &*piece;
}

EquipMentData* EquipmentManager::Record(Id id) {
    return CheckEquipExsist(id) ? const_cast<EquipMentData*>(GetData(id)) : nullptr;
}

bool EquipmentManager::CheckEquipmentIsUnlock(Id id) const {
    const EquipMentData* piece = GetData(id);
    return piece && piece->isUnlock;
}

void EquipmentManager::UnlockEquipment(Id id) {
    if (EquipMentData* piece = Record(id)) {
        piece->isUnlock = piece->New = true;
        Changed();
    }
}

void EquipmentManager::UnlockAllEquiment() {
    for (EquipMentData& piece : data_.datalist)
        piece.isUnlock = true;
    Changed();
}

GetRewardItem EquipmentManager::GetDuihuanUrl(EquipmentQuality quality) {
    switch (quality) {
    case EquipmentQuality::Common: return GetRewardItem::Of(ItemType::Token, 100);
    case EquipmentQuality::Rare: return GetRewardItem::Of(ItemType::Token, 600);
    case EquipmentQuality::Epic: return GetRewardItem::Of(ItemType::Token, 2000);
    case EquipmentQuality::Legendary: return GetRewardItem::Of(ItemType::Diamond, 500);
    default: return {};
    }
}

std::vector<EquipMentData> EquipmentManager::GetTypeOfEqipmentList(EquimentType kind) const {
    std::vector<EquipMentData> bag;
    const Names worn = WornIds();
    for (const EquipMentData& piece : data_.datalist)
        if (GetEquimentType(piece.id) == kind && CheckEquipExsist(piece.id) &&
            !std::ranges::count(worn, piece.id))
            bag.push_back(piece);
    std::ranges::stable_sort(bag, std::greater(), [this](const EquipMentData& piece) {
        return std::tuple(piece.isUnlock, GetEquimentQuality(piece.id), GetEquipFightPower(piece.id));
    });
    return bag;
}

void EquipmentManager::MarkOwned(EquimentType kind, bool isNew) {
    for (EquipMentData& piece : data_.datalist)
        if (piece.isUnlock && GetEquimentType(piece.id) == kind)
            piece.New = isNew;
    Store();
}

void EquipmentManager::SetEquipmetNewIsFalse(Id id) {
    if (EquipMentData* piece = Record(id)) {
        piece->New = false;
        Store();
    }
}

bool EquipmentManager::TheEquipmentISNew(Id id) const {
    const EquipMentData* piece = GetData(id);
    return piece && piece->New;
}

bool EquipmentManager::ReturnEquimentHaveNew(EquimentType kind) const {
    return std::ranges::any_of(data_.datalist, [kind](const EquipMentData& piece) {
        return piece.isUnlock && piece.New && GetEquimentType(piece.id) == kind;
    });
}

// --- Levels

int EquipmentManager::GetDataLevel(Id id) const {
    const EquipMentData* piece = GetData(id);
    return piece ? std::clamp(piece->level, 0, GetMaxLevel(id)) : 0;
}

int EquipmentManager::GetMaxLevel(Id id) {
    const EquipmentEntity* row = GetEntity(id);
    return row ? static_cast<int>(std::ranges::count(row->cost_token, '/')) + 1 : 0;
}

GearPrice EquipmentManager::GetUpgradePrice(Id id) const {
    if (IsMaxLevel(id))
        return {};
    const auto cell = [](const std::string& prices, int level) {
        return GameUtil::ToInt(GameUtil::ToListString(prices, '/').at(static_cast<std::size_t>(level)));
    };
    const EquipmentEntity& row = *GetEntity(id);
    const int level = GetDataLevel(id), diamonds = cell(row.cost_Diamond, level);
    return {diamonds, cell(row.cost_token, level),
            diamonds > 0 && (level == 0 || cell(row.cost_Diamond, level - 1) == 0)};
}

void EquipmentManager::UpgradeEquipment(Id id) {
    if (EquipMentData* piece = Record(id); piece && !IsMaxLevel(id)) {
        ++piece->level;
        Changed();
    }
}

void EquipmentManager::MaxEqument() {
    for (const BeEquipData& worn : data_.BeEqulist)
        if (EquipMentData* piece = Record(worn.id))
            piece->level = GetMaxLevel(worn.id);
    Changed();
}
