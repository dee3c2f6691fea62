#pragma once

#include "engine/ui/Ui.h"
#include "rules/arsenal/gear/Gear.h"

/// A piece of gear in a slot, in the bag or at the head of its window: UI/GearCell. Both ways to show it take
/// its marks off.
struct GearCell : ui::View {
    void ShowPiece(const std::string& id) const; ///< locked unless it is owned
    void ShowEmpty(EquimentType kind) const;

    Ref<ui::Object> lab_tip;    ///< it is new
    Ref<ui::Object> lab_up;     ///< its next level can be paid
    Ref<ui::Object> img_effect; ///< this slot may be chosen

    Ref<ui::Loader> gloader_di, icon, gloader_lock;
    Ref<ui::Text> title;
    Ref<ui::Object> lab_ac;
    Ref<ui::Controller> holds;
    const FieldList& Fields() const;

private:
    void Begin(const char* page, const std::string& frame) const;
};
