#pragma once

#include "engine/ui/Ui.h"

/// The player's power, health and attack: UI/GearPower. The numbers come with level 1-6, and count up from
/// level 1-14 on.
struct PowerBlock : ui::View {
    void Refreshzhanli() const;     ///< at once
    void RefreshZhanliTurn() const; ///< from what is shown

    Ref<ui::Text> text_ce, text_hp, text_attack, text_gain;
    Ref<ui::Transition> numberup, hparrow, atarrow;
    Ref<ui::Controller> state;
    const FieldList& Fields() const;
};

/// Lets a text run from the number that it shows to another one, in place of a run that is under way.
void CountTo(ui::Text& text, int number, float seconds, float delay = 0);
