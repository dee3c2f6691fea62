#pragma once

#include "app/ui/FairyUIBase.h"

/// Asks whether the player likes the game, and leads to its store page. What he writes is sent nowhere.
class EvaluationWindow : public FairyUIBase {
public:
    void OnAddEvent() override;
    void DoShowAnimation() override;
    const FieldList& Fields() const override;

private:
    void Like();
    void Close();

    Ref<ui::Button> btn_sure, btn_no;
    Ref<ui::TextInput> text_suggest;
    Ref<ui::Transition> close;
};
