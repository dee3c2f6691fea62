#pragma once

#include "core/Types.h"
#include "engine/ui/Ui.h"

/// A card of Common/RefillOffer: so much of an item, and the button that gets it.
struct RefillOffer : ui::View {
    void Show(ItemType item, int amount) const;               ///< for a film
    void Show(ItemType item, int amount, int diamonds) const; ///< for a price

    Ref<ui::Loader> gloader_item;
    Ref<ui::Text> title;
    Ref<ui::Button> btn_buy;
    Ref<ui::Controller> paid;
    const FieldList& Fields() const;
};
