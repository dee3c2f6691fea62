#pragma once

#include "engine/ui/Ui.h"

struct ShopEntity;

/// An entry of the shop: what it sells, and the button that buys it. The class of UI/shopListItem and of the
/// wider UI/shopListItem2.
class ShopListItem : public ui::Group {
public:
    void Init(const ShopEntity& row); ///< sets everything, since lists use their entries again
    void RefreshMyInfo() { Init(*myShopEntity_); }
    /// Pays and grants; for a weapon it first tells what that does, and asks. After a film the goods come
    /// also when this entry is gone or shows another row.
    void ShopButtonClick(const ShopEntity& row);

    const FieldList& Fields() const override;

private:
    void ShowGoods(const ShopEntity& row);
    void ShowOffer(const ShopEntity& row);
    void Buy(const ShopEntity& row);

    Ref<ui::Loader> gLoader_di, gLoader_icon, gLoader_item;
    Ref<ui::Text> text_name, text_desc;
    Ref<ui::Group> lable_dis;
    ui::Child<ui::Text> discount{"lable_dis.title"};
    Ref<ui::Button> btn_buy;
    Ref<ui::Controller> offer;
    const ShopEntity* myShopEntity_ = nullptr;
};
