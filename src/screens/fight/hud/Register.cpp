/*
 * Registers the fight's window and hands FightSigns the functions that draw bars, arrows and
 * banners, so its callers need not know the panel. The components bound to the panel's view are
 * registered under the same name, "Fight/FightingPanel". All hooks but showKillTip look up the
 * Instance when called, so they can be set before a window exists.
 */
#include "screens/fight/hud/Register.h"

#include "core/PanelName.h"
#include "gameplay/actors/FightSigns.h"
#include "screens/fight/hud/DropFlight.h"
#include "screens/fight/hud/FightingPanel.h"
#include "screens/fight/hud/FirstLevelGuide.h"
#include "screens/fight/hud/RunSigns.h"
#include "screens/fight/hud/ScopePicture.h"
#include "screens/fight/hud/StatusBars.h"
#include "screens/fight/signs/EnemyHurtItem.h"

namespace {

Ref<HpBar> ShowBar(FightSigns::Bar kind, float max, SceneObject& head) {
    const Ref<FightingPanel>& hud = FightingPanel::Instance;
    // Without a window there is no bar, and the caller has to allow for an empty Ref.
    if (!hud)
        return {};
    if (kind == FightSigns::Bar::Partner)
        return Ref(&hud->AgentShowNPCHpTip(max, head));
    if (kind == FightSigns::Bar::Rival)
        return Ref(&hud->ShowEnemyHurtItem(max, head));
    // Every kind other than partner and rival ends here, drawn as a boss or as a normal enemy.
    return Ref(&hud->AgentShowEnemyHurtItem(max, head, kind == FightSigns::Bar::Boss));
}

} // namespace

void RegisterHud() {
    RegisterWindow<FightingPanel>(PanelName::FightingPanel);
    ui::RegisterBound<DropFlight>("Fight/FightingPanel");
    ui::RegisterBound<FirstLevelGuide>("Fight/FightingPanel");
    ui::RegisterBound<RunSigns>("Fight/FightingPanel");
    ui::RegisterBound<ScopePicture>("Fight/FightingPanel");
    ui::RegisterBound<StatusBars>("Fight/FightingPanel");
    FightSigns::showBar = ShowBar;
    FightSigns::showHurtArrow = [](const SceneObject& attacker) {
        if (FightingPanel::Instance)
            FightingPanel::Instance->CreateHurtTipItem(attacker);
    };
    // Needs no check for a window, since the method is static and only raises an event.
    FightSigns::showKillTip = FightingPanel::ShowKillTipList;
    FightSigns::showControls = [](bool show) {
        if (FightingPanel::Instance)
            FightingPanel::Instance->HideOther(show);
    };
    // With head always false, good and bad news play the same transition and differ in height and
    // text.
    FightSigns::showWorth = [](std::string_view textId, bool good) {
        if (FightingPanel::Instance)
            FightingPanel::Instance->ShowKillTipItem(textId, good, false);
    };
}
