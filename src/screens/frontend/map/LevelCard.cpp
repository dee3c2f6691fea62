#include "screens/frontend/map/LevelCard.h"

#include "app/bundles/BundleState.h"
#include "app/ui/Texts.h"
#include "core/MissionId.h"
#include "data/tables/ConfigManager.h"
#include "rules/arsenal/WeaponManager.h"
#include "rules/economy/ItemManager.h"
#include "rules/progress/Campaign.h"
#include "rules/progress/MissionsManager.h"

FIELDS(LevelCard, text_kind, text_name, text_desc, text_load, reward, bar_load, list_demands, btn_weapon,
       btn_upgrade, btn_start, state, turn)

namespace {

std::string KindOf(const MissionEntity& mission) {
    const MissionId id(mission.id);
    if (id.type == MissionType::Special)
        return Texts::Say("map_odd_job");
    if (id.level > MissionsManager::LevelsOfChapter)
        return Texts::Say("map_side_task");
    return Texts::Say("map_mission", {std::to_string(id.chapter) + "-" + std::to_string(id.level)});
}

/// A level that nobody has written yet has no words of its own.
std::string WordsOf(const MissionEntity& mission, const std::string& part) {
    const std::string own = mission.level + part;
    return ConfigManager::Instance()->GetLanguageEntity(own) ? own : "map_unknown" + part;
}

} // namespace

void LevelCard::Show(const MissionEntity& mission) const {
    state->Turn("ready");
    text_kind->SetText(KindOf(mission));
    text_name->SetTextId(WordsOf(mission, "_name"));
    text_desc->SetTextId(WordsOf(mission, "_desc"));

    const int base = MissionsManager::Instance()->GetMissionReward(mission);
    reward->SetIcon(ItemManager::GetItemURL(mission.rewards.substr(0, mission.rewards.find(','))));
    reward->SetText(base + base / 2);

    const DemandCheck check = MissionsManager::Instance()->ContrastWeaponAndChapterData(mission);
    list_demands.Fill(DemandsOf(mission, check),
                      {self.Get(), [check, &mission](const DemandLine& line, const Demand& demand, int) {
                           line.Show(demand, mission, IsMet(check, demand));
                       }});
    btn_weapon->SetIcon(WeaponManager::Instance()->GetCurWeaponData()->GetIcon());

    ui::Object& price = btn_start->Get<ui::Object>("price");
    price.SetVisible(Campaign::EnergyFor(mission) > 0);
    price.SetText(Campaign::EnergyFor(mission));
}

void LevelCard::ShowDownload(const BundleDownloadState& download) const {
    state->Turn("fetching");
    bar_load->SetValue(static_cast<float>(download.FProgress()));
    text_load->SetText(GameUtil::FormatBytes(download.availableSize, download.totalSize));
}
