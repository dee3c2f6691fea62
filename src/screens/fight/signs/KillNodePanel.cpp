/*
 * Turns two notifications into short-lived signs inside one window. A kill adds a banner, which
 * its KillTipItem frees after a while; a hit adds a number that flies in two stretches and frees
 * itself at the end of the second. Banners exclude each other through curKillTipItem, while
 * numbers share no state and may fly side by side.
 */
#include "screens/fight/signs/KillNodePanel.h"

#include "app/ModeRules.h"
#include "app/ui/TweenAnimationManager.h"
#include "core/FightNews.h"
#include "core/ModeNews.h"
#include "engine/ui/Ui.h"
#include "screens/fight/signs/ShortLived.h"
#include "screens/fight/signs/Views.h"

namespace {

/// Of the window's size. The kill camera looks at the wound, with the victim's head well above the middle.
constexpr glm::vec2 AboveTheVictim(0.5f, 0.17f);

} // namespace

void KillNodePanel::OnInit() {
    Listen(EngineNotifications::KillitemAction, &KillNodePanel::KillItemCallBack);
    Listen(EngineNotifications::KillItemHurtNumAction, &KillNodePanel::HurtNumShow);
}

void KillNodePanel::KillItemCallBack(const KillTipElement& element) {
    // Nothing here resets the reference; it empties when the item goes with its banner, which lets
    // the next one in.
    if (curKillTipItem)
        return;
    const auto banner = ui::AddView<KillBanner>(*mainUI);
    curKillTipItem = &banner.self->Scene().Add<KillTipItem>();
    banner.icon->SetIcon(element.icon);
    banner.icon->SetVisible(!element.icon.empty());
    banner.text_desc->SetText(TranslateText(element.desc));
    banner.text_desc->SetVisible(!element.desc.empty());
    // Puts the middle of the banner on the point: in a window of 1280 by 720 that is (640, 122.4).
    banner.self->SetPosition(mainUI->Size() * AboveTheVictim - banner.self->Size() / 2.f);
    (element.icon.empty() ? banner.kill : banner.show)->Play();
}

void KillNodePanel::HurtNumShow(int amount, bool critical, glm::vec3 place) {
    if (!ModeRules::Current().showsDamage)
        return;
    const TweenAnimationManager& tuning = *TweenAnimationManager::Instance();
    const glm::vec2 room = mainUI->Size();
    glm::vec2 from = mainUI->FromScreen(place);
    // An eighth of the width towards the middle, clear of the wound: of 1280, 900 becomes 740 and
    // 300 becomes 460.
    from.x += from.x > room.x / 2 ? -room.x / 8 : room.x / 8;
    // First a fifth of the height up from the start, then to a fixed height: of 720, from 400 to
    // 256 and on to 144.
    const glm::vec2 up(from.x, from.y - room.y / 5), away(from.x, room.y / 5);

    auto& number = mainUI->Add<ui::Text>();
    number.SetColour(critical ? tuning.HurtNum_IsCriticalColor : tuning.HurtNum_NormalColor);
    number.SetFontSize(static_cast<float>(critical ? tuning.HurtNum_IsCritical : tuning.HurtNum_Normal));
    number.SetOutline(tuning.strokeColor, 2);
    number.SetText(amount);
    number.SetPosition(from);
    number.SetAlpha(0);

    const auto fly = [&](glm::vec2 begin, glm::vec2 end, float seconds, bool comes) -> ui::Tween& {
        return ui::Tween::Run(begin, end, seconds)
            .For(number)
            .With(tuning.KillNum_show_TweenEase)
            .OnStep({&number, [&number, comes](ui::Tween& way) {
                         number.SetPosition(way.Value2());
                         number.SetAlpha(comes ? way.Share() : way.RemainingShare());
                     }});
    };
    // The handler runs after this function has returned, so it copies fly, up and away. For the
    // same reason fly may refer to nothing local, only to what number and tuning refer to.
    fly(from, up, tuning.HurtNum_FirstFlyTime, true)
        .OnEnd({&number, [fly, up, away, &number, seconds = tuning.HurtNum_SecondFlyTime] {
                    fly(up, away, seconds, false).OnEnd({&number, &ui::Object::Free});
                }});
}
