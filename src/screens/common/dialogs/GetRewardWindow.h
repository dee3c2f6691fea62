#pragma once

#include "app/ui/FairyUIBase.h"
#include "engine/ui/Ui.h"

/// Shows what the player has won, one line after the other in real time. Once the last one stands, a tap
/// anywhere closes it.
class GetRewardWindow : public FairyUIBase {
public:
    Ref<ui::Button> btn_close;
    Ref<ui::Text> Text_Title, Text_Dianji, Text_desc;
    Ref<ui::List> List_GetAll;
    Ref<ui::Controller> rows; ///< one, two

    void OnAddEvent() override;
    void DoShowAnimation() override;
    void OnLanguageChange() override;
    void OnDisabled() override;
    const FieldList& Fields() const override;

private:
    struct Look {
        std::string icon, background, count;
    };
    void ShowLine(int index, ui::Group& line);
    void Pop(int index, ui::Group& line, const Look& look);
    void LineStands(int index, const ui::Group& line);
    Look LookOf(const GetRewardItem& item) const;
    void Close();

    GetRewardWindowItem item_;
};
