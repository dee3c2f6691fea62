#pragma once

#include "app/ui/FairyUIBase.h"
#include "app/ui/payloads/Messages.h"

/// Shows what the player has won, one line after the other in real time. Once the last one stands, a tap
/// anywhere closes it. More than two rows scroll.
class GetRewardWindow : public FairyUIBase {
public:
    void OnAddEvent() override;
    void DoShowAnimation() override;
    void OnDisabled() override;
    const FieldList& Fields() const override;

private:
    struct Line : ui::View {
        Ref<ui::Loader> icon, GLoader_Icon; ///< the frame, and what stands in it
        Ref<ui::Text> Text_Count;
        Ref<ui::Transition> show;
        const FieldList& Fields() const;
    };
    struct Look {
        std::string icon, background, words;
    };
    void ShowLine(const Line& line, const GetRewardItem& item, int index);
    void Pop(const Line& line, const GetRewardItem& item, int index);
    void LineStands(const Line& line, const GetRewardItem& item, int index);
    Look LookOf(const GetRewardItem& item) const;
    void Close();

    Ref<ui::Button> btn_close;
    Ref<ui::Text> Text_desc;
    ui::Cells<Line> List_GetAll{"btn_close.List_GetAll"};
    Ref<ui::Controller> rows; ///< one, two
    GetRewardWindowItem item_;
};
