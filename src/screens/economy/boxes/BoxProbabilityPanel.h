/*
 * Describes a list within a list: the panel holds sections by quality, and each section holds the
 * cells of its prizes. The panel keeps no choice of its own but reads it from BoxManager while
 * filling.
 */
#pragma once

#include "app/ItemSnatch.h"
#include "app/ui/FairyUIBase.h"

/// What the box that `BoxManager::IsSpecial` names may hold: its three best qualities, without their
/// chances.
class BoxProbabilityPanel : public FairyUIBase {
public:
    void OnAddEvent() override;
    void DoShowAnimation() override;
    const FieldList& Fields() const override;

private:
    struct Prize : ui::View {
        Ref<ui::Loader> gloader_di, icon;
        Ref<ui::Object> title, text_probability;
        const FieldList& Fields() const;
    };
    struct Section : ui::View {
        Ref<ui::Controller> quality;
        // Filled from within ShowSection, apart from the panel's list of the same name.
        ui::Cells<Prize> list_reward;
        const FieldList& Fields() const;
    };

    void ShowSection(const Section& section, int index);
    void ShowPrize(const Prize& cell, const ItemSnatch& prize);

    Ref<ui::Object> btn_close;
    Ref<ui::Text> text_title;
    ui::Cells<Section> list_reward;
};
