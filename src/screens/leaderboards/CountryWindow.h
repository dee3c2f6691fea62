#pragma once

#include "app/ui/FairyUIBase.h"

struct CountryEntity;

struct CountryWindowItem {
    PanelAction closeAction{};
};

/// Where the player chooses the club whose flag stands beside his name. Takes a CountryWindowItem, or
/// nothing; its action runs whichever way the window is left.
class CountryWindow : public FairyUIBase {
public:
    void OnAddEvent() override;
    void DoShowAnimation() override;
    void DoHideAnimation() override;
    const FieldList& Fields() const override;

private:
    void ShowFlag(int index, ui::Group& cell);
    void Select(int index);
    void Confirm();

    Ref<ui::Button> btn_ok, btn_close;
    Ref<ui::List> list_all;
    Ref<ui::Transition> hide;

    std::vector<const CountryEntity*> countryEntities_; ///< in the order of the list
    int selectIndex_ = 0;
};
