#pragma once

#include "app/ui/FairyUIBase.h"
#include "engine/ui/Ui.h"
#include "gameplay/missions/settlement/Settlement.h"

/// A mission was won. Everything is paid before anything moves; then the lines come in one after the other
/// while the total counts up.
class SuccessWindow : public FairyUIBase {
public:
    Ref<ui::Text> text_get, text_cash;
    Ref<ui::Loader> gloader_rewardicon;
    ui::Child<ui::Loader> sucessLihua{"SuccessLihua"}; ///< fireworks
    Ref<ui::List> list_otherGet;
    Ref<ui::Button> btn_next;
    Ref<ui::Transition> show;

    void OnAddEvent() override;
    void DoShowAnimation() override;
    const FieldList& Fields() const override;

private:
    void ShowLine(int index, ui::Group& line);
    Routine BringIn(int index, Ref<ui::Group> line);
    void Next();
    Routine HideSoon();

    Settlement settlement_;
    int shown_ = 0; ///< to which the total has counted
    bool isLeaving_ = false;
};
