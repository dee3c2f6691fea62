#pragma once

#include "app/ui/FairyUIBase.h"
#include "core/Types.h"

/// What a level changes on the weapon in hand. It only tells: whoever opens it gives the level right
/// afterwards, so that ending the program here loses nothing.
class PartAdsWindow : public FairyUIBase {
public:
    /// Sets `WeaponManager::selectUpgradeCom` and `GameManager::upgradePropertyName`, from which it reads.
    static void Open(ComponentCategory part);

    void OnAddEvent() override { OnDecision(btn_close, &PartAdsWindow::OnClickClose); }
    void DoShowAnimation() override;
    const FieldList& Fields() const override;

private:
    struct Row : ui::View {
        Ref<ui::Text> text_shuxing, text_nownum, text_newnum;
        const FieldList& Fields() const;
    };
    static void ItemRenderShuxing(const Row& row, const std::string& name);
    void OnClickClose();

    Ref<ui::Loader> GLoader_Icon;
    Ref<ui::Text> text_part;
    Ref<ui::Button> btn_close;
    ui::Cells<Row> list_shuxing;
};
