#pragma once

#include "app/ui/FairyUIBase.h"

/// Drifts over hub or map now and then (UI/Balloon), with a gift for a film. One press a day, whatever
/// becomes of the film.
struct Balloon : ui::View {
    void Join(FairyUIBase& window) const; ///< once, in OnAddEvent
    void Show() const;                    ///< at each show of the window: it comes if it is due, or goes
    static bool IsAround();               ///< in sight, or about to come with the next of these windows

    Ref<ui::Loader> icon;
    Ref<ui::Text> count;
    Ref<ui::Transition> drift;
    const FieldList& Fields() const;
};
