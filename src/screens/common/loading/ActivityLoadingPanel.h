#pragma once

#include "app/loading/LoadingWindow.h"
#include "engine/ui/contents/Loader.h"

/// On the way to and from runs of the agent mode: a car crosses the screen.
class ActivityLoadingPanel : public LoadingWindow {
public:
    Ref<ui::Loader> bg, car;

    void OnInit() override;
    void DoShowAnimation() override { car->SetX(0); }
    const FieldList& Fields() const override;

protected:
    void Show(int value) override { car->SetX(mainUI->Size().x / 100 * static_cast<float>(value)); }
};
