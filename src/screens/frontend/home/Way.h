#pragma once

#include "app/ui/FairyUIBase.h"

/// A button that leads to another window, and has a mark for what waits there: a Tile or a MenuRow.
struct Way : ui::View {
    Ref<ui::Group> badge;

    /// It shows only while it is open and the game has the window.
    void Offer(PanelName window, bool isOpen = true) const {
        self->SetVisible(isOpen && WindowClasses().contains(window));
    }
    const FieldList& Fields() const;
};
