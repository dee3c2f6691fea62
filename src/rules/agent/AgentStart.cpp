/*
 * Leads a tap on a region to a running agent mission, through up to three questions. Play passes
 * the rifle check first, then the warning about a hard region, and PlayAnyway then decides between
 * a free start, a film and a refusal. Every way that succeeds ends in Begin, which prepares the
 * mission and loads the scene.
 */
#include "rules/agent/AgentStart.h"

#include "app/loading/LoadingSceneManager.h"
#include "app/ui/FairyUIManager.h"
#include "app/ui/FloatingTip.h"
#include "app/ui/payloads/Modes.h"
#include "app/ui/payloads/Weapons.h"
#include "core/PanelName.h"
#include "core/settings/VariousTimesManager.h"
#include "rules/agent/ActivityManager.h"
#include "rules/arsenal/WeaponManager.h"
#include "rules/services/QVSDKManager.h"

void AgentStart::WithRifle(const PanelAction& begin) {
    if (!WeaponManager::Instance()->CheckWeaponSpecial())
        return begin();
    FairyUIManager::Instance()->ShowPanelNew(
        PanelName::WeaponTipPanel,
        WeaponTipWindowItem{.yesAction = begin, .reason = TiaoZhuanType::PVPToWeapon});
}

void AgentStart::Play(int region, ui::Group& window) {
    // The action may run much later, from the tip panel, so the window is held by a Ref and tested
    // before use.
    WithRifle([region, window = Ref<ui::Group>(&window)] {
        if (ActivityManager::Instance()->IsHardToAgent(region))
            FairyUIManager::Instance()->ShowPanelNew(PanelName::ActivityWarningWindow,
                                                     AvtivityWaringItem{region});
        else if (window)
            PlayAnyway(region, *window);
    });
}

void AgentStart::PlayAnyway(int region, ui::Group& window) {
    constexpr int Film = -19;
    const auto begin = [region] { Begin(AgentMgr::Mode::NORMAL, region); };
    const AgentMgr& agent = *AgentMgr::Instance();
    if (agent.HasFreeStart())
        begin();
    else if (agent.HasStartForFilm())
        QVSDKManager::Instance()->ShowAdAndVideo(Film, begin);
    else
        ShowFloatingTip(window, Texts::Say("event_noround"));
}

void AgentStart::Begin(AgentMgr::Mode mode, int region) {
    if (LoadingSceneManager::IsLoading())
        return;
    // The mission must be set up before the scene is loaded. The check above keeps a second tap
    // from drawing it anew.
    VariousTimesManager::Instance()->SetAgentTime();
    AgentMgr::Instance()->InitAgentMission(mode, region);
    LoadingSceneManager::LoadScene();
}
