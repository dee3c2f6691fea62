#include "engine/ui/controls/Slider.h"

#include "engine/ui/files/Kit.h"

namespace ui {

void Slider::ShowValue() {
    ProgressBar::ShowValue();
    Changed();
}

/// The grip stands inside both ends, and the bar reaches to its middle.
void Slider::ArrangeChildren(glm::vec2 room) {
    Group::ArrangeChildren(room);
    Object* grip = Find("grip");
    if (!grip || Full() <= 0)
        return;
    const float share = std::clamp(Value() / Full(), 0.f, 1.f);
    const glm::vec2 way = room - grip->rect_.size;
    if (IsUpright())
        grip->rect_.at.y = way.y * (1 - share);
    else
        grip->rect_.at.x = way.x * share;
}

void Slider::Follow(glm::vec2 root) {
    const Object* grip = Find("grip");
    if (!IsEnabled() || !grip || !grip->IsTouchable())
        return;
    const glm::vec2 half = grip->rect_.size / 2.f, way = rect_.size - grip->rect_.size, at = FromRoot(root);
    const float share =
        IsUpright() ? 1 - (at.y - half.y) / std::max(1.f, way.y) : (at.x - half.x) / std::max(1.f, way.x);
    const float value = std::clamp(share, 0.f, 1.f) * Full();
    if (value == Value())
        return;
    SetValue(value);
    moved.Raise(value);
}

} // namespace ui
