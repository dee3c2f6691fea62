#pragma once

#include "app/ui/FairyUIBase.h"
#include "gameplay/missions/cutscenes/CGCaption.h"

/// The bars above and below a cutscene, with its captions. Who has seen it before is offered to skip it,
/// anybody else once he presses something.
class CGMaskPanel : public FairyUIBase {
public:
    Ref<ui::Group> Com_Mask1, Com_Mask2;
    ui::Child<ui::Transition> showMask{"Com_Mask2.show"}, hideMask{"Com_Mask2.hide"};
    Ref<ui::Button> btn_skip;
    Ref<ui::Text> text_caption;
    Ref<ui::Transition> caption;

    void OnAddEvent() override;
    void DoShowAnimation() override;
    void DoHideAnimation() override;
    void OnAfterFrame() override;
    const FieldList& Fields() const override;

private:
    Routine OfferSkip(int cutscene);
    void ShowCaption();

    Ref<RunningRoutine> offer_; ///< of this show
    Ref<CGCaption> said_;
};
