/*
 * Turns one demand of a mission into a line of text, two numbers and a state. Compare finds the
 * numbers, Show writes them; what is met is decided by Readiness and not by comparing the numbers
 * here.
 */
#include "screens/frontend/map/Demands.h"

#include "data/rows/Missions.h"
#include "rules/arsenal/gear/EquipmentManager.h"
#include "screens/arsenal/showing/WeaponStats.h"

FIELDS(DemandLine, text_name, text_has, text_asked, state)

namespace {

struct Comparison {
    const char* textId;
    float has, asked;
};

Comparison Compare(Demand demand, const Readiness& ready) {
    if (demand == Demand::Health)
        return {"map_health", static_cast<float>(EquipmentManager::Instance()->GetHPShow()),
                ready.mission->equipHealth};
    // Health and Kind have no place here, and any other demand must be in both tables, as the
    // results are used unchecked. The first gives the members to read from weapon and mission, the
    // second the name of the stat.
    const StatAsked& asked = *std::ranges::find(StatsAsked, demand, &StatAsked::demand);
    const WeaponStat& stat = *std::ranges::find(WeaponStat::All, asked.value, &WeaponStat::value);
    return {stat.textId, ready.weapon->weaponProperty.*asked.value, ready.mission->*asked.amount};
}

} // namespace

void DemandLine::Show(Demand demand, const Readiness& ready, bool isReachable) const {
    // A kind has no numbers to compare, so it leaves before Compare.
    if (demand == Demand::Kind) {
        text_name->SetTextId(ready.wanted == WeaponClassify::Rpg     ? "popup_warn_rpg"
                             : ready.wanted == WeaponClassify::Sling ? "popup_warn_sling"
                                                                     : "popup_warn_sniper");
        return state->Turn("another");
    }
    const Comparison comparison = Compare(demand, ready);
    text_name->SetTextId(comparison.textId);
    text_has->SetText(StatText(comparison.has));
    text_asked->SetText("/ " + StatText(comparison.asked));
    // The first case that fits wins: what is met is never called reachable, and only a clip out of
    // reach turns to "reload".
    state->Turn(ready.IsMet(demand)      ? "met"
                : isReachable            ? "reachable"
                : demand == Demand::Clip ? "reload"
                                         : "beyond");
}
