#include "app/effects/EmojiMgr.h"

#include "core/DebugUtil.h"
#include "data/tables/ConfigManager.h"

void EmojiMgr::Init() {
    for (const EmojiEntity& row : ConfigManager::Instance()->lstEmojiEntity)
        materials_.try_emplace(row.id, "Materials/Emoji/" + row.material);
}

std::string EmojiMgr::GetMaterial(int emoji) const {
    const auto found = materials_.find(std::to_string(emoji));
    if (found != materials_.end())
        return found->second;
    DebugUtil::LogError("Emoji id null:" + std::to_string(emoji));
    return {};
}
