/*
 * Books a drop as a reward at once, then plays an icon that grows at the given place, moves to the
 * bag button and shrinks away there. The stages are chained by the end callbacks of their tweens:
 * EnemyDeadDropFly leads to Fly, Fly to Vanish, and Vanish frees the icon. Nothing in the reward
 * depends on the animation.
 */
#include "screens/fight/hud/DropFlight.h"

#include "app/ui/TweenAnimationManager.h"
#include "core/FightNews.h"
#include "rules/economy/ItemManager.h"
#include "screens/fight/hud/FightingPanel.h"

FIELDS(DropFlight, btn_bag)

namespace {

const TweenAnimationManager& Tuning() { return *TweenAnimationManager::Instance(); }

std::optional<glm::vec2> SizeOf(std::string_view item) {
    if (item == "Coin")
        return Tuning().CoinSize;
    if (item == "Diamond")
        return Tuning().DiamondSize;
    if (item == "Token")
        return Tuning().TokenSize;
    return {};
}

} // namespace

void DropFlight::OnCreated() {
    ui::Bind(*Object().Get<FightingPanel>()->mainUI, *this);
    Listen(EngineNotifications::EnemyDrop, &DropFlight::EnemyDeadDropFly);
}

void DropFlight::EnemyDeadDropFly(const GetRewardItem& drop, glm::vec3 place) {
    // Granted before there is a picture, so a flight that is cut short costs the player nothing.
    ItemManager::Instance()->AddAllReward({drop});
    ui::Group& window = *Object().Get<FightingPanel>()->mainUI;
    auto& icon = window.Add<ui::Loader>();
    icon.SetIcon(ItemManager::GetItemAniURL(drop.id));
    icon.SetPivot({0.5f, 0.5f}, true);
    // Items without a tuned size keep the one the loader has by itself.
    if (const auto size = SizeOf(drop.id))
        icon.SetSize(*size);
    icon.SetPosition(window.FromScreen(place));
    icon.SetTouchable(false);
    icon.SetScale(0);
    icon.SetAlpha(0);
    ui::Tween::Run(0.f, 1.f, Tuning().EnemyDeadDropItemShowTime)
        .For(icon)
        .OnStep({&icon,
                 [&icon](ui::Tween& way) {
                     icon.SetScale(way.Share());
                     icon.SetAlpha(way.Value());
                 }})
        .OnEnd({this, [this, &icon] { Fly(icon); }});
}

void DropFlight::Fly(ui::Object& icon) {
    const glm::vec2 bag = btn_bag->To(*icon.Parent(), btn_bag->Size() / 2.f);
    icon.MoveTo(bag, Tuning().EnemyDeadDropFlyTime)
        .With(Tuning().EnemyDeadDropEase)
        .OnEnd({this, [this, &icon] { Vanish(icon); }});
}

void DropFlight::Vanish(ui::Object& icon) {
    ui::Tween::Run(1.f, 0.f, Tuning().EnemyDeadDropItemHideTime)
        .For(icon)
        .OnStep({&icon,
                 [&icon](ui::Tween& way) {
                     icon.SetScale(way.RemainingShare());
                     icon.SetAlpha(way.Value());
                 }})
        .OnEnd({&icon, &ui::Object::Free});
    // Only a button at rest is pulsed. When a second drop lands while the button is still
    // enlarged, its scale is not 1 and the running pulse goes on alone.
    if (btn_bag->Scale() == glm::vec2(1))
        PulseBag();
}

void DropFlight::PulseBag() {
    const float seconds = Tuning().EnemyDeadDropBagShowTime;
    // Up to 1.25 and back, with the same time for each way. The return to exactly 1 is what lets
    // Vanish start the next pulse.
    btn_bag->ScaleTo(glm::vec2(1.25f), seconds).OnEnd({btn_bag.Get(), [bag = btn_bag, seconds] {
                                                           bag->ScaleTo(glm::vec2(1), seconds);
                                                       }});
}
