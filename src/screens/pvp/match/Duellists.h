#pragma once

#include "engine/ui/Ui.h"

struct Player;

/// The two of a duel side by side, in what they wear and with their weapons. The figures end with the window.
struct Duellists : ui::View {
    Ref<ui::Holder> own, other;
    const FieldList& Fields() const;

    void Show(const Player& self, const Player& opponent) const; ///< in place of those before
};
