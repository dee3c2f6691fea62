/*
 * Reads the gear table and derives a piece's kind from its id. GetEntity and GetDefaultEntity put
 * another row of the same kind in place of an unknown id, while quality and bundle come from the
 * exact row or not at all. The bundle lists all pass through GetBundlesName, which removes gaps
 * and repeats.
 */
#include "core/GameUtil.h"
#include "data/rows/Arsenal.h"
#include "data/tables/ConfigManager.h"
#include "engine/base/Numbers.h"
#include "rules/arsenal/gear/EquipmentManager.h"

const EquipmentEntity* EquipmentManager::GetEntity(Id id) {
    const EquipmentEntity* row = ConfigManager::Instance()->GetEquipmentEntity(id);
    return row ? row : GetDefaultEntity(id);
}

// The first row of a kind in table order is its default, so moving rows can change what unknown
// ids turn into.
const EquipmentEntity* EquipmentManager::GetDefaultEntity(Id id) {
    return ConfigManager::Instance()->lstEquipmentEntity.First(
        [kind = GetEquimentType(id)](const EquipmentEntity& row) { return GetEquimentType(row.id) == kind; });
}

bool EquipmentManager::CheckEquipExsist(Id id) { return ConfigManager::Instance()->CheckEquipExsist(id); }

EquimentType EquipmentManager::GetEquimentType(Id id) {
    const std::optional<int> number = ReadNumber<int>(id);
    // An empty optional compares as less than 0, so text that is no number gives None, just as a
    // negative id does. Otherwise 3 gives Head, 205 gives 2, Gloves, and 414 gives 4, Modifier.
    return number >= 0 ? static_cast<EquimentType>(*number / 100) : EquimentType::None;
}

int EquipmentManager::GetEquipmentWearType(Id id) {
    const EquimentType kind = GetEquimentType(id);
    // Head is 0 as well, so a 0 alone does not tell clothing from the rest.
    return IsClothing(kind) ? static_cast<int>(kind) : 0;
}

EquipmentQuality EquipmentManager::GetEquimentQuality(Id id) {
    const EquipmentEntity* row = ConfigManager::Instance()->GetEquipmentEntity(id);
    return row ? static_cast<EquipmentQuality>(GameUtil::ToInt(row->quality)) : EquipmentQuality::None;
}

std::string EquipmentManager::GetDefaultEquip(Id id) {
    const EquimentType kind = GetEquimentType(id);
    return std::string(IsClothing(kind) ? DefaultPieces[static_cast<std::size_t>(kind)] : "");
}

std::string EquipmentManager::GetBundleName(Id id) {
    const EquipmentEntity* row = ConfigManager::Instance()->GetEquipmentEntity(id);
    return row ? row->bundle : "";
}

// Keeps the order in which bundles first appear; ids without a row or a bundle add nothing.
EquipmentManager::Names EquipmentManager::GetBundlesName(const Names& ids) {
    Names bundles;
    for (const std::string& id : ids)
        if (std::string bundle = GetBundleName(id); !bundle.empty() && !std::ranges::count(bundles, bundle))
            bundles.push_back(std::move(bundle));
    return bundles;
}

EquipmentManager::Names EquipmentManager::GetAllBundlesName() {
    Names ids;
    for (const EquipmentEntity& row : ConfigManager::Instance()->lstEquipmentEntity)
        ids.push_back(row.id);
    return GetBundlesName(ids);
}

EquipmentManager::Names EquipmentManager::GetBeEquipBundlesName() const { return GetBundlesName(WornIds()); }
