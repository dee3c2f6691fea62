#pragma once

#include "engine/ui/Ui.h"

/// Gifts that a wrong shot has cost.
struct KilledGuest : ui::View {
    static constexpr auto File = "Fight/Com_killgift";
    Ref<ui::Text> text_giftnumber;
    Ref<ui::Transition> show;
    const FieldList& Fields() const;
};

/// Gifts that come back.
struct ReturnedGift : ui::View {
    static constexpr auto File = "Fight/Com_giftplus";
    Ref<ui::Text> text_giftnumber;
    const FieldList& Fields() const;
};
