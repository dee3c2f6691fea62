#pragma once

#include "app/ItemSnatch.h"
#include "app/ui/payloads/Boxes.h"
#include "engine/ui/Ui.h"

struct BoxOrder;

/// UI/BoxButton: opens boxes, and shows how many are held or what they cost.
struct BoxButton : ui::View {
    void Show(const BoxOrder& order);

    Ref<ui::Text> title, text_open, text_remain;
    Ref<ui::Group> price;
    Ref<ui::Object> remain;
    const FieldList& Fields() const;
};

/// Puts the figure of a closed box into the loader, and answers it. It has the transitions "open" and
/// "open2".
ui::Group& CreateBox(ui::Loader& place, std::string_view skin);

std::string PictureInBox(const ItemSnatch& prize);
