#pragma once

#include "core/TSingleton.h"
#include "core/Types.h"

#include <glm/vec2.hpp>

/// A reward that flies to its counter on the status bar.
struct RewardShowItem {
    int num = 0;
    glm::vec2 startPos{0}; ///< in the reward window
    ItemType itemtype = ItemType::None;
    std::string url;
};

/// Values of animations that authors set and several windows read. Each window that comes adds its own.
class TweenAnimationManager : public TSingleton<TweenAnimationManager> {
public:
    std::vector<RewardShowItem> showitemList; ///< wait for the status bar
};
