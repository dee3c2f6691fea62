/*
 * Two warnings before a mission: one about the weapon, one about the gear. Each works out the
 * Readiness for the mission it was given, shows what falls short, and offers to start anyway, to
 * improve or to quit. The weapon panel takes its item from FairyUIManager when shown and keeps it
 * for its buttons, while the gear window reads its payload each time. In both, starting closes the
 * warning and then runs the action that came with it, if there is one.
 */
#include "screens/frontend/map/LevelWarnings.h"

#include "app/ui/FairyUIManager.h"
#include "app/ui/Texts.h"
#include "app/ui/TimeLeft.h"
#include "core/PanelName.h"
#include "core/TimeMgr.h"
#include "data/rows/Arsenal.h"
#include "data/rows/Missions.h"
#include "data/tables/ConfigManager.h"
#include "rules/arsenal/dealing/PartStep.h"
#include "screens/arsenal/showing/ArsenalWays.h"
#include "screens/common/purse/Price.h"

FIELDS(LevelTipPanel, btn_quit, btn_start, btn_improve, text_info, text_advice, price, work, text_work,
       list_demands, advice, best)
FIELDS(LevelEquipTipWindow, btn_quit, btn_start, btn_improve, health)

namespace {

/// A boss, who has to fall alone.
bool IsForOne(const MissionEntity& mission) {
    // More than one hit and a name are both needed; a level without a row counts as no boss.
    const LevelEntity* level = ConfigManager::Instance()->GetLevelEntity(mission.level);
    return level && level->hits > 1 && !level->bossName.empty();
}

// One line for each thing that does not fit, so a weapon both too weak and without enough rounds
// gives two lines. If everything fits, the text is empty.
std::string WhatItMeans(const Readiness& ready) {
    const Fit& fit = ready.fit;
    std::string lines;
    const auto add = [&lines](const std::string& line) { lines += (lines.empty() ? "" : "\n") + line; };
    // A boss comes before the rest. If the damage asked for is met and the weapon still is not
    // strong enough, the text is the one for distance. The number of shots is handed to whichever
    // is chosen.
    if (!fit.isStrong)
        add(Texts::Say(IsForOne(*ready.mission)      ? "map_weak_boss"
                       : ready.IsMet(Demand::Damage) ? "map_weak_far"
                                                     : "map_weak_shots",
                       {std::to_string(fit.shots)}));
    if (!fit.isNear)
        add(Texts::Say("map_weak_small"));
    if (!fit.hasRounds)
        add(Texts::Say("map_weak_reload"));
    return lines;
}

/// Of a part that was paid for.
const char* StateOf(const WeaponData& weapon, ComponentCategory part) {
    // Asked against the time now, so the text is right for the moment the panel is shown and does
    // not change by itself later.
    const bool isReady =
        PartStep::Of(weapon, part).StateAt(TimeMgr::Instance()->NowTime()) == PartStep::State::Ready;
    return isReady ? "upgrade_desc03" : "upgrade_desc02";
}

} // namespace

// --- The weapon

void LevelTipPanel::OnAddEvent() {
    OnDecision(
        btn_quit, [] { FairyUIManager::Instance()->HideLevelTipPanel(); }, UISound::Cancel);
    OnDecision(btn_start, &LevelTipPanel::StartAnyway);
    OnDecision(btn_improve, &LevelTipPanel::Improve);
}

void LevelTipPanel::DoShowAnimation() {
    FairyUIBase::DoShowAnimation();
    // Without an item an empty one takes its place, so nothing is left from an earlier showing. It
    // has no mission, and the panel is then not filled.
    item_ = FairyUIManager::Instance()->tipItem.value_or(TipItem());
    if (!item_.entity)
        return;
    const Readiness ready = Readiness::For(*item_.entity);
    std::vector<Demand> demands = ready.Demands();
    // Health is left out because it has a window of its own, below.
    std::erase(demands, Demand::Health);
    list_demands.Fill(demands, {this, [this, ready](const DemandLine& line, const Demand& demand, int) {
                                    // The demand's number is its place in `maxgunCheck`. A list
                                    // too short for it means not reachable, so an empty list is
                                    // fine.
                                    const auto flag = static_cast<std::size_t>(demand);
                                    line.Show(demand, ready,
                                              flag < item_.maxgunCheck.size() && item_.maxgunCheck[flag]);
                                }});
    text_info->SetText(WhatItMeans(ready));
    ShowAdvice(ready);
}

/// The gunsmith's hours stand beside the coins.
void LevelTipPanel::ShowAdvice(const Readiness& ready) {
    const std::optional<Readiness::Choice> choice = ready.Best();
    // The plan is for this weapon only if it is the very same object. A price of 0 on it means
    // that the parts are already paid for.
    const bool isForThis = choice && choice->weapon == ready.weapon,
               isPaid = isForThis && choice->plan.price == 0;
    // The first case that fits wins, so a choice that is ready is "own" even if its price is 0.
    // The last is a weapon that is not ready and not the present one.
    advice->Turn(!choice             ? "none"
                 : choice->IsReady() ? "own"
                 : isPaid            ? "paid"
                 : isForThis         ? "parts"
                                     : "weapon");
    best->Turn(choice ? "improve" : "start");
    if (!choice)
        return;
    // A paid plan must hold at least one part, as the first is read to tell how far the work is.
    if (isPaid)
        text_advice->SetTextId(StateOf(*ready.weapon, choice->plan.parts.front()));
    else if (!isForThis)
        text_advice->SetText(Texts::Say(choice->IsReady() ? "map_weak_own" : "map_weak_weapon",
                                        {choice->weapon->weaponEntity->name}));
    ShowPrice(*price, choice->plan.currency, choice->plan.price);
    work->SetVisible(choice->plan.minutes > 0);
    // The plan counts in minutes and the text wants seconds: 90 minutes become 5400.
    text_work->SetText(HoursToSeconds(choice->plan.minutes * 60));
}

void LevelTipPanel::StartAnyway() {
    // The panel is hidden before the action runs, so whatever the action opens comes after it.
    FairyUIManager::Instance()->HideLevelTipPanel();
    if (item_.yesAction)
        item_.yesAction();
}

void LevelTipPanel::Improve() {
    FairyUIManager::Instance()->HideLevelTipPanel();
    if (item_.entity)
        GoToBetter(*item_.entity);
}

// --- The gear

void LevelEquipTipWindow::OnAddEvent() {
    OnDecision(btn_quit, &LevelEquipTipWindow::DestoryCurPanel, UISound::Cancel);
    OnDecision(btn_start, &LevelEquipTipWindow::StartAnyway);
    OnDecision(btn_improve, &LevelEquipTipWindow::GoToGear);
}

void LevelEquipTipWindow::DoShowAnimation() {
    FairyUIBase::DoShowAnimation();
    // Without a mission in the payload the line is left unfilled.
    if (const MissionEntity* mission = PayloadOrDefault<LevelEquipTipWindowItem>().entity)
        health.Show(Demand::Health, Readiness::For(*mission));
}

void LevelEquipTipWindow::StartAnyway() {
    // Copied before the window is destroyed, as the payload is not to be counted on after that.
    const PanelAction start = PayloadOrDefault<LevelEquipTipWindowItem>().yesAction;
    DestoryCurPanel();
    if (start)
        start();
}

void LevelEquipTipWindow::GoToGear() {
    // The gear panel is asked for while this window still stands, since the call is made through
    // it.
    ShowPanel(PanelName::EquipmentPanel);
    DestoryCurPanel();
}
