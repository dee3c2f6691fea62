#pragma once

#include "core/Types.h"
#include "engine/base/Fields.h"

#include <string>

/// An entry of a draw: what may be won, and how easily.
struct ItemSnatch {
    ItemType item = ItemType::None; ///< none: a weapon or a piece of gear
    bool isWeapon = false;          ///< which of these two
    std::string id{};               ///< of the weapon or piece
    int count = 0;
    int probilty = 0; ///< its weight among the others
    EquipmentQuality quality = EquipmentQuality::Common;
    bool uncertain = false; ///< the amount grows with the player's progress
    float uncertainTimes = 0;
    bool isHave = false; ///< of a draw's result: owned before, so it was paid out instead

    const FieldList& Fields() const;
};
