/*
 * Starts the background and puts a clone of the walker template into its holder. Without that
 * template the panel works with an empty holder.
 */
#include "screens/common/loading/LoadingPanel.h"

#include "engine/world/World.h"

FIELDS(LoadingPanel, bg, walker, bar_load)

void LoadingPanel::OnInit() {
    Instance = this;
    bg->Animate("ui://UISpine/LoadEffect", "beijing", true).speed = 0.4f;
    if (const SceneObject* person = GetWorld().templates.Find("loading/Walker")) {
        person_ = &GetWorld().Clone(*person);
        // The panel covers a switch of scenes, so the figure must outlast the scene it was cloned
        // in.
        person_->LiveAcrossScenes();
        walker->Hold(*person_);
    }
}

void LoadingPanel::OnDestroyed() {
    if (person_)
        person_->Destroy();
}
