#include "rules/agent/AgentStart.h"

#include "app/loading/LoadingSceneManager.h"
#include "app/ui/FairyUIManager.h"
#include "app/ui/FloatingTip.h"
#include "app/ui/payloads/Modes.h"
#include "core/PanelName.h"
#include "core/settings/VariousTimesManager.h"
#include "rules/agent/ActivityManager.h"
#include "rules/services/QVSDKManager.h"

void AgentStart::Play(int region, ui::Group& window) {
    if (!ActivityManager::Instance()->IsHardToAgent(region))
        return PlayAnyway(region, window);
    FairyUIManager::Instance()->ShowPanelNew(PanelName::ActivityWarningWindow, AvtivityWaringItem{region});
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
    VariousTimesManager::Instance()->SetAgentTime();
    AgentMgr::Instance()->InitAgentMission(mode, region);
    LoadingSceneManager::LoadScene();
}
