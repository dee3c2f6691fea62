#pragma once

#include "engine/ui/Ui.h"
#include "rules/arsenal/dealing/Readiness.h"

/// One line of card or warning: what a mission asks for, beside what the player has.
struct DemandLine : ui::View {
    Ref<ui::Text> text_name, text_has, text_asked;
    Ref<ui::Controller> state; ///< met, reachable, reload, beyond, and another
    const FieldList& Fields() const;

    /// Only a warning tells what better parts would reach.
    void Show(Demand demand, const Readiness& ready, bool isReachable = false) const;
};
