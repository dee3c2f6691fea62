/*
 * Draws a card with two sides and turns it over by a tween. Init lays it face down and out of
 * reach; Turn runs from 0 to 180 degrees through ShowSides, then lights up the quality's effects
 * if the face is up, and calls the caller's action last. Which side is up is not stored apart: it
 * is read from the visibility of lable_info.
 */
#include "screens/agent/cards/ActivityCardItem.h"

#include "app/audio/AudioManager.h"
#include "app/ui/TweenAnimationManager.h"
#include "core/CoroutineHelper.h"
#include "engine/world/SceneObject.h"
#include "rules/progress/offers/CardTexts.h"
#include "screens/arsenal/showing/WeaponView.h"

FIELDS(ActivityCardItem, lable_info, glable_bg, icon, gloader_item, title, text_num, btn_ads, Effect_Face,
       EffectBG)

namespace {

struct QualityLook {
    const char *face, *ground; ///< effects
    UISound sound;
};

QualityLook LookOf(CardQuality quality) {
    switch (quality) {
    case CardQuality::Gold: return {"particles/UI/jinKa", "particles/UI/JinDi", UISound::CardGold};
    case CardQuality::Purple: return {"particles/UI/ZiKa", "particles/UI/ZiDi", UISound::CardPurple};
    default: return {"particles/UI/LanKa", "particles/UI/LanDi", UISound::CardBlue};
    }
}

// Leaves the holder with the given effect alone: the old one is destroyed first, and a null
// `effect` just empties and hides the holder.
void Put(ui::Holder& holder, const char* effect) {
    if (SceneObject* old = holder.Held())
        old->Destroy();
    if (effect)
        HoldEffect(holder, effect);
    holder.SetVisible(effect != nullptr);
}

} // namespace

ActivityCardItem::~ActivityCardItem() {
    for (const Ref<ui::Holder>& holder : {Effect_Face, EffectBG})
        if (SceneObject* effect = holder ? holder->Held() : nullptr)
            effect->Destroy();
}

void ActivityCardItem::Init(Card card) {
    card_ = std::move(card);
    icon->SetIcon(CardTexts::GetCardUrl(static_cast<int>(card_->quality)));
    gloader_item->SetIcon(card_->url);
    title->SetText(CardTexts::AgentCardDesc(card_.get()));
    text_num->SetText(CardTexts::GetCardValueDesc(card_.get()));
    ShowSides(0, true);
    Dim();
    SetInReach(false);
    SetVisible(true);
}

void ActivityCardItem::Turn(bool faceUp, const ui::Action<>& end) {
    constexpr float SecondsToSound = 0.15f;
    // In both cases `end` is not called, so a caller that waits for it has to make sure that the
    // card rests on its other side.
    if (ui::Tween::IsTweened(*lable_info) || IsFaceUp() == faceUp)
        return;
    SetInReach(false);
    if (faceUp) {
        AudioManager::Instance()->PlaySound(UISound::CardTurn);
        CoroutineHelper::StartYieldWaitSecondsCallback(
            SecondsToSound,
            [sound = LookOf(card_->quality).sound] { AudioManager::Instance()->PlaySound(sound); });
    } else {
        Dim();
    }
    ui::Tween::Run(0.f, 180.f, TweenAnimationManager::Instance()->Card_Turn_Time)
        .For(*lable_info)
        .OnStep({this, [this, faceUp](ui::Tween& tween) { ShowSides(tween.Value(), faceUp); }})
        .OnEnd({this, [this, faceUp, end] {
                    if (faceUp)
                        Shine();
                    // Comes last because `end` may call Init and give this same item its next
                    // card.
                    end();
                }});
}

// `degrees` counts from the start of the turn, whichever way it goes. Towards the face at 120, the
// back stands at 120 and the face at 120 - 180 = -60, and the face shows since 120 is past 90.
// Towards the back at 120 it is the reverse: the face stands at 120, the back at -60, and the back
// shows.
void ActivityCardItem::ShowSides(float degrees, bool toFace) {
    glable_bg->SetFlip(toFace ? degrees : degrees - 180);
    lable_info->SetFlip(toFace ? degrees - 180 : degrees);
    const bool showsFace = (degrees > 90) == toFace;
    lable_info->SetVisible(showsFace);
    glable_bg->SetVisible(!showsFace);
}

void ActivityCardItem::Shine() {
    Put(*Effect_Face, LookOf(card_->quality).face);
    Put(*EffectBG, LookOf(card_->quality).ground);
}

void ActivityCardItem::Dim() {
    Put(*Effect_Face, nullptr);
    Put(*EffectBG, nullptr);
}

// The end position of a turn to the face: the face stands at 180 - 180 = 0 and the back is hidden.
void ActivityCardItem::Open() { ShowSides(180, true); }

void ActivityCardItem::AskForFilm(bool isForFilm) { btn_ads->SetVisible(isForFilm); }

void ActivityCardItem::SetInReach(bool isInReach) {
    // Card and film button have click handlers of their own, so both are switched together.
    SetTouchable(isInReach);
    btn_ads->SetTouchable(isInReach);
}
