/*
 * Declares the widget for one shop row, which the list's renderer fills through Init.
 */
#pragma once

#include "engine/ui/Ui.h"

struct PvpShopEntity;

/// A row of the token shop: UI/PvpShopItem.
class PvpShopItem : public ui::Group {
public:
    void Init(const PvpShopEntity& row);
    const FieldList& Fields() const override;

private:
    void RefreshBuyBtn();
    void BtnBuyClick();

    Ref<ui::Loader> Gloader_bg, Gloader_icon;
    Ref<ui::Text> text_title, text_desc;
    Ref<ui::Button> btn_buy;
    Ref<ui::Controller> state;
    // Not a copy: the row given to Init has to outlive this item. Null until then.
    const PvpShopEntity* shopEntity_ = nullptr;
};
