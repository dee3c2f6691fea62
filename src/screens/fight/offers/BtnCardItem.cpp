/*
 * Draws one card and flips it about its middle by turning two faces at once. Init fills the front
 * and lays the card face down; then Open shows it at once, or Turn plays the flip with its sounds.
 * Both go through TurnInTween, which decides which face is seen.
 */
#include "screens/fight/offers/BtnCardItem.h"

#include "app/audio/AudioManager.h"
#include "app/ui/FairyUIManager.h"
#include "rules/progress/offers/CardTexts.h"

FIELDS(BtnCardItem, lable_info, glable_bg, gloader_font, gloader_item, text_desc, text_num, choose)

namespace {

constexpr float TurnSeconds = 0.8f, SecondsToNod = 1;

struct QualityLook {
    const char* face;
    UISound sound; ///< when it comes into sight
};

QualityLook LookOf(CardQuality quality) {
    switch (quality) {
    case CardQuality::Gold: return {"ui://itrw55czfwfx1si4obv", UISound::CardGold};
    case CardQuality::Purple: return {"ui://itrw55czfwfx1si4oby", UISound::CardPurple};
    default: return {"ui://itrw55czfwfx1si4obx", UISound::CardBlue};
    }
}

} // namespace

void BtnCardItem::Init(const CardEntity& card) {
    quality_ = card.quality;
    glable_bg->SetIcon("ui://itrw55czfwfx1si4obw");
    gloader_font->SetIcon(LookOf(quality_).face);
    gloader_item->SetIcon(FairyUIManager::GetWeaponURl(card.url));
    text_desc->SetText(CardTexts::GetDesc(&card));
    text_num->SetText(CardTexts::GetCardValue(&card));
    TurnInTween(0, true);
}

void BtnCardItem::Open() const { TurnInTween(180, true); }

void BtnCardItem::Turn(bool byTap) {
    // The flag is set by the first call, so a tap during or after the flip does nothing.
    if (std::exchange(played_, true))
        return;
    AudioManager::Instance()->PlaySound(UISound::CardTurn);
    const bool toFront = !lable_info->IsVisible();
    // The step works on a copy of this view, so it does not depend on where the caller keeps the
    // card.
    ui::Tween::Run(0.f, 180.f, TurnSeconds).For(*self).OnStep([card = *this, toFront](ui::Tween& tween) {
        const bool wasHidden = !card.lable_info->IsVisible();
        card.TurnInTween(tween.Value(), toFront);
        // The quality's sound comes in the one step where the front goes from hidden to visible.
        if (wasHidden && card.lable_info->IsVisible())
            AudioManager::Instance()->PlaySound(LookOf(card.quality_).sound);
    });
    if (!byTap)
        ui::Tween::Wait(TurnSeconds + SecondsToNod).For(*self).OnEnd([nod = choose](ui::Tween&) {
            nod->Play();
        });
}

void BtnCardItem::TurnInTween(float degrees, bool toFront) const {
    glable_bg->SetFlip(toFront ? degrees : degrees - 180);
    lable_info->SetFlip(toFront ? degrees - 180 : degrees);
    // At 120 degrees towards the front, the back stands at 120 and the front at -60, and the front
    // is seen. At exactly 90 the old face still shows.
    const bool showsFront = (degrees > 90) == toFront;
    lable_info->SetVisible(showsFront);
    glable_bg->SetVisible(!showsFront);
}
