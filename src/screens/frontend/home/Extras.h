#pragma once

#include "core/Types.h"
#include "screens/frontend/home/Way.h"

/// The row of tiles that hub and map share (UI/Extras): coins and diamonds for a film, the jackpot, the pass.
struct Extras : ui::View {
    /// Once, in OnAddEvent. From then on the tiles follow the news by themselves.
    void Join(FairyUIBase& window) const;
    void Show() const; ///< at each show of the window

    struct Film : ui::View {
        Ref<ui::Object> first;
        void Show(ItemType currency) const; ///< what the next one pays
        const FieldList& Fields() const;
    };
    Film btn_coins, btn_diamonds;
    Way btn_jackpot, btn_pass;
    const FieldList& Fields() const;
};
