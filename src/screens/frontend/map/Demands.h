#pragma once

#include "app/ui/Navigation.h"
#include "engine/ui/Ui.h"
#include "rules/arsenal/dealing/PartStep.h"

/// One line of card or warning: what a mission asks for, beside what the player has.
struct DemandLine : ui::View {
    Ref<ui::Text> text_name, text_has, text_asked;
    Ref<ui::Controller> state; ///< met, reachable, beyond
    const FieldList& Fields() const;

    void Show(Demand demand, const MissionEntity& mission, bool isMet, bool isReachable = false) const;
};

/// Those of the weapon and the gear that are not 0.
std::vector<Demand> DemandsOf(const MissionEntity& mission);

/// The weapon in hand against a mission, as it is and with the best parts.
struct WeaponVerdict {
    DemandCheck now, atBest;

    static WeaponVerdict Of(const MissionEntity& mission);
    bool IsReachable(Demand demand) const { return IsMet(now, demand) || IsMet(atBest, demand); }
    bool IsEnough() const { return IsStrongEnough(now); }
    bool CanBeEnough() const;
    /// From the map to better parts where they will do, else to the library, as for another class of weapon.
    void Improve(const MissionEntity& mission) const;
};

void OpenLibraryOnClassInHand(TiaoZhuanType reason); ///< from the map
