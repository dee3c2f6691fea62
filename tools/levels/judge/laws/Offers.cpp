// What the game adds to a level: the marks of the hint, and the weapon that the level hands out.
#include "app/outlines/HighlightingMgr.h"
#include "core/PanelName.h"
#include "core/settings/ConstsHelper.h"
#include "core/settings/TestNeed.h"
#include "data/rows/Missions.h"
#include "data/tables/ConfigManager.h"
#include "gameplay/actors/NpcController.h"
#include "gameplay/actors/vehicles/VehicleController.h"
#include "gameplay/missions/MissionCtrl.h"
#include "gameplay/shooting/weapons/WeaponController.h"
#include "levels/judge/Laws.h"
#include "rules/arsenal/WeaponData.h"
#include "rules/progress/MissionsManager.h"

namespace levels {

namespace {

using enum PanelName;

/// As a target.
bool IsMarked(const SceneObject& body) {
    const auto* line = body.GetBelow<picture::Outline>();
    // An outline in another colour, or one that is hidden, doesn't count as the mark of a target.
    return line && line->IsShown() && line->colour == HighlightingMgr::Instance()->enemyColor;
}

/// Who sits in a car is marked by its outline.
std::string FindWrongMarks(const Case& played) {
    const auto isTarget = [&](const std::string& name) {
        const Person* person = played.level.Find(name);
        return person && person->IsTarget();
    };
    if (played.level.hasCamera)
        return "";
    // The trial comes before MissionCtrl::Current() is asked and lives to the end of the method,
    // as the lists read below belong to the mission it plays.
    const Trial trial(played, false, 1, true);
    const MissionCtrl& mission = *MissionCtrl::Current();
    std::vector<std::string> wrong;
    // Complains both ways: of a mark on somebody who is no target, and of a target without one.
    const auto expect = [&](const std::string& name, bool isMarked, bool isWanted) {
        if (isMarked != isWanted)
            wrong.push_back((isMarked ? "marks " : "does not mark ") + name);
    };
    for (const Ref<VehicleController>& vehicle : mission.AllVehicleList) {
        // A car that is no target itself has to be marked as soon as one target sits in it.
        const bool carriesTarget =
            vehicle->IsCar() && std::ranges::any_of(mission.AllNpcList, [&](const Ref<NpcController>& npc) {
                return vehicle->Carries(npc->Object()) && isTarget(npc->Name());
            });
        expect(vehicle->Name(), IsMarked(vehicle->Object()), isTarget(vehicle->Name()) || carriesTarget);
    }
    // Whoever sits in a car was answered for by the car above. On another kind of vehicle he still
    // needs his own mark.
    for (const Ref<NpcController>& npc : mission.AllNpcList)
        if (const VehicleController* vehicle = mission.GetVehicle(*npc); !vehicle || !vehicle->IsCar())
            expect(npc->Name(), IsMarked(npc->Object()), isTarget(npc->Name()));
    return wrong.empty() ? "" : "the hint " + Join(wrong, ", ");
}

/// Empty where he brings his own.
std::string ToolOf(const std::string& mission) {
    const ScriptedPlayer game; // has the tables
    const MissionEntity* row = ConfigManager::Instance()->GetMissionEntity(mission);
    const LevelEntity* level = row ? ConfigManager::Instance()->GetLevelEntity(row->level) : nullptr;
    // The weapon in the level's own row goes before the lent rifle. A mission without a row leaves
    // level null, and the answer is empty.
    if (level && !level->trialWeapon.empty())
        return level->trialWeapon;
    return level && HasLentRifle(mission) ? std::string(ConstsHelper::GUIDE_WEAPONID) : "";
}

/// He takes every weapon that he is offered, and nothing else. Answers whether one was for a film.
bool GoOnIntoFight(ScriptedPlayer& game) {
    // The order is the order of preference: if several of these buttons can be tapped at once, the
    // first one in the list is.
    constexpr std::pair<PanelName, const char*> steps[]{
        {GameTipWindow, "card.btn_ok"},     {WeaponTipPanel, "btn_start"},      {LevelTipPanel, "btn_start"},
        {LevelEquipTipWindow, "btn_start"}, {NewChoosePanel, "card.btn_start"}, {WeaponFreeWindow, "btn_ads"},
        {ActivityWeaponWindow, "btn_ads"},  {MissionBiefingPanel, "btn_start"}};
    // Nothing is taken from these, so Escape is pressed at them, and only while none of the
    // buttons above can be tapped.
    constexpr std::array others{NewSpinPanel, PartUpWindow, PartAdsWindow, GameTipPlusWindow};
    bool sawFilm = false;
    // Each look taps one button or presses Escape once at most, then asks whether the fight is on;
    // whatever opens after that is dealt with at the next look.
    game.Wait("the fight", [&] {
        const auto step = std::ranges::find_if(
            steps, [&](const auto& each) { return game.CanTap(each.first, each.second); });
        if (step != std::end(steps)) {
            game.Tap(step->first, step->second);
            if (step->first == WeaponFreeWindow) {
                game.WatchFilm();
                sawFilm = true;
            }
        } else if (std::ranges::any_of(others, [](PanelName offer) { return ScriptedPlayer::Sees(offer); }))
            game.Press("Escape");
        return MissionCtrl::IsSniping();
    });
    return sawFilm;
}

/// The weapon for which the level was made is in hand, by whichever way he comes.
std::string FindMissingTool(const Case& played) {
    constexpr int manyStarts = 3; // after which the game means to help
    const std::string tool = ToolOf(played.mission);
    if (tool.empty())
        return "";
    ScriptedPlayer game({.save = SaveBefore(played.mission), .framesPerSecond = 30});
    game.Give("30 energy");
    TestNeed::Instance()->noGuid = true;
    // Counted before the first way is tried, so all the ways are played with the help that may
    // come after three starts.
    for (int i = 0; i < manyStarts; ++i)
        MissionsManager::SetLevelPlayCountByStartMission(played.mission);
    const auto pause = [&] {
        game.Run(1);
        game.Press("Escape");
    };
    // All ways share one game and build on each other: each one after the first begins in the
    // fight that the way before it has reached, so their order matters.
    const std::pair<const char*, std::function<void()>> ways[]{
        {"from the map", [&] { game.Show(NewChoosePanel); }},
        {"begun anew from the pause",
         [&] {
             pause();
             game.Tap(PauseWindow, "btn_restart");
         }},
        {"begun anew after a loss",
         [&] {
             game.Lose(MissionFailType::TargetArrived);
             game.Tap(FailedWindow, "btn_restart");
         }},
        {"left and begun again", [&] {
             pause();
             game.Tap(PauseWindow, "btn_quit");
             game.AwaitWindow(NewChoosePanel);
         }}};
    for (const auto& [way, lead] : ways) {
        lead();
        const bool sawFilm = GoOnIntoFight(game);
        // The weapon in hand is asked first, so the complaint about the film comes only where the
        // weapon is the right one.
        if (const std::string& held = MissionCtrl::Weapon()->GetWeaponData()->id; held != tool)
            return std::string(way) + ", it is fought with weapon " + held + " and not with " + tool;
        if (sawFilm) // the offers are drawn, so he may have got the same one
            return std::string(way) + ", a film is offered for weapon " + tool + ", which it hands out";
    }
    return "";
}

constexpr RuleOfCase offerRules[]{FindWrongMarks, FindMissingTool};

} // namespace

constinit const Law OfferLaw{.ofCase = offerRules};

} // namespace levels
