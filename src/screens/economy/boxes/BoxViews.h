#pragma once

#include "app/ItemSnatch.h"
#include "app/ui/PanelAction.h"
#include "app/ui/payloads/Boxes.h"
#include "engine/ui/Ui.h"

struct BoxOrder;

/// UI/BoxButton: opens boxes, and shows how many are held or what they cost.
struct BoxButton : ui::View {
    void Show(const BoxOrder& order);
    /// Whether a price stands where the last boxes were held. Then a question comes first, and `open` after a
    /// yes.
    bool AsksBefore(const BoxOrder& order, PanelAction open);

    Ref<ui::Text> title, text_open, text_remain;
    Ref<ui::Group> price;
    Ref<ui::Object> remain;
    const FieldList& Fields() const;

private:
    std::optional<GetTreasureType> held_; ///< such boxes, and nothing was paid here since
};

/// Puts the figure of a closed box into the loader, and answers it. It has the transitions "open" and
/// "open2".
ui::Group& CreateBox(ui::Loader& place, std::string_view skin);

std::string PictureInBox(const ItemSnatch& prize);
