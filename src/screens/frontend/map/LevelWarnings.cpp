#include "screens/frontend/map/LevelWarnings.h"

#include "app/ui/FairyUIManager.h"
#include "core/PanelName.h"
#include "screens/arsenal/showing/ArsenalWays.h"

FIELDS(LevelTipPanel, btn_quit, btn_start, btn_improve, list_demands, advice)
FIELDS(LevelEquipTipWindow, btn_quit, btn_start, btn_improve, health)

// --- The weapon

void LevelTipPanel::OnAddEvent() {
    OnDecision(
        btn_quit, [] { FairyUIManager::Instance()->HideLevelTipPanel(); }, UISound::Cancel);
    OnDecision(btn_start, &LevelTipPanel::StartAnyway);
    OnDecision(btn_improve, &LevelTipPanel::Improve);
}

void LevelTipPanel::DoShowAnimation() {
    FairyUIBase::DoShowAnimation();
    item_ = FairyUIManager::Instance()->tipItem.value_or(TipItem());
    if (!item_.entity)
        return;
    Readiness ready = Readiness::For(*item_.entity);
    ready.now = item_.gunCheck, ready.atBest = item_.maxgunCheck;
    std::vector<Demand> demands = ready.Demands();
    std::erase(demands, Demand::Health);
    list_demands.Fill(demands, {this, [ready](const DemandLine& line, const Demand& demand, int) {
                                    line.Show(demand, ready, true);
                                }});
    advice->Turn(ready.OwnsOneThatDoes() ? "own" : ready.CanWeaponBeEnough() ? "parts" : "weapon");
}

void LevelTipPanel::StartAnyway() {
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
    if (const MissionEntity* mission = PayloadOrDefault<LevelEquipTipWindowItem>().entity)
        health.Show(Demand::Health, Readiness::For(*mission));
}

void LevelEquipTipWindow::StartAnyway() {
    const PanelAction start = PayloadOrDefault<LevelEquipTipWindowItem>().yesAction;
    DestoryCurPanel();
    if (start)
        start();
}

void LevelEquipTipWindow::GoToGear() {
    ShowPanel(PanelName::EquipmentPanel);
    DestoryCurPanel();
}
