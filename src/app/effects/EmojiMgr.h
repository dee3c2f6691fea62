#pragma once

#include "core/TSingleton.h"

#include <map>

/// The pictures that speech bubbles show, by the id of their row.
class EmojiMgr : public TSingleton<EmojiMgr> {
public:
    void Init();
    /// Path of the material; empty, with an error in the log, when there is none.
    std::string GetMaterial(int emoji) const;

private:
    std::map<std::string, std::string, std::less<>> materials_;
};
