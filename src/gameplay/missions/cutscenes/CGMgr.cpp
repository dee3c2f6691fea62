/*
 * Finds a cutscene by its number, clones it below this object and hands it to its CGCtrl. PlayCG
 * clears the former one and gets the original from the templates or from a bundle; Begin does the
 * rest for both. PlayStartCutscene adds what a mission needs around it: the notice that its
 * entities are loaded and the change to the briefing. CGCtrl writes the name of its additional
 * scene back here, so that Clear can unload it.
 */
#include "gameplay/missions/cutscenes/CGMgr.h"

#include "app/GameController.h"
#include "app/bundles/BundlesManager.h"
#include "app/ui/FairyUIManager.h"
#include "app/ui/payloads/Films.h"
#include "core/FightNews.h"
#include "core/GameUtil.h"
#include "core/PanelName.h"
#include "core/settings/TestNeed.h"
#include "data/rows/Missions.h"
#include "data/tables/ConfigManager.h"

void CGMgr::PlayCG(int id, bool startCG, Action ready, Action played, const Action& missing) {
    Clear();
    const int number = ++asked_;
    const CGEntity* row = ConfigManager::Instance()->GetCGEntity(std::to_string(id));
    // An unknown number also comes this way: its original stays null, and Begin answers through
    // `missing`.
    if (!row || !GameController::Instance()->applyAB) {
        SceneObject* original = row && TestNeed::Instance()->loadByResource
                                    ? GetWorld().templates.Find("cutscenes/" + row->name)
                                    : nullptr;
        return Begin(original, id, startCG, std::move(ready), std::move(played), missing);
    }
    BundlesManager::Instance()->LoadBundleAsset(
        row->name, WhileAlive([=, this, name = row->name](BundleState* bundle) {
            // Another cutscene was asked for while this bundle was loading. If the first request
            // got number 1 and a second raised `asked_` to 2, the first one's callback stops here.
            if (asked_ != number)
                return;
            bundleState_ = bundle;
            Begin(BundlesManager::Instance()->LoadAsset(name), id, startCG, ready, played, missing);
        }));
}

void CGMgr::Begin(SceneObject* original, int id, bool startCG, Action ready, Action played,
                  const Action& missing) {
    cgCtrl = original ? GetWorld().Clone(*original, &Object(), {}).Get<CGCtrl>() : nullptr;
    if (!cgCtrl || !cgCtrl->IsActive()) {
        Log::Error("cg null! " + std::to_string(id));
        if (missing)
            missing();
        return;
    }
    cgCtrl->Init(id, startCG, std::move(ready), std::move(played));
    // Init may already have run `ready`, which is free to clear the cutscene, so the reference is
    // tested again before use.
    if (cgCtrl)
        FairyUIManager::Instance()->ShowPanelNew(PanelName::CGMaskPanel,
                                                 CGMaskPanelItem{cgCtrl->cGPanelType, id});
}

void CGMgr::PlayStartCutscene() {
    PlayStartCutscene(GameUtil::ToInt(GameController::Instance()->GetCgID(CGType::LevelStartCG)));
}

void CGMgr::PlayStartCutscene(int id) {
    const auto brief = [mission = GameController::Instance()->missionCtrl] {
        if (mission)
            mission->SetCurMissionState(MissionState::Briefing);
    };
    // Everything waits until the screen is black: only then do the mask and the cutscene go, so
    // that the player does not see the change.
    const auto played = [brief] {
        ShowCGPanel("", true, [brief] {
            FairyUIManager::Instance()->HidePanelNew(PanelName::CGMaskPanel);
            brief();
            Instance()->Clear();
        });
    };
    // The notice is raised here too, because listeners such as PathController, which lays its grid
    // on it, would otherwise wait in vain.
    const auto missing = [brief] {
        EngineNotifications::RaiseMissionEntitiesLoaded();
        brief();
    };
    Instance()->PlayCG(
        id, true, [] { EngineNotifications::RaiseMissionEntitiesLoaded(); }, played, missing);
}

void CGMgr::ShowCGPanel(const std::string& descId, bool autoClose, Action showComplete, Action hideStart) {
    CGPanelItem item;
    item.descId = descId;
    item.autoClose = autoClose;
    item.showComplete = std::move(showComplete);
    item.hideStart = std::move(hideStart);
    FairyUIManager::Instance()->ShowPanelNew(PanelName::CGPanel, std::move(item));
}

void CGMgr::Clear() {
    if (!cgCtrl)
        return;
    if (!additiveSceneName_.empty())
        GetWorld().scenes.Unload(std::exchange(additiveSceneName_, {}));
    // The controller holds this bundle, so it has to be read before the object is destroyed and
    // the reference emptied.
    BundlesManager::Instance()->BundleUnload(cgCtrl->sceneBundle_);
    cgCtrl->Object().Destroy();
    cgCtrl = nullptr;
    // The bundle that the clone came from goes last, after the clone.
    BundlesManager::Instance()->BundleUnload(std::exchange(bundleState_, nullptr));
}

std::string CGMgr::GetSceneAdditive(std::string_view id) {
    const CGEntity* row = ConfigManager::Instance()->GetCGEntity(id);
    return row ? row->addScene : "";
}
