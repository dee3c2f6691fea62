#pragma once

#include "app/ui/FairyUIBase.h"
#include "app/ui/payloads/Modes.h"
#include "screens/pvp/match/Duellists.h"

/// The result of a match: both teams, and the tokens that it pays, which are granted as soon as it shows. The
/// ladder follows.
class PvpAccomplishWindow : public FairyUIBase {
public:
    void OnAddEvent() override;
    void DoShowAnimation() override;
    const FieldList& Fields() const override;

private:
    void ShowOutcome(bool won);
    void RefreshJiesuan();
    void BtnNextClick();

    Ref<ui::Loader> gloader_bg;
    Duellists faces;
    Ref<ui::Text> text_title, text_blue, text_red, text_reward_num, text_headshot_num, text_rankreward_num,
        text_vip_num, text_equip_num, text_plus;
    Ref<ui::List> list_info;
    Ref<ui::Button> btn_next, btn_info;
    Ref<ui::Controller> c1, mode, result;
    PVPupPanelItem ladder_;
};
