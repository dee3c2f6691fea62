/*
 * Fills, reveals and converts the card of one prize. Prepare must run first: it keeps the prize,
 * hides the card and, for a new prize of Epic quality or better, makes the two lights. Reveal
 * plays a plain transition in place when a light is missing; otherwise the card starts large on
 * the stage and Settle brings it home. ShowConversion works on the prize that Prepare kept.
 */
#include "screens/economy/boxes/BoxPrize.h"

#include "app/Reward.h"
#include "app/audio/AudioManager.h"
#include "rules/arsenal/gear/EquipmentManager.h"
#include "rules/arsenal/gear/GearLooks.h"
#include "rules/economy/ItemManager.h"
#include "rules/economy/draws/LotteryManager.h"
#include "screens/arsenal/showing/WeaponView.h"
#include "screens/economy/boxes/BoxViews.h"

FIELDS(SupplyBoxPriManager, Burstlight_first1, Burstlight_first2, Spinlight_loop)
FIELDS(BoxPrize, gloader_di, icon, gloader_item, title, text_num, text_name, Ggraph_effect1, Ggraph_effect2,
       show, show1, conversion)

namespace {

constexpr float LightDegreesPerSecond = 24, ScaleOnStage = 1.7f, SecondsToSettle = 0.25f;

// Answers null when no effect could be made, and Reveal then takes the plain way.
SupplyBoxPriManager* LightIn(ui::Holder& holder, EquipmentQuality quality) {
    holder.SetVisible(true);
    SceneObject* light =
        HoldEffect(holder, quality == EquipmentQuality::Legendary ? "particles/UI/Boxequip_gold"
                                                                  : "particles/UI/Boxequip_purple");
    return light ? light->Get<SupplyBoxPriManager>() : nullptr;
}

} // namespace

void SupplyBoxPriManager::HideAll() const {
    ShowEffect1(false);
    ShowEffect2(false);
    ShowSpinlight_loop(false);
}

void SupplyBoxPriManager::OnFrame() {
    // Scaled by the frame time, so the speed does not hang on the frame rate: a frame of 0.05
    // seconds turns the light by 1.2 degrees.
    const float roll = LightDegreesPerSecond * GetWorld().clock.delta;
    Object().place.SetLocalAngles(Object().place.Local().Angles() - glm::vec3(0, 0, roll));
}

void BoxPrize::Prepare(const ItemSnatch& prize) {
    prize_ = prize;
    self->SetVisible(false);
    gloader_di->SetIcon(GearLooks::GetItemUrl(prize.quality));
    icon->SetIcon(PictureInBox(prize));
    // Without an item type the prize is a piece of gear, which counts as 1 whatever its count
    // says.
    title->SetText(prize.item == ItemType::None ? 1 : prize.count);
    text_name->SetText(LotteryManager::GetItemName(prize));
    // Relies on the order of EquipmentQuality, in which the better qualities stand higher.
    if (prize.quality >= EquipmentQuality::Epic && !prize.isHave) {
        behind_ = LightIn(*Ggraph_effect1, prize.quality);
        before_ = LightIn(*Ggraph_effect2, prize.quality);
    }
}

void BoxPrize::Reveal(glm::vec2 stage, const std::function<void()>& end) const {
    AudioManager::Instance()->PlaySound(UISound::RankUp);
    self->SetVisible(true);
    if (!behind_ || !before_)
        return show->Play([end] { end(); });
    // The card's own place has to be read before it is moved, as Settle needs it for the way back.
    const glm::vec2 home = self->Position();
    self->ToFront();
    // Half the size is taken off to centre the card: one of 200 by 300 for a stage at (500, 400)
    // is put at (400, 250).
    self->SetPosition(stage - self->Size() / 2.f);
    self->SetScale(ScaleOnStage);
    behind_->ShowEffect1(true);
    before_->ShowEffect2(true);
    // The callback holds copies of the card, the place and end, so it does not depend on this
    // object or the caller's references still being there.
    show1->Play([card = *this, home, end] { card.Settle(home, end); });
}

void BoxPrize::Settle(glm::vec2 home, const std::function<void()>& end) const {
    self->ScaleTo(glm::vec2(1), SecondsToSettle);
    self->MoveTo(home, SecondsToSettle).OnEnd([card = *this, end](ui::Tween&) {
        // HideAll also puts out the spinning light, so it must come before that light is lit. Only
        // the light behind the card goes on; the holder in front is hidden.
        card.behind_->HideAll();
        card.before_->HideAll();
        card.behind_->ShowSpinlight_loop(true);
        card.Ggraph_effect2->SetVisible(false);
        end();
    });
}

// Does nothing for a prize that was not owned before, so a caller need not sort the cards.
void BoxPrize::ShowConversion() const {
    if (!prize_.isHave)
        return;
    const GetRewardItem paid = EquipmentManager::GetDuihuanUrl(prize_.quality);
    gloader_item->SetIcon(ItemManager::GetItemAniURL(paid.id));
    text_num->SetText(paid.getCount);
    conversion->Play();
}
