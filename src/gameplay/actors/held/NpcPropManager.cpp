/*
 * Answers from the prop table which build of body holds what in which animation, and how it lies
 * in the hand. Init sorts the equip cells of the rows into one list for each build, and
 * GetEquipElements shows these lists without copying. GetTransElement reads the table anew at each
 * call and does not depend on Init.
 */
#include "gameplay/actors/held/NpcPropManager.h"

#include "core/GameUtil.h"
#include "data/rows/Actors.h"
#include "data/tables/ConfigManager.h"

namespace {

/// A cell is "bone,animation|animation".
NpcEquipElement ReadEquip(const std::string& propId, const std::string& cell) {
    // "hand,101|102" gives the bone "hand" with the animations 101 and 102; "hand" alone gives no
    // animations.
    const std::vector<std::string> parts = GameUtil::ToListString(cell);
    return {propId, parts[0],
            parts.size() > 1 ? GameUtil::ToListString(parts[1], '|') : std::vector<std::string>()};
}

} // namespace

void NpcPropManager::Init() {
    using enum NpcModel;
    // Another run does not double the entries, but spans taken before it must no longer be used.
    npcEquipElements_.clear();
    for (const NpcPropEntity& row : ConfigManager::Instance()->lstNpcPropEntity) {
        const std::pair<NpcModel, const std::string&> cells[]{{Man_Strong, row.equip_1},
                                                              {Man_Normal, row.equip_2},
                                                              {Woman_Normal, row.equip_3},
                                                              {Man_Fat, row.equip_4},
                                                              {Man_Player, row.equip_5}};
        for (const auto& [build, cell] : cells)
            if (!cell.empty())
                npcEquipElements_[build].push_back(ReadEquip(row.id, cell));
    }
}

std::span<const NpcEquipElement> NpcPropManager::GetEquipElements(NpcModel build) const {
    const auto found = npcEquipElements_.find(build);
    if (found == npcEquipElements_.end())
        return {};
    return found->second;
}

std::optional<NpcTransElement> NpcPropManager::GetTransElement(NpcModel build, std::string_view propId) {
    const NpcPropEntity* row = ConfigManager::Instance()->GetNpcPropEntity(propId);
    if (!row || (build != NpcModel::Man_Strong && build != NpcModel::Man_Normal))
        return std::nullopt;
    // Position, angles and scale, in this order. An empty cell, or one without exactly three
    // parts, counts as no pose.
    const std::vector<std::string> parts =
        GameUtil::ToListString(build == NpcModel::Man_Strong ? row->trans_1 : row->trans_2, '|');
    if (parts.size() != 3)
        return std::nullopt;
    return NpcTransElement{GameUtil::ToVector3(parts[0]), GameUtil::ToVector3(parts[1]),
                           GameUtil::ToVector3(parts[2])};
}
