/*
 * The loading window with a text and a bar, which takes the value from 0 to 100 unchanged.
 */
#pragma once

#include "app/loading/LoadingWindow.h"
#include "engine/ui/objects/ProgressBar.h"
#include "engine/ui/objects/Text.h"

class LoadingPanel : public LoadingWindow {
public:
    /* Empty until the window has been created and OnInit has run. */
    static inline Ref<LoadingPanel> Instance;

    Ref<ui::Text> text_loading;
    Ref<ui::ProgressBar> bar_load;

    void OnInit() override { Instance = this; }
    void DoShowAnimation() override;
    const FieldList& Fields() const override;

protected:
    void Show(int value) override { bar_load->SetValue(static_cast<float>(value)); }
};
