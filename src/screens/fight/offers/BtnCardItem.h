#pragma once

#include "app/Cards.h"
#include "engine/ui/Ui.h"

/// Fight/BtnCardItem: one card of a hand. It lies face down, and turns over once at most.
class BtnCardItem : public ui::View {
public:
    void Init(const CardEntity& card);
    void Open() const; ///< face up at once
    /// A card that nobody has tapped nods a second after it has turned.
    void Turn(bool byTap);
    const FieldList& Fields() const;

private:
    void TurnInTween(float degrees, bool toFront) const;

    Ref<ui::Group> lable_info; ///< the front
    Ref<ui::Loader> glable_bg, gloader_font, gloader_item;
    Ref<ui::Text> text_desc, text_num;
    Ref<ui::Transition> choose;

    CardQuality quality_{};
    bool played_ = false;
};
