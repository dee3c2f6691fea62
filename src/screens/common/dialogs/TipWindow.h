#pragma once

#include "app/ui/FairyUIBase.h"

/// A toast: one text, or several that float up one after the other.
class TipWindow : public FairyUIBase {
public:
    Ref<ui::Text> Text_Title;
    Ref<ui::Picture> back;
    Ref<ui::Transition> show;

    void OnInit() override;
    void DoShowAnimation() override;
    void OnDestroyed() override;
    const FieldList& Fields() const override;

private:
    Routine ShowAll(std::vector<std::string> texts);
    void End();
};
