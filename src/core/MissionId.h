#pragma once

#include "core/GameUtil.h"
#include "core/Types.h"

#include <cstdio>

/// "Main_03_07" taken apart. What an id does not say reads as 0, a mode that does not exist as empty.
struct MissionId {
    std::optional<MissionType> type;
    int chapter = 0;
    int level = 0;

    explicit MissionId(std::string_view id) {
        const std::size_t first = std::min(id.find('_'), id.size());
        type = MemberOf<MissionType>(id.substr(0, first));
        const std::string_view rest = id.substr(std::min(first + 1, id.size()));
        const std::size_t second = std::min(rest.find('_'), rest.size());
        chapter = GameUtil::ToInt(rest.substr(0, second));
        level = GameUtil::ToInt(rest.substr(std::min(second + 1, rest.size())));
    }

    bool IsStory() const { return type == MissionType::Main; }
    bool IsOddJob() const { return type == MissionType::Special; }

    /// Two digits at least: "Main_01_07".
    static std::string OfStory(int chapterNumber, int levelNumber) {
        std::array<char, 40> id{};
        std::snprintf(id.data(), id.size(), "Main_%02d_%02d", chapterNumber, levelNumber);
        return id.data();
    }

    /// How logs and offers count missions: chapter and level of the story in one number.
    int Number() const { return IsStory() ? chapter * 100 + level : IsOddJob() ? 20 : 0; }
};
