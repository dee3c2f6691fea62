#include "engine/ui/contents/ProgressBar.h"

namespace ui {

bool ProgressBar::Apply(const Setting& setting) {
    switch (setting.key) {
    case Key::Value: SetValue(setting.number); return true;
    case Key::Full: SetFull(setting.number); return true;
    default: return Group::Apply(setting);
    }
}

void ProgressBar::SetValue(float value) {
    Tween::StopAll(*this);
    value_ = value;
    ShowValue();
}

void ProgressBar::SetFull(float full) {
    full_ = full;
    ShowValue();
}

Tween& ProgressBar::TweenTo(float value, float seconds) {
    Tween::StopAll(*this);
    return Tween::Run(value_, value, seconds).For(*this).OnStep({this, [this](Tween& tween) {
                                                                     value_ = tween.Value();
                                                                     ShowValue();
                                                                 }});
}

/// A sliver stays as long as anything is left.
void ProgressBar::ShowValue() {
    constexpr float sliver = 4; // points
    Object* bar = Find("bar");
    if (!bar)
        return;
    const float share = full_ > 0 ? std::clamp(value_ / full_, 0.f, 1.f) : 0;
    const float length = std::max(bar->Size().x, bar->Size().y);
    const float least = share > 0 && length > sliver ? sliver / length : 0;
    bar->Apply({Key::Share, std::max(share, least)});
}

} // namespace ui
