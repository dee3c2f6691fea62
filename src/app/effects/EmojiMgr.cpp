/*
 * Remembers, for emoji rows whose material the packed library has, the path of that material, and
 * looks it up by number. Before Init has run, each lookup logs an error and gives an empty path.
 */
#include "app/effects/EmojiMgr.h"

#include "core/DebugUtil.h"
#include "data/rows/Effects.h"
#include "data/tables/ConfigManager.h"
#include "engine/models/ModelLibrary.h"

void EmojiMgr::Init() {
    const models::ModelLibrary& library = models::ModelLibrary::Packed();
    // Rows without a packed material are left out here, so they later fail like unknown ids.
    for (const EmojiEntity& row : ConfigManager::Instance()->lstEmojiEntity)
        if (const std::string path = "Materials/Emoji/" + row.material; library.FindMaterial(path))
            materials_.try_emplace(row.id, path);
}

std::string EmojiMgr::GetMaterial(int emoji) const {
    const auto found = materials_.find(std::to_string(emoji));
    if (found != materials_.end())
        return found->second;
    DebugUtil::LogError("Emoji id null:" + std::to_string(emoji));
    return {};
}
