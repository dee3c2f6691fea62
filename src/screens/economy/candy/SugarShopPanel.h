/*
 * Declares the panel of the candy shop: a list of cells, each showing one entry or none, with the
 * candy count and an explanation that opens and closes. RefreshList leads to ShowCell for the
 * cells, and ShowCell goes on to ShowButtons for a real entry.
 */
#pragma once

#include "app/ui/FairyUIBase.h"

struct SugarShopEntity;

/// The candy shop.
class SugarShopPanel : public FairyUIBase {
public:
    void OnAddEvent() override;
    void DoShowAnimation() override;
    void OnLanguageChange() override { RefreshList(); }
    const FieldList& Fields() const override;

private:
    struct Cell : ui::View {
        Ref<ui::Loader> Gloader_icon, Gloader_iconbg;
        Ref<ui::Text> text_buytime, text_title, text_guntier;
        Ref<ui::Button> btn_buy, btn_exchange, btn_info;
        Ref<ui::Controller> timeslimit, buttontype, filling;
        const FieldList& Fields() const;
    };

    void RefreshList();
    void RefreshCandyChange();
    void ShowCell(const Cell& cell, const SugarShopEntity* entry); ///< null: an empty one
    void ShowButtons(const Cell& cell, const SugarShopEntity& entry);
    void Buy(const SugarShopEntity& entry, int price);
    void ToggleInfo();
    void SugarShopAction(); ///< closes the explanation

    ui::Cells<Cell> com_shoplist;
    Ref<ui::Button> btn_return, btn_sugarnumber;
    // The text lies inside btn_sugarnumber, so it is found by a dotted path and not by its own
    // name.
    ui::Child<ui::Text> text_sugernumber{"btn_sugarnumber.text_sugernumber"};
    Ref<ui::Object> com_sugarshopinfo, bg_mask;
    Ref<ui::Transition> infoshow, infohide;
};
