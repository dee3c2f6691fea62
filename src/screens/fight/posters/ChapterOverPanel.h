#pragma once

#include "app/ui/FairyUIBase.h"
#include "screens/fight/posters/WantedPoster.h"

/// The poster of the one who was just taken out gets three holes. It waits for a tap, and what comes next
/// opens over it.
class ChapterOverPanel : public FairyUIBase {
public:
    void OnAddEvent() override;
    void DoShowAnimation() override;
    void DoHideAnimation() override { HideAfter(hide); }
    const FieldList& Fields() const override;

private:
    void Next();

    WantedPoster com_info;
    Ref<ui::Button> btn_next;
    Ref<ui::Transition> show, hide;
};
