#pragma once

#include "app/ui/FairyUIBase.h"

/// The scoreboard of a team match. After the player's death it opens by itself, counts the seconds until he
/// is back, and offers to come back at once.
class PvpTabWindow : public FairyUIBase {
public:
    static constexpr int reLiveDim = 10; ///< diamonds

    void Close(); ///< while the player lives

    void OnAddEvent() override;
    void DoShowAnimation() override;
    void DoHideAnimation() override;
    void OnFrame() override;
    const FieldList& Fields() const override;

private:
    void BuyReturn();
    void ShowTeams();

    Ref<ui::List> list_info;
    Ref<ui::Button> btn_re, btn_close;
    ui::Child<ui::Group> price{"btn_re.price"};
    Ref<ui::Text> text_re;
    Ref<ui::Transition> show, hide, idel;
    bool isDead_ = false;
    float reTime_ = 0; ///< seconds
};
