#include "screens/fight/signs/KillNodePanel.h"

#include "app/ui/TweenAnimationManager.h"
#include "engine/ui/Ui.h"
#include "screens/fight/signs/ShortLived.h"

namespace {

/// Of the window's size. The kill camera looks at the wound, with the victim's head well above the middle.
constexpr glm::vec2 AboveTheVictim(0.5f, 0.17f);

} // namespace

void KillNodePanel::OnInit() {
    EngineNotifications::KillitemAction.Add({this, &KillNodePanel::KillItemCallBack});
    EngineNotifications::KillItemHurtNumAction.Add({this, &KillNodePanel::HurtNumShow});
}

void KillNodePanel::OnDestroyed() {
    EngineNotifications::KillitemAction.Remove({this, &KillNodePanel::KillItemCallBack});
    EngineNotifications::KillItemHurtNumAction.Remove({this, &KillNodePanel::HurtNumShow});
    FairyUIBase::OnDestroyed();
}

void KillNodePanel::KillItemCallBack(const KillTipElement& element) {
    if (curKillTipItem)
        return;
    ui::Group& banner = mainUI->Add(ui::Build("Fight/KillTipItem"));
    curKillTipItem = &banner.Scene().Add<KillTipItem>();
    auto& icon = banner.Get<ui::Loader>("icon");
    icon.SetIcon(element.icon);
    icon.SetVisible(!element.icon.empty());
    banner.Get<ui::Text>("text_desc").SetText(element.desc.empty() ? "" : TranslateText(element.desc));
    banner.SetPosition(mainUI->Size() * AboveTheVictim - banner.Size() / 2.f);
    banner.Get<ui::Transition>(element.icon.empty() ? "kill" : "show").Play();
}

void KillNodePanel::HurtNumShow(int amount, bool critical, glm::vec3 place) {
    const TweenAnimationManager& tuning = *TweenAnimationManager::Instance();
    const glm::vec2 room = mainUI->Size();
    glm::vec2 from = mainUI->FromScreen(place);
    from.x += from.x > room.x / 2 ? -room.x / 8 : room.x / 8;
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
    fly(from, up, tuning.HurtNum_FirstFlyTime, true)
        .OnEnd({&number, [fly, up, away, &number, seconds = tuning.HurtNum_SecondFlyTime] {
                    fly(up, away, seconds, false).OnEnd({&number, &ui::Object::Free});
                }});
}
