#pragma once

#include "app/bundles/BundlesManager.h"
#include "app/ui/FairyUIBase.h"

/// The title, over a view of the island. While the game runs from bundles, the start button gives way to a
/// bar until everything that the menus need is loaded; then it fetches what the player wears and holds.
class StartPanel : public FairyUIBase {
public:
    Ref<ui::Button> btn_start, btn_set;
    Ref<ui::Text> text_load;
    Ref<ui::ProgressBar> bar_load;
    Ref<ui::Controller> state; ///< ready, loading

    void OnAddEvent() override;
    void DoShowAnimation() override;
    void OnEnabled() override;
    void OnDisabled() override;
    void OnFrame() override;
    const FieldList& Fields() const override;

private:
    Routine Preload();
    void StartGame();
    /// Asks for it once and shows how far it is.
    void Fetch(BundledContent content, const std::string& id, bool& isAsked);

    Ref<SceneObject> view_;
    bool hasOutfit_ = false, hasAskedOutfit_ = false, hasAskedWeapon_ = false;
};
