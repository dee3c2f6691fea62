/*
 * Shows loading progress on a bar that starts at 0 on each showing, beside a walking figure.
 * OnInit makes the panel reachable through Instance and clones the figure.
 */
#pragma once

#include "app/loading/LoadingWindow.h"
#include "engine/ui/Ui.h"

/// Somebody walks along the shore until the scene stands.
class LoadingPanel : public LoadingWindow {
public:
    static inline Ref<LoadingPanel> Instance;

    Ref<ui::Loader> bg;
    Ref<ui::Holder> walker;
    Ref<ui::ProgressBar> bar_load;

    void OnInit() override;
    void DoShowAnimation() override { Show(0); }
    void OnDestroyed() override;
    const FieldList& Fields() const override;

protected:
    void Show(int value) override { bar_load->SetValue(static_cast<float>(value)); }

private:
    // The panel's own clone, destroyed in OnDestroyed; empty when there was no template.
    Ref<SceneObject> person_;
};
