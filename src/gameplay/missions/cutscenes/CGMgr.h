#pragma once

#include "core/TSingleton.h"
#include "gameplay/missions/cutscenes/CGCtrl.h"

class BundleState;

/// Plays cutscenes by their number, one at a time, below itself: they outlive a change of scene.
class CGMgr : public TSingleton<CGMgr> {
public:
    using Action = CGCtrl::Action;

    Ref<CGCtrl> cgCtrl; ///< plays now, or was the last one

    /// `ready` may run before this returns; `played` runs once, at the end. One that cannot begin is logged
    /// and answers through `missing`. What is left of the cutscene before goes first.
    void PlayCG(int id, bool startCG, Action ready, Action played, const Action& missing = {});
    /// Leads the running mission on to its briefing, also when it is missing.
    static void PlayStartCutscene(int id);
    static void PlayStartCutscene(); ///< that of the chosen mission's row
    /// A black screen with a caption, empty for none, that says when all is black.
    static void ShowCGPanel(const std::string& descId, bool autoClose, Action showComplete,
                            Action hideStart = {});
    void Clear();
    static std::string GetSceneAdditive(std::string_view id); ///< the scene that it brings along, or empty

private:
    friend class CGCtrl;
    void Begin(SceneObject* original, int id, bool startCG, Action ready, Action played,
               const Action& missing);

    std::string additiveSceneName_; ///< was loaded beside the scene of the mission
    BundleState* bundleState_ = nullptr;
    int asked_ = 0; ///< cutscenes so far: one that comes late is no longer wanted
};
