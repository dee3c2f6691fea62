#include "engine/ui/controls/Button.h"

namespace ui {

void Button::Press(bool isDown) {
    isDown_ = isDown;
    ShowState();
}

void Button::SetReady(bool isReady) {
    isReady_ = isReady;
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

bool Button::NeedsALook() const {
    const Controller* look = FindController("look");
    const auto shows = [look](const char* page) { return look->Page() == look->Find(page); };
    return look && look->Count() > 0 && (shows("ad") || shows("away"));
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
        touch->Turn((isEnabled_ && isReady_ ? 0 : 2) + (isDown_ ? 1 : 0));
}

/// `turns=tab.boxes`: turns the nearest controller of this name, and is chosen while that page shows.
bool Button::Link(std::string_view page) {
    const std::size_t dot = std::min(page.find('.'), page.size() - 1);
    const Group* above = Parent();
    while (above && !above->FindController(page.substr(0, dot)))
        above = above->Parent();
    turns_ = above ? above->FindController(page.substr(0, dot)) : nullptr;
    page_ = turns_ ? turns_->Find(page.substr(dot + 1)) : -1;
    if (page_ < 0) {
        turns_ = nullptr;
        return false;
    }
    const auto show = [this] { SetChosen(turns_->Page() == page_); };
    turns_->turned_.Add({this, show});
    show();
    return true;
}

bool Button::Apply(const Setting& setting) {
    switch (setting.key) {
    case Key::Main: isMain_ = setting.number != 0; return true;
    case Key::Back: isBack_ = setting.number != 0; return true;
    case Key::Switch: isSwitch_ = true; return true;
    case Key::Turns: return Link(setting.text);
    default: return Group::Apply(setting);
    }
}

bool AnswersKeys(const Group& group) {
    if (!group.IsVisible())
        return false;
    if (const auto* button = dynamic_cast<const Button*>(&group))
        return button->IsMain() || button->IsBack();
    return std::ranges::any_of(group.Children(), [](const auto& child) {
        const auto* inner = dynamic_cast<const Group*>(child.get());
        return inner && AnswersKeys(*inner);
    });
}

} // namespace ui
