#pragma once

#include "app/ui/FairyUIBase.h"

struct PvpLevelUpPanelItem {
    PanelAction closeAction{};
    std::string iconUrl{};
};

/// Tells of a new rank. A click anywhere closes it.
class PvpLevelUpPanel : public FairyUIBase {
public:
    void OnAddEvent() override {}
    void DoShowAnimation() override;
    const FieldList& Fields() const override;

private:
    Ref<ui::Loader> icon;
    Ref<ui::Button> GGraph_close;
};
