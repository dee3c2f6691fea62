/*
 * Decides when the hand points at the upgrades or at a newly opened mode, and where a press on the
 * upgrade button leads. Lessons already pointed at are remembered in memory for this run, while
 * doors are noted through VariousTimesManager. Both pointing functions answer whether the hand was
 * set, so a caller can try the next thing on false.
 */
#include "screens/frontend/home/UpgradeHand.h"

#include "app/ui/FairyUIManager.h"
#include "core/PanelName.h"
#include "core/settings/VariousTimesManager.h"
#include "rules/agent/AgentMgr.h"
#include "rules/arsenal/WeaponManager.h"
#include "rules/progress/MissionsManager.h"
#include "rules/pvp/PvpMgr.h"
#include "rules/side/ExMissionMgr.h"
#include "rules/side/GambleManager.h"
#include "screens/frontend/guide/GuidManager.h"

#include <set>

namespace {

struct UpgradeLesson {
    int afterLevel; ///< of the first chapter
    const char* tip;
    ComponentCategory part;
};
constexpr std::array UpgradeLessons{UpgradeLesson{4, "tip005", ComponentCategory::scope},
                                    UpgradeLesson{5, "tip007", ComponentCategory::muffler}};

struct LessonsOfTheRun : TSingleton<LessonsOfTheRun> {
    std::set<int> pointedAt;
};

using Campaign::Door;
using Times = VariousTimesManager;

Times& Seen() { return *Times::Instance(); }

// One row for each mode: how to read and note that the hand was shown, and how to tell that the
// player has been there. The lambdas capture nothing, so they fit a plain function pointer.
struct NewDoor {
    Door door;
    int (Times::*wasShown)() const;
    void (Times::*setShown)();
    bool (*wasEntered)();
};
constexpr std::array NewDoors{
    NewDoor{Door::Events, &Times::GetGuidShowShootTime, &Times::SetGuidShowShootRangeTime,
            [] { return Seen().GetinActivityTime() != 0 || Seen().GetGameTipTimes("tip018") != 0; }},
    NewDoor{Door::Pass, &Times::GetGuidShowMeiriTime, &Times::SetGuidShowMeiriTime,
            [] { return Seen().GetGameTipTimes(Campaign::PassTip) != 0; }},
    NewDoor{Door::Gamble, &Times::GetGambleShowTime, &Times::SetGambleShowTime,
            [] { return GambleManager::Instance()->Run().firstJoin; }},
    NewDoor{Door::ExtraMissions, &Times::GetGuidShowEXTime, &Times::SetGuidShowEXMissionTime,
            [] { return ExMissionMgr::CheckTheFirstExIsPass(); }},
    NewDoor{Door::Runs, &Times::GetGuidShowAgentTime, &Times::SetGuidShowAgentTime,
            [] { return Seen().GetinAgentTime() != 0 || AgentMgr::PlayTimes() > 0; }},
    NewDoor{Door::Duels, &Times::GetGuidShowPVPTime, &Times::SetGuidShowPVPTime,
            [] { return Seen().GetPvpTime() != 0 || PvpMgr::PvpEnterCount() > 0; }}};

} // namespace

/// A lesson waits for a weapon that still lacks its part.
bool PointAtUpgrade(const Ref<ui::Object>& button) {
    const WeaponData& weapon = *WeaponManager::Instance()->GetCurWeaponData();
    bool isDue = false;
    for (const auto& [level, tip, part] : UpgradeLessons) // one visit teaches both
        if (MissionsManager::Instance()->CheckMissionPass(1, level) &&
            VariousTimesManager::Instance()->GetGameTipTimes(tip) == 0 && weapon.GetNextLevelData(part))
            isDue |= LessonsOfTheRun::Instance()->pointedAt.insert(level).second;
    if (isDue)
        GuidManager::Instance()->ShowGuidPanel_New(button);
    return isDue;
}

bool PointAtDoor(FairyUIBase& window, Door door, const Ref<ui::Object>& button) {
    // The result is used without a check, so the door must have a row in NewDoors. Door::Weapons,
    // for one, has none.
    const NewDoor& way = *std::ranges::find(NewDoors, door, &NewDoor::door);
    // Suggest stands last because it moves the hand. If it declines, the door is not noted as
    // shown and can be tried again.
    if (!Campaign::IsOpen(door) || (Seen().*way.wasShown)() != 0 || way.wasEntered() ||
        !GuidManager::Instance()->Suggest(window, button))
        return false;
    (Seen().*way.setShown)();
    return true;
}

void OpenUpgrade(TiaoZhuanType reason) {
    GuidManager& guide = *GuidManager::Instance();
    // Read before the hand is put away, since afterwards there would be no target to tell a lesson
    // from an ordinary press.
    const bool isLesson = guide.Target();
    guide.HideGuidPanel_New();
    FairyUIManager::Instance()->GoTo(PanelName::ShengjiPanel, isLesson ? TiaoZhuanType::None : reason);
}
