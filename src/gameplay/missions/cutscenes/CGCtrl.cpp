/*
 * Runs one cutscene from its preparation to its end. OnCreated equips cameras and animators and
 * mutes sources, Init stores the callbacks and fetches the scene if one is named, and Begin starts
 * the timeline and the clock. OnFrame ends the cutscene by that clock, not by the timeline. Both
 * callbacks are emptied before they are called, so each runs once for an Init.
 */
#include "gameplay/missions/cutscenes/CGCtrl.h"

#include "app/GameController.h"
#include "app/audio/AudioManager.h"
#include "app/bundles/BundlesManager.h"
#include "core/DebugUtil.h"
#include "core/FightNews.h"
#include "core/Layers.h"
#include "core/scene/AnimEventTools.h"
#include "engine/animation/Animator.h"
#include "engine/animation/Timeline.h"
#include "engine/files/Preferences.h"
#include "engine/picture/Camera.h"
#include "engine/world/World.h"
#include "gameplay/missions/cutscenes/CGMgr.h"
#include "gameplay/shooting/cameras/CameraCG.h"

FIELDS(CGCtrl, additiveScene, pos, cgDuration, cGPanelType, music)

namespace {

constexpr float SkipSeconds = 0.2f; ///< that are left after a skip

std::string SeenKey(int id) { return "CG_SKIP" + std::to_string(id); }

} // namespace

bool CGCtrl::WasSeen(int id) { return Preferences::Current().Has(SeenKey(id)); }

void CGCtrl::OnCreated() {
    for (const picture::Camera* camera : Object().GetAll<picture::Camera>())
        if (!camera->Object().Get<CameraCG>())
            camera->Object().Add<CameraCG>();
    for (animation::Animator* animator : Object().GetAll<animation::Animator>(true))
        if (!animator->Object().Get<AnimEventTools>())
            animator->Object().Add<AnimEventTools>();
    Object().SetLayerBelow(static_cast<int>(LayerType::Layer_Scene));
    const AudioManager& audio = *AudioManager::Instance();
    // The setting for music decides about the one source named as music, the setting for sound
    // about all others. It is read once, here.
    for (sound::Source* source : Object().GetAll<sound::Source>(true))
        if (!(source == music.Get() ? audio.Music() : audio.Sound()))
            source->volume = 0;
    Listen(EngineNotifications::PassCGAction, &CGCtrl::PassCGAction);
    Listen(GetWorld().scenes.loaded, &CGCtrl::SceneLoaded);
}

void CGCtrl::Init(int id, bool startCG, Action ready, Action end) {
    GetPlace().SetLocalPosition(pos);
    index_ = id;
    besideMission_ = startCG;
    initedCallback_ = std::move(ready);
    endCallback_ = std::move(end);
    // Three ways lead to Begin: at once without a scene, through LoadScene directly, or through
    // LoadScene after the scene's bundle has arrived.
    if (additiveScene.empty())
        Begin();
    else if (!GameController::Instance()->applyAB)
        LoadScene();
    else
        BundlesManager::Instance()->LoadBundleScene(additiveScene, WhileAlive([this](BundleState* bundle) {
                                                        sceneBundle_ = bundle;
                                                        LoadScene();
                                                    }));
}

/// A start cutscene plays beside the mission; any other one replaces it. One whose scene is missing or broken
/// plays where the player is.
void CGCtrl::LoadScene() {
    if (!GetWorld().scenes.Exists(additiveScene)) {
        Log::Error("cutscene " + std::to_string(index_) + ": there is no scene " + additiveScene);
        return Begin();
    }
    // Set before the load starts. SceneLoaded and BeginIfItFails both take this flag with an
    // exchange, so whichever comes first begins the cutscene and the other does nothing.
    awaitsScene_ = true;
    Start(BeginIfItFails(
        GetWorld().scenes.Load(additiveScene, besideMission_ ? SceneKind::Additional : SceneKind::Single)));
}

Routine CGCtrl::BeginIfItFails(Ref<SceneLoad> load) {
    // A load that could not even be started is null and counts as done.
    co_await Until([load] { return !load || load->IsDone(); });
    if (std::exchange(awaitsScene_, false))
        Begin();
}

void CGCtrl::SceneLoaded(const std::string& name, SceneKind kind) {
    // The name is compared first, so that the arrival of some other scene does not use up the
    // flag.
    if (name != additiveScene || !std::exchange(awaitsScene_, false))
        return;
    DebugUtil::LogTrace(std::string("loadSceneMode:") +
                        (kind == SceneKind::Additional ? "Additive" : "Single"));
    // Only a scene loaded beside the mission is noted, for CGMgr::Clear to unload.
    if (kind == SceneKind::Additional)
        CGMgr::Instance()->additiveSceneName_ = name;
    Begin();
}

void CGCtrl::Begin() {
    if (const Action ready = std::exchange(initedCallback_, {}))
        ready();
    isStart_ = true;
    if (auto* timeline = Object().Get<animation::Timeline>())
        timeline->Play();
}

void CGCtrl::OnFrame() {
    if (!isStart_)
        return;
    timer_ += GetWorld().clock.delta;
    if (timer_ < cgDuration)
        return;
    isStart_ = false;
    timer_ = 0;
    // Moved into a local, because the callback may clear this very cutscene. Without an end
    // callback the cutscene is not recorded as seen.
    if (const Action end = std::exchange(endCallback_, {})) {
        Preferences::Current().SetText(SeenKey(index_), "TRUE");
        Preferences::Current().Flush();
        end();
    }
}

void CGCtrl::PassCGAction() {
    if (isSkip_ || !isStart_)
        return;
    // Skipping works once: a second time would set the clock back to the same point and lengthen
    // the rest.
    isSkip_ = true;
    // The end still comes through OnFrame. With 15 seconds the clock jumps to 14.8 and runs out
    // 0.2 seconds later.
    timer_ = cgDuration - SkipSeconds;
}
