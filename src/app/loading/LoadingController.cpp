/*
 * Carries out one switch of scenes in a routine on an object that survives the change. Load
 * fetches bundles where needed, reads the scene while holding it back, fills the bar and then lets
 * the scene activate; for a mission it adds the entities scene. The end comes from outside:
 * MissionEntitiesLoaded clears the pools and fills the bar, and Complete then removes the windows
 * and this object. A load that fails goes through ReturnToMenus instead.
 */
#include "app/loading/LoadingController.h"

#include "app/GameController.h"
#include "app/ModeRules.h"
#include "app/UpperFloors.h"
#include "app/audio/AudioManager.h"
#include "app/bundles/BundlesManager.h"
#include "app/effects/EffectManager.h"
#include "app/loading/LoadingSceneManager.h"
#include "app/loading/LoadingWindow.h"
#include "app/ui/FairyUIManager.h"
#include "core/FightNews.h"
#include "core/PanelName.h"
#include "data/rows/Missions.h"
#include "data/rows/Modes.h"
#include "data/rows/Pvp.h"
#include "data/rows/Racing.h"

namespace {

constexpr const char* MenuScene = "Main";
constexpr const char* EntitiesScene = "Mission_Entities";

bool IsIntoMission() { return LoadingSceneManager::Instance()->loadType == LoadType::Scene; }
// Worked out anew at each use, so the mode must not change during a switch, or the window looked
// up and hidden would not be the one shown.
PanelName WindowName() {
    return ModeRules::Current().isRun ? PanelName::ActivityLoadingPanel : PanelName::LoadingPanel;
}

} // namespace

void LoadingController::OnCreated() { Object().LiveAcrossScenes(); }

void LoadingController::OnFirstFrame() {
    // The listener is in place before the routine starts, so the report of the new scene cannot
    // come too early for it.
    Listen(EngineNotifications::MissionEntitiesLoaded, &LoadingController::MissionEntitiesLoadedCallback);
    FairyUIManager::Instance()->ShowPanelNew(WindowName());
    Start(Load());
    AudioManager::Instance()->StopMusic();
}

LoadingWindow* LoadingController::Window() const {
    return FairyUIManager::Instance()->GetPanel<LoadingWindow>(WindowName());
}

std::string LoadingController::SceneName() const {
    if (!IsIntoMission())
        return MenuScene;
    const GameController& game = *GameController::Instance();
    const std::string scene = game.GetStage().scene;
    return ModeRules::Current().isRun ? game.GetSceneNameRandom(scene) : scene;
}

/// The bar stands still while the scene is read, and fills once it waits to be entered.
Routine LoadingController::Load() {
    // Asked once and kept for bundles, scene and music alike, since a run could get another scene
    // from a second call.
    const std::string scene = SceneName();
    if (IsIntoMission() && GameController::Instance()->applyAB)
        co_await Finished(Start(LoadBundles(scene)));
    co_await FrameEnd();
    const Ref<SceneLoad> load = GetWorld().scenes.Load(scene);
    load->mayActivate = false;
    // From 0.9 on the scene counts as read and only waits for mayActivate.
    while (load->Progress() < 0.9f && !load->HasFailed()) {
        // Climbs by at most one a frame and not past the real progress: at 0.5 it stops at 50. The
        // window is not told of it here.
        currentProgress_ = std::min(currentProgress_ + 1, static_cast<int>(load->Progress() * 100));
        co_await FrameEnd();
    }
    if (load->HasFailed())
        co_return ReturnToMenus();
    // One step a frame, so from 60 it takes 40 frames. The window ignores values from 96 on, which
    // leaves the bar at 95 until SetBarComplete.
    while (currentProgress_ < 100) {
        ++currentProgress_;
        if (LoadingWindow* window = Window())
            window->ShowProgress(currentProgress_);
        co_await FrameEnd();
    }
    StartMusic(scene);
    // The right-hand assignment runs first: isEntering_ is true before the scene may activate, so
    // the report of its controller is not taken for one of the old scene.
    load->mayActivate = isEntering_ = true;
    if (!IsIntoMission())
        co_return FairyUIManager::Instance()->RemoveFightPackage();
    FairyUIManager::Instance()->RemoveUIPackage();
    const Ref<SceneLoad> entities = GetWorld().scenes.Load(EntitiesScene, SceneKind::Additional);
    // The wait also ends when the load object is gone, so the routine cannot hang on it.
    co_await Until([entities] { return !entities || entities->IsDone(); });
    if (entities && entities->HasFailed())
        ReturnToMenus();
}

/// Others may have pushed out that of the weapon since the title fetched it. That of the scene comes last, so
/// that nothing pushes it out before it is read.
Routine LoadingController::LoadBundles(std::string scene) {
    BundlesManager& bundles = *BundlesManager::Instance();
    co_await Finished(
        bundles.Start(bundles.LoadContent(BundledContent::Weapon, UpperFloors::Get().CurrentWeapon())));
    co_await Finished(bundles.Start(bundles.LoadBundleCoroutine(bundles.GetSceneBundleState(scene), {})));
}

void LoadingController::StartMusic(const std::string& scene) const {
    AudioManager& audio = *AudioManager::Instance();
    if (!IsIntoMission())
        return audio.PlayMusicFade(audio.uiMusic);
    const FightMusic music = ModeRules::Current().music;
    if (music == FightMusic::None)
        return;
    const bool isNight = scene.find("Night") != std::string::npos;
    // Day alone turns into Night in a scene with "Night" in its name; other choices stay as they
    // are. The enum value is the index into gameMusicList, and an index past its end plays
    // nothing.
    const auto place =
        static_cast<std::size_t>(music == FightMusic::Day && isNight ? FightMusic::Night : music);
    if (place < audio.gameMusicList.size())
        audio.PlayMusicFade(audio.gameMusicList[place]);
}

void LoadingController::ReturnToMenus() {
    Log::Error("the scene cannot be loaded: back to the menus");
    const bool wasMission = IsIntoMission();
    // This object must be gone before LoadUI, because Begin refuses a new switch while the
    // controller lives.
    Object().DestroyNow();
    // A failed mission leads back by a second switch. A failed load of the menus is not tried
    // again, which could go round without end; StartPanel opens where one is.
    if (wasMission)
        return LoadingSceneManager::LoadUI(PanelName::HomePanel);
    FairyUIManager::Instance()->HidePanelNew(WindowName(), {}, true);
    FairyUIManager::Instance()->ShowPanelNew(PanelName::StartPanel);
}

void LoadingController::MissionEntitiesLoadedCallback() {
    if (!isEntering_)
        return;
    UpperFloors::Get().ClearPools();
    EffectManager::Instance()->ClearPool();
    // The window calls this only after a short wait, so it is tied to the life of this object.
    const auto complete = WhileAlive([this] { Complete(); });
    if (LoadingWindow* window = Window())
        window->SetBarComplete(complete);
    else
        complete();
}

void LoadingController::Complete() {
    using enum PanelName;
    static constexpr std::array kept{CommonBgPanel, UserDetailWindow, NewChoosePanel, FitiosPanel,
                                     ZhuangtaiWindow};
    FairyUIManager& windows = *FairyUIManager::Instance();
    if (IsIntoMission())
        windows.HideAllGameOutPanel(kept);
    else
        windows.HideAllGameIn();
    windows.HidePanelNew(WindowName(), {}, true);
    // Comes last because it ends this object; from here on IsLoading is false and another switch
    // may begin.
    Object().DestroyNow();
}
