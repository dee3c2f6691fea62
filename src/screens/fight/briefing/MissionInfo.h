#pragma once

#include "engine/ui/Ui.h"

/// What the running mission is about, and the photo that goes with it.
struct MissionInfo : ui::View {
    Ref<ui::Text> text_title, text_desc;
    Ref<ui::Group> lab_com;
    const FieldList& Fields() const;

    void Show() const; ///< hidden when the mission has nothing to tell
};
