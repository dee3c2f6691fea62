#pragma once

#include "core/Types.h"
#include "engine/ui/Ui.h"

/// One currency on the status bar. It shows what is owned, less what a reward window holds back and what is
/// still rolling in: so it ends on what the store says, whatever happens in between.
class PurseCounter : public ui::Group {
public:
    Ref<ui::Button> btn_info, btn_shop;

    void Count(ItemType type) { type_ = type; }
    ItemType Type() const { return type_; }
    void OfferShop(bool isOffered) { shop->Turn(isOffered ? "open" : "shut"); }

    void Show();             ///< after any change
    void ShowAll();          ///< holds nothing back any more
    void RollUp(float wait); ///< by what is held back, so many seconds from now
    void MarkSeen();         ///< the frame ends: holding back lowers this number no more

    glm::vec2 IconIn(const ui::Object& other) const { return icon->To(other, icon->Size() / 2.f); }
    void Bump() { bump->Play(); }

    const FieldList& Fields() const override;

private:
    struct Reading {
        int owned = 0, shown = 0;
    };
    std::string StoreKey() const;

    Ref<ui::Object> icon;
    Ref<ui::Text> title;
    Ref<ui::Controller> shop;
    Ref<ui::Transition> bump;
    ItemType type_ = ItemType::None;
    std::vector<int> rolling_; ///< what each roll has yet to count
    Reading now_, seen_;
};
