/*
 * Compares the player's health and attack with what a region asks, and lets him step through the
 * regions. Each step changes region_ and calls Refresh, which redraws everything from that number.
 * Refresh also sets the remedy page, and GoToRemedy reads it back to choose between the equipment
 * panel and the weapon library. Going on regardless is left to AgentStart.
 */
#include "screens/agent/ActivityWarningWindow.h"

#include "app/ui/Texts.h"
#include "app/ui/payloads/Modes.h"
#include "core/PanelName.h"
#include "rules/agent/ActivityManager.h"
#include "rules/agent/AgentStart.h"
#include "rules/arsenal/gear/EquipmentManager.h"
#include "screens/arsenal/showing/ArsenalWays.h"

FIELDS(ActivityWarningWindow, text_info, text_level, btn_quxiao, btn_shenji, btn_you, btn_zuo, btn_continue,
       list_infoAtt, remedy, calls, close)
FIELDS(ActivityWarningWindow::Demand, rext_icon, text_power, icon, state)

namespace {

ActivityManager& Demands() { return *ActivityManager::Instance(); }
// Regions count from 1, so the size of the list is also the number of the last one.
int LastRegion() { return static_cast<int>(Demands().AgentHardList.size()); }

} // namespace

void ActivityWarningWindow::OnAddEvent() {
    OnClick(btn_zuo, &ActivityWarningWindow::StepLeft);
    OnClick(btn_you, &ActivityWarningWindow::StepRight);
    OnClick(
        btn_quxiao, [this] { HideAfter(close, &ActivityWarningWindow::DestoryCurPanel); }, UISound::Cancel);
    OnDecision(btn_shenji, &ActivityWarningWindow::GoToRemedy);
    OnClick(btn_continue, [this] { AgentStart::PlayAnyway(region_, *mainUI); });
}

void ActivityWarningWindow::DoShowAnimation() {
    FairyUIBase::DoShowAnimation();
    // A missing or zero start index becomes region 1, the lowest that the steps allow.
    region_ = std::max(1, PayloadOrDefault<AvtivityWaringItem>().StartGameIndex);
    Refresh();
}

void ActivityWarningWindow::Refresh() {
    struct Line {
        const char *text, *icon;
        int own, needed;
    };
    const EquipmentManager& gear = *EquipmentManager::Instance();
    const ActivityManager::AgentHard need = Demands().GetHPandAttack(region_);
    const std::array lines{Line{"equip_healths", "heart", gear.GetHPShow(), need.HpNeed},
                           Line{"equip_damages", "target", gear.GetAttackShow(), need.AttackNeed}};
    list_infoAtt.Fill(lines, {this, [](const Demand& cell, const Line& line, int) {
                                  cell.rext_icon->SetTextId(line.text);
                                  cell.icon->SetIcon(line.icon);
                                  cell.text_power->SetText(std::to_string(line.own) + "/" +
                                                           std::to_string(line.needed));
                                  // Meeting the demand exactly is enough: 400/400 is ready,
                                  // 399/400 lacks.
                                  cell.state->Turn(line.own < line.needed ? "lacks" : "ready");
                              }});
    // Health 500/400 with attack 80/100 turns to weapons. Health 300/400 with the same attack
    // turns to gear, as does a player who lacks nothing.
    remedy->Turn(lines[0].own >= lines[0].needed && lines[1].own < lines[1].needed ? "weapons" : "gear");
    const bool isHard = Demands().IsHardToAgent(region_);
    text_level->SetText(Texts::Say("event_regionnum", {std::to_string(region_)}));
    text_info->SetTextId(isHard ? "activity_warntitle1" : "activity_warntitle2");
    btn_zuo->SetGreyed(region_ == 1);
    // A region that is too hard greys the way to the next, and the last region has none.
    btn_you->SetGreyed(isHard || region_ == LastRegion());
    btn_continue->SetGreyed(isHard);
    if (isHard && region_ > 1)
        calls->Play(); // back to what he can do
    else
        calls->Stop();
    const AgentMgr& agent = *AgentMgr::Instance();
    // The label speaks of a film when no free start is left but one for a film is.
    btn_continue->SetTextId(!agent.HasFreeStart() && agent.HasStartForFilm() ? "event_adscontinue"
                                                                             : "event_continue");
}

void ActivityWarningWindow::StepLeft() {
    if (region_ == 1)
        return;
    --region_;
    Refresh();
}

void ActivityWarningWindow::StepRight() {
    // Tested before the lock, so the end of the list gives no tip about a locked region.
    if (region_ == LastRegion())
        return;
    // With region 4 as the highest unlocked, a step from 4 shows the tip and stays, while a step
    // from 3 goes on to 4.
    if (region_ >= AgentMgr::Instance()->GetMaxUnlockRegion())
        return ShowTip(TranslateText("event_lockedregion"));
    ++region_;
    Refresh();
}

void ActivityWarningWindow::GoToRemedy() {
    // Page 0 is taken for gear and any other for weapons, so the order of the controller's pages
    // must stay in step with this test.
    if (remedy->Page() == 0)
        ShowPanel(PanelName::EquipmentPanel);
    else
        OpenLibrary(TiaoZhuanType::PVPToWeapon, WeaponType::Sniper);
    DestoryCurPanel();
}
