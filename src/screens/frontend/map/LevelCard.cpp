/*
 * Fills the card of the chosen mission, whether it is a level or an extra link. Both forms of Show
 * write the words and the pay, then a shooting mission gets its demands and a race its car.
 * ShowDownload puts the card into another state, which lasts until ShowWords turns it back to
 * ready.
 */
#include "screens/frontend/map/LevelCard.h"

#include "app/bundles/BundleState.h"
#include "app/ui/Texts.h"
#include "core/MissionId.h"
#include "data/rows/Missions.h"
#include "data/tables/ConfigManager.h"
#include "gameplay/missions/settlement/Settlement.h"
#include "rules/economy/ItemManager.h"
#include "rules/progress/Campaign.h"
#include "rules/progress/MissionsManager.h"
#include "rules/racing/RacingCarMgr.h"
#include "rules/side/ExMissionMgr.h"
#include "screens/arsenal/showing/ArsenalWays.h"

FIELDS(LevelCard, text_kind, text_name, text_desc, text_load, reward, car, bar_load, list_demands, btn_weapon,
       btn_upgrade, btn_start, state, kind, turn)

namespace {

std::string KindOf(const MissionEntity& mission) {
    const MissionId id(mission.id);
    // The odd job is asked for first, as it is told by its id. Of the rest, a level number beyond
    // those of a chapter is a side task, and a story level reads like "3-7".
    if (id.IsOddJob())
        return Texts::Say("map_odd_job");
    if (id.level > MissionsManager::LevelsOfChapter)
        return Texts::Say("map_side_task");
    return Texts::Say("map_mission", {std::to_string(id.chapter) + "-" + std::to_string(id.level)});
}

} // namespace

void LevelCard::Show(const MissionEntity& mission) const {
    const int reward = MissionsManager::Instance()->GetMissionReward(mission);
    ShowWords(KindOf(mission), mission.level + "_name", mission.level + "_desc");
    // The icon is that of the first reward, up to the comma: "a,b" gives "a". Without a comma the
    // whole text is taken.
    ShowPay(ItemManager::GetItemURL(mission.rewards.substr(0, mission.rewards.find(','))), reward,
            Campaign::EnergyFor(mission));
    ShowDemands(mission);
}

void LevelCard::Show(const ExMissionEntity& link) const {
    const RacingEntity* race = ExMissionMgr::RaceOf(link);
    const MissionEntity* mission = ExMissionMgr::MissionOf(link);
    // A link without a race must have a mission, since the description is then read from it.
    ShowWords(ExMissionMgr::PlaceOf(link), ExMissionMgr::GetEXmissionTitle(link),
              race ? std::string(race->desc) : mission->level + "_desc");
    ShowPay(ExMissionMgr::GetEntityIcon(link), ExMissionMgr::RewardNow(link), ExMissionMgr::Energy);
    if (mission)
        return ShowDemands(*mission);
    // A race asks nothing of the weapon, so the list and the weapon buttons are not filled; it
    // shows the car that is driven now.
    kind->Turn("race");
    const std::string& driven = RacingCarMgr::Instance()->curCarID;
    car->SetIcon(ConfigManager::Instance()->GetRacingCarEntity(driven)->icon);
}

void LevelCard::ShowWords(const std::string& what, const std::string& nameId,
                          const std::string& descId) const {
    // Both forms of Show come through here, and this ends the state that ShowDownload has set.
    state->Turn("ready");
    text_kind->SetText(what);
    text_name->SetTextId(nameId);
    text_desc->SetTextId(descId);
}

void LevelCard::ShowPay(const std::string& icon, int base, int energy) const {
    reward->SetIcon(icon);
    reward->SetText(Settlement::WithBonus(base));
    ui::Object& price = btn_start->Get<ui::Object>("price");
    // A mission that costs no energy shows no price on the start button.
    price.SetVisible(energy > 0);
    price.SetText(energy);
}

void LevelCard::ShowDemands(const MissionEntity& mission) const {
    kind->Turn("shot");
    const Readiness ready = Readiness::For(mission);
    // The callback holds its own copy of `ready`, so it does not lean on this local. No reachable
    // flag is passed, so the card never shows a demand as reachable.
    list_demands.Fill(ready.Demands(), {self.Get(), [ready](const DemandLine& line, const Demand& demand,
                                                            int) { line.Show(demand, ready); }});
    btn_weapon->SetIcon(ready.weapon->GetIcon());
    // The weapon is shown in any case, but can be pressed only once the weapons are open.
    btn_weapon->SetTouchable(Campaign::IsOpen(Campaign::Door::Weapons));
    const std::optional<BetterWay> way = WayToBetter(mission);
    // Without a better way there is no button; otherwise it bears the name of that way.
    btn_upgrade->SetVisible(way.has_value());
    if (way)
        btn_upgrade->SetTextId(way->name);
}

void LevelCard::ShowDownload(const BundleDownloadState& download) const {
    // Only the bar and its text are written here; the words and the pay stay as the last Show left
    // them.
    state->Turn("fetching");
    bar_load->SetValue(static_cast<float>(download.FProgress()));
    text_load->SetText(GameUtil::FormatBytes(download.availableSize, download.totalSize));
}
