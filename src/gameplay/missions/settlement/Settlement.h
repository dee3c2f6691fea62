#pragma once

#include "core/Types.h"

#include <vector>

class MissionCtrl;

/// What a won mission pays. Half of the base comes on top of every reward, then what the mode counts; each
/// term is cut to a whole number by itself.
struct Settlement {
    struct Line {
        const char* text; ///< id
        int amount;
        bool isShown = true, isPaid = true;
    };

    ItemType currency = ItemType::None; ///< None when the mission's row names none: then nothing is granted
    int base = 0;                       ///< a card's bonus included
    bool isBasePaid = true;             ///< false where the mode grants it by itself
    int candy = 0;                      ///< that the candy defence grants beside it
    std::vector<Line> lines;            ///< in the order in which they are shown; the first is the bonus

    int Total() const; ///< of what is paid

    /// As the mission stands now. Ask before the victory is registered: a level pays less the second time.
    static Settlement Of(const MissionCtrl& mission);
    /// Grants the total and what the mission's card promises, and registers the victory.
    void Pay(const MissionCtrl& mission) const;
    void GrantTotal() const; ///< alone: a film pays it a second time

    /// Of a race: for its best row of hits.
    static int RacingBonus(int killHoldTime, int base);
};
