#pragma once

#include "app/Cards.h"
#include "engine/ui/Ui.h"

/// A card between two fights: Fight/ActivityCardItem. It lies face down and turns, and its quality is heard
/// and seen before a word is read.
class ActivityCardItem : public ui::Button {
public:
    ~ActivityCardItem() override;

    void Init(Card card); ///< face down, out of reach
    /// The other side up, with sound and light; then `end`. Nothing while it turns already.
    void Turn(bool faceUp, const ui::Action<>& end);
    void Open();                     ///< face up at once and without light: a copy that flies
    void AskForFilm(bool isForFilm); ///< shows what it costs
    void SetInReach(bool isInReach);

    const Card& NowCard() const { return card_; }
    bool IsFaceUp() const { return lable_info->IsVisible(); }

    const FieldList& Fields() const override;

private:
    void ShowSides(float degrees, bool toFace);
    void Shine();
    void Dim();

    Ref<ui::Group> lable_info, glable_bg;
    Ref<ui::Loader> icon, gloader_item;
    Ref<ui::Text> title, text_num;
    Ref<ui::Button> btn_ads;
    Ref<ui::Holder> Effect_Face, EffectBG;
    Card card_;
};
