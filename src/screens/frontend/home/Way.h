#pragma once

#include "app/ui/FairyUIBase.h"

/// A button that leads to another window, and has a mark for what waits there: a Tile or a MenuRow.
struct Way : ui::View {
    Ref<ui::Group> badge;

    const FieldList& Fields() const;
};
