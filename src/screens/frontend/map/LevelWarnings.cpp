#include "screens/frontend/map/LevelWarnings.h"

#include "app/ui/FairyUIManager.h"
#include "core/PanelName.h"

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
    const WeaponVerdict verdict{item_.gunCheck, item_.maxgunCheck};
    std::vector<Demand> demands = DemandsOf(*item_.entity);
    std::erase(demands, Demand::Health);
    list_demands.Fill(demands, {this, [this, verdict](const DemandLine& line, const Demand& demand, int) {
                                    line.Show(demand, *item_.entity, IsMet(verdict.now, demand),
                                              verdict.IsReachable(demand));
                                }});
    advice->Turn(verdict.CanBeEnough() ? "parts" : "weapon");
}

void LevelTipPanel::StartAnyway() {
    FairyUIManager::Instance()->HideLevelTipPanel();
    if (item_.yesAction)
        item_.yesAction();
}

void LevelTipPanel::Improve() {
    FairyUIManager::Instance()->HideLevelTipPanel();
    if (item_.entity)
        WeaponVerdict{item_.gunCheck, item_.maxgunCheck}.Improve(*item_.entity);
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
        health.Show(Demand::Health, *mission, false);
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
