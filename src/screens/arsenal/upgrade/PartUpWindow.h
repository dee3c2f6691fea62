#pragma once

#include "app/ui/FairyUIBase.h"
#include "core/Types.h"

struct PartUpWindowBase {
    std::string curWeaponId{};
    std::vector<ComponentCategory> needUpList{};
};

/// After a mission: parts of the weapon in hand, of which a film raises one by a level.
class PartUpWindow : public FairyUIBase {
public:
    void OnAddEvent() override { OnClick(btn_quit, &PartUpWindow::Close, UISound::Cancel); }
    void DoShowAnimation() override;
    const FieldList& Fields() const override;

private:
    struct Cell : ui::View {
        Ref<ui::Loader> gloader_icon;
        const FieldList& Fields() const;
    };
    void ItemRender(const Cell& cell, ComponentCategory part);
    void UpgradeParts(ComponentCategory part);
    void Close();

    ui::Cells<Cell> list_partup;
    Ref<ui::Button> btn_quit;
};
