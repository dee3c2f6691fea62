#pragma once

#include "core/Types.h"
#include "rules/economy/RewardList.h"

#include <vector>

class MissionCtrl;

/// What a won mission pays. Half of the base comes on top, except in the candy defence, then what the mode
/// counts; each term is cut to a whole number by itself.
struct Settlement {
    struct Line {
        const char* text; ///< id
        int amount;
        bool isShown = true;
    };

    ItemType currency = ItemType::None; ///< None when the mission's row names none: then nothing is granted
    int base = 0;                       ///< a card's bonus included
    bool isBasePaid = true;             ///< false where the mode grants it by itself
    int candy = 0;                      ///< that the candy defence grants beside it
    RewardList gifts;                   ///< what a card brings on top
    std::vector<Line> lines;            ///< in the order in which they are shown; the first is the bonus

    // As the player stood before this victory: what it opens comes with the next one.
    bool canDouble = false;                ///< a film may pay the total a second time
    std::vector<ComponentCategory> offers; ///< of parts for the weapon in hand

    int Total() const; ///< of what is paid

    /// As the mission stands now. Ask before the victory is registered: a level pays less the second time.
    static Settlement Of(const MissionCtrl& mission);
    /// Of a victory: pays it, once, and tells what it has paid. To be asked as soon as it is certain: who
    /// ends the program before the result shows has won.
    static const Settlement& PaidFor(const MissionCtrl& mission);
    /// Grants the total and the gifts, and registers the victory, in silence: a window tells of it later.
    void Pay(const MissionCtrl& mission) const;
    void GrantTotal() const; ///< alone: a film pays it a second time

    /// What a base comes to when nothing else counts: windows promise it before the fight.
    static int WithBonus(int base) { return base + BonusOf(base); }
    static int BonusOf(int base) { return base / 2; }
    /// Of a race: for its best row of hits.
    static int RacingBonus(int killHoldTime, int base);
};
