#pragma once

#include "engine/ui/Ui.h"

struct GameTipEntity;

/// Null, with an error in the log, when the table of tips has no such row.
const GameTipEntity* FindTip(std::string_view id);

/// What Ada says, with its picture and the one answer to it.
struct TipCard : ui::View {
    ui::Child<ui::Text> title{"box.title"};
    Ref<ui::Loader> picture_tip;
    Ref<ui::Text> text_info;
    Ref<ui::Button> btn_ok;

    void Show(const GameTipEntity& tip) const;
    const FieldList& Fields() const;
};
