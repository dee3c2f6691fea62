#pragma once

#include "app/ui/FairyUIBase.h"

/// A row of a plain leaderboard.
class RankListItem : public ui::Group {
public:
    void Init() {}
    const FieldList& Fields() const override;

private:
    Ref<ui::Loader> Gloader_numbg, Gloader_icon, Gloader_country;
    Ref<ui::Text> text_num, text_name, text_score;
};

/// A plain leaderboard, still without rows, component file and PanelName: nothing can show it yet.
class RankWindow : public FairyUIBase {
public:
    void OnAddEvent() override;
    void DoShowAnimation() override;
    const FieldList& Fields() const override;

private:
    struct OwnRow : ui::View {
        Ref<ui::Loader> Gloader_numbg, Gloader_icon, Gloader_country;
        Ref<ui::Text> text_num, text_name, text_score;
        const FieldList& Fields() const;
    };
    void RefreshMyInfo();

    Ref<ui::Text> text_title;
    Ref<ui::List> list_all;
    Ref<ui::Button> btn_close;
    OwnRow com_my;
};
