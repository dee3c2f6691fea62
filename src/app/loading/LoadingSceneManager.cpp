/*
 * Starts switches of scenes and remembers what the last one was for. LoadUI and LoadScene both go
 * through Begin, which creates the LoadingController that does the work, and then announce the
 * switch.
 */
#include "app/loading/LoadingSceneManager.h"

#include "app/ModeRules.h"
#include "app/UpperFloors.h"
#include "app/loading/LoadingController.h"
#include "core/HouseNews.h"
#include "core/PanelName.h"

namespace {
Ref<LoadingController> underWay; // asked for in each frame, so nobody walks through the world for it
}

void LoadingSceneManager::Init() {
    loadType = LoadType::Ui;
    panelName = PanelName::StartPanel;
}

void LoadingSceneManager::LoadUI(PanelName panel, TiaoZhuanType reason, ActionItemBase payload) {
    LoadingSceneManager& manager = *Instance();
    // The target is stored only after Begin agrees, so a refused call leaves that of the running
    // switch alone.
    if (!manager.Begin(LoadType::Ui))
        return;
    manager.panelName = panel;
    manager.reason = reason;
    manager.payload = std::move(payload);
    if (ModeRules::Current().isRun)
        UpperFloors::Get().ClearAgentRun();
    EngineNotifications::RaiseEnterLoading(LoadType::Ui);
}

void LoadingSceneManager::LoadScene() {
    if (Instance()->Begin(LoadType::Scene))
        EngineNotifications::RaiseEnterLoading(LoadType::Scene);
}

// underWay empties when the controller is destroyed, so no flag has to be reset.
bool LoadingSceneManager::IsLoading() { return static_cast<bool>(underWay); }

bool LoadingSceneManager::Begin(LoadType type) {
    if (IsLoading()) {
        Log::Warning("a scene is being loaded already");
        return false;
    }
    loadType = type;
    // A time scale left by the old scene would otherwise carry over into the next.
    GetWorld().clock.scale = 1;
    underWay = &GetWorld().Create("LoadingCtrl").Add<LoadingController>();
    return true;
}
