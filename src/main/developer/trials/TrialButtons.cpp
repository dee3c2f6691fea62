/*
 * Places the buttons under the current UI root and not under the component, which is why it keeps
 * references to them and frees them itself.
 */
#include "main/developer/trials/TrialButtons.h"

#include "engine/ui/Root.h"
#include "engine/ui/objects/Build.h"

void TrialButtons::AddButton(const std::string& words, std::function<void()> press) {
    ui::Group& button = ui::Root::Current().Add(ui::Build("Common/Button"));
    button.name = words;
    button.SetText(words);
    // Each button sits 70 below the last: the third is at 30 + 70 * 2 = 170.
    button.SetPosition({30, 30 + 70 * buttons_.size()});
    button.SetSize({200, 50});
    button.SetOrder(10'000);
    button.SetVisible(false);
    button.clicked.Set({this, std::move(press)});
    buttons_.push_back(&button);
}

void TrialButtons::ShowButtons(bool show) const {
    for (const Ref<ui::Group>& button : buttons_)
        if (button)
            button->SetVisible(show);
}

void TrialButtons::OnDestroyed() {
    for (const Ref<ui::Group>& button : buttons_)
        if (button)
            button->Free();
}
