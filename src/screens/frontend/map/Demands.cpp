#include "screens/frontend/map/Demands.h"

#include "app/ui/FairyUIManager.h"
#include "core/PanelName.h"
#include "data/rows/Arsenal.h"
#include "data/rows/Missions.h"
#include "data/tables/ConfigManager.h"
#include "rules/arsenal/WeaponManager.h"
#include "rules/arsenal/gear/EquipmentManager.h"
#include "rules/progress/MissionsManager.h"
#include "screens/arsenal/showing/ArsenalWays.h"
#include "screens/arsenal/showing/WeaponStats.h"
#include "screens/arsenal/upgrade/ShengjiPanel.h"

FIELDS(DemandLine, text_name, text_has, text_asked, state)

namespace {

/// Its tier does not count: a weapon that is meant for later chapters does here as well.
constexpr std::array OfWeapon{Demand::Damage, Demand::Range, Demand::Zoom, Demand::Clip};

struct Comparison {
    const char* textId;
    float has, asked;
};

Comparison Compare(Demand demand, const MissionEntity& mission) {
    const WeaponProperty& weapon = WeaponManager::Instance()->GetCurWeaponProperty();
    switch (demand) {
    case Demand::Damage: return {"arsenal_damage", weapon.damage, mission.damage};
    case Demand::Range: return {"arsenal_range", weapon.range, mission.range};
    case Demand::Zoom: return {"arsenal_scope", weapon.zoomLevels, mission.maxZoom};
    case Demand::Clip: return {"arsenal_clip", weapon.clipSize, mission.clipSize};
    case Demand::Tier:
    case Demand::Health: break;
    }
    return {"map_health", static_cast<float>(EquipmentManager::Instance()->GetHPShow()), mission.equipHealth};
}

} // namespace

void DemandLine::Show(Demand demand, const MissionEntity& mission, bool isMet, bool isReachable) const {
    const Comparison comparison = Compare(demand, mission);
    text_name->SetTextId(comparison.textId);
    text_has->SetText(StatText(comparison.has));
    text_asked->SetText("/ " + StatText(comparison.asked));
    state->Turn(isMet ? "met" : isReachable ? "reachable" : "beyond");
}

std::vector<Demand> DemandsOf(const MissionEntity& mission) {
    std::vector<Demand> demands(OfWeapon.begin(), OfWeapon.end());
    demands.push_back(Demand::Health);
    std::erase_if(demands, [&](Demand demand) { return Compare(demand, mission).asked == 0; });
    return demands;
}

WeaponVerdict WeaponVerdict::Of(const MissionEntity& mission) {
    const MissionsManager& missions = *MissionsManager::Instance();
    return {missions.ContrastWeaponAndChapterData(mission),
            missions.ContrastWeaponMaxAndChapterData(mission)};
}

bool WeaponVerdict::IsEnough() const {
    return std::ranges::all_of(OfWeapon, [this](Demand demand) { return IsMet(now, demand); });
}

bool WeaponVerdict::CanBeEnough() const {
    return std::ranges::all_of(OfWeapon, [this](Demand demand) { return IsReachable(demand); });
}

void WeaponVerdict::Improve(const MissionEntity& mission) const {
    if (!CanBeEnough())
        return OpenLibraryOnClassInHand(TiaoZhuanType::ChooseToBuyGun);
    FairyUIManager::Instance()->GoTo(PanelName::ShengjiPanel, TiaoZhuanType::ChooseToUpgradeGun,
                                     ShengjiPanelItem{.entity = &mission});
}

void OpenLibraryOnClassInHand(TiaoZhuanType reason) {
    OpenLibrary(reason,
                WeaponManager::Instance()->CheckWeaponSpecial() ? WeaponType::Special : WeaponType::Sniper);
}
