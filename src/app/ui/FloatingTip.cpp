/*
 * Adds a centred text to a window, lets a tween move and fade it for its whole life, then frees it
 * and calls the given action.
 */
#include "app/ui/FloatingTip.h"

#include "engine/ui/Ui.h"

void ShowFloatingTip(ui::Group& window, const std::string& text, PanelAction end) {
    constexpr const char* Name = "FloatingTip";
    ui::Group& tip = window.Add(ui::Build("Common/FloatingTip"));
    tip.name = Name;
    tip.SetOrder(1000);
    tip.SetText(text);
    const glm::vec2 size = window.Size();
    tip.SetX((size.x - tip.Size().x) / 2);
    const auto show = [tip = Ref<ui::Group>(&tip)](ui::Tween& tween) {
        const auto& all = tip->Parent()->Children();
        // Siblings of the same name further back in the list are newer tips. Each lifts this one
        // by its height: with a height of 50 and two newer tips, a tween value of 360 puts it at
        // 260.
        const auto newer = std::count_if(all.begin() + tip->Parent()->IndexOf(*tip) + 1, all.end(),
                                         [](const auto& each) { return each->name == Name; });
        tip->SetY(tween.Value() - tip->Size().y * static_cast<float>(newer));
        tip->SetAlpha(1 - 0.75f * tween.Share());
    };
    ui::Tween::Run(size.y / 5 * 2, size.y / 3, 2.75f)
        .For(tip)
        .OnStep(show)
        .OnEnd([tip = Ref<ui::Group>(&tip), end = std::move(end)] {
            tip->Free();
            if (end)
                end();
        });
}
