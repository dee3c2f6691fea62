#pragma once

#include "app/ui/payloads/Boxes.h"

#include <optional>

/// One opening of supply boxes, and what pays for it.
struct BoxOrder {
    GetTreasureType type = GetTreasureType::NormalTreasure;
    bool ten = false;       ///< only luxury boxes open by tens
    bool withBoxes = false; ///< and not with diamonds

    static int Held(GetTreasureType type);
    /// With boxes where the player holds enough of them.
    static BoxOrder Of(GetTreasureType type, bool ten);

    int Diamonds() const; ///< its price without boxes
    /// Pays, draws and grants, and answers what was inside. Nothing when the player cannot pay.
    std::optional<GetrewardItem> Open() const;
    /// The airdrop box for a film that was watched; the wait for the next one begins.
    static GetrewardItem OpenFree();
};
