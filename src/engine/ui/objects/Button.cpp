#include "engine/ui/objects/Button.h"

namespace ui {

void Button::Press(bool isDown) {
    isDown_ = isDown;
    ShowState();
}

void Button::SetEnabled(bool isEnabled) {
    isEnabled_ = isEnabled;
    ShowState();
}

void Button::SetChosen(bool isChosen) {
    isChosen_ = isChosen;
    if (Controller* chosen = FindController("chosen"))
        chosen->Turn(isChosen ? 1 : 0);
}

void Button::Click() {
    if (!isEnabled_)
        return;
    const Ref<Controller> controller = turns_;
    const int page = page_;
    if (isSwitch_)
        SetChosen(!isChosen_);
    clicked.Raise(*this);
    if (controller)
        controller->Turn(page);
}

void Button::ShowState() {
    if (Controller* touch = FindController("touch"))
        touch->Turn((isEnabled_ ? 0 : 2) + (isDown_ ? 1 : 0));
}

bool Button::Apply(const Setting& setting) {
    switch (setting.key) {
    case Key::Main: isMain_ = true; return true;
    case Key::Back: isBack_ = true; return true;
    case Key::Switch: isSwitch_ = true; return true;
    default: return Group::Apply(setting);
    }
}

} // namespace ui
