#include "screens/frontend/map/Demands.h"

#include "app/ui/FairyUIManager.h"
#include "core/MissionId.h"
#include "core/PanelName.h"
#include "data/rows/Missions.h"
#include "rules/arsenal/WeaponManager.h"
#include "rules/arsenal/gear/EquipmentManager.h"
#include "rules/progress/MissionsManager.h"
#include "screens/arsenal/showing/ArsenalWays.h"
#include "screens/arsenal/showing/WeaponStats.h"
#include "screens/arsenal/upgrade/ShengjiPanel.h"

FIELDS(DemandLine, text_name, text_has, text_asked, state)

namespace {

struct Comparison {
    const char* textId;
    float has, asked;
};

Comparison Compare(Demand demand, const MissionEntity& mission) {
    if (demand == Demand::Health)
        return {"map_health", static_cast<float>(EquipmentManager::Instance()->GetHPShow()),
                mission.equipHealth};
    const StatAsked& asked = *std::ranges::find(StatsAsked, demand, &StatAsked::demand);
    const WeaponStat& stat = *std::ranges::find(WeaponStat::All, asked.value, &WeaponStat::value);
    return {stat.textId, WeaponManager::Instance()->GetCurWeaponProperty().*asked.value,
            mission.*asked.amount};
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
    std::vector demands{Demand::Damage, Demand::Range, Demand::Zoom, Demand::Clip, Demand::Health};
    std::erase_if(demands, [&](Demand demand) { return Compare(demand, mission).asked == 0; });
    return demands;
}

WeaponVerdict WeaponVerdict::Of(const MissionEntity& mission) {
    const MissionsManager& missions = *MissionsManager::Instance();
    return {missions.ContrastWeaponAndChapterData(mission),
            missions.ContrastWeaponMaxAndChapterData(mission)};
}

bool WeaponVerdict::CanBeEnough() const {
    return std::ranges::all_of(StatsAsked,
                               [this](const StatAsked& stat) { return IsReachable(stat.demand); });
}

void WeaponVerdict::Improve(const MissionEntity& mission) const {
    const MissionId id(mission.id);
    const WeaponClassify wanted = MissionsManager::NowLevelNeedClassify(id.chapter, id.level);
    if (id.IsStory() && MissionsManager::NeedChangeWeapon(id.chapter, id.level))
        return OpenLibrary(TiaoZhuanType::ChooseToBuyGun,
                           wanted == WeaponClassify::Sniper ? WeaponType::Sniper : WeaponType::Special);
    if (!CanBeEnough())
        return OpenLibraryOnClassInHand(TiaoZhuanType::ChooseToBuyGun);
    FairyUIManager::Instance()->GoTo(PanelName::ShengjiPanel, TiaoZhuanType::ChooseToUpgradeGun,
                                     ShengjiPanelItem{.entity = &mission});
}

void OpenLibraryOnClassInHand(TiaoZhuanType reason) {
    OpenLibrary(reason,
                WeaponManager::Instance()->CheckWeaponSpecial() ? WeaponType::Special : WeaponType::Sniper);
}
