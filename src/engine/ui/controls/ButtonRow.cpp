#include "engine/ui/controls/ButtonRow.h"

#include "engine/ui/contents/Text.h"

namespace ui {

bool ButtonRow::Apply(const Setting& setting) {
    if (setting.key != Key::Gap)
        return Group::Apply(setting);
    gap_ = setting.number;
    return true;
}

void ButtonRow::Arrange(glm::vec2 room) {
    Group::Arrange(room);
    growth_ = height_ - rect_.size.y;
    if (std::isnan(place_.y.near))
        rect_.at.y -= growth_;
    rect_.size.y = height_;
}

void ButtonRow::ArrangeChildren(glm::vec2 room) {
    std::vector<Object*> buttons;
    std::vector<Text*> titles;
    for (const auto& child : Children())
        if (child->IsVisible()) {
            buttons.push_back(child.get());
            if (const auto* group = dynamic_cast<const Group*>(child.get()))
                if (auto* title = dynamic_cast<Text*>(group->Find("title")))
                    titles.push_back(title);
        }
    const auto count = static_cast<float>(buttons.size());
    const auto arrange = [&](float width, float mostSize) {
        for (Text* title : titles)
            title->LimitSize(mostSize);
        for (Object* button : buttons) {
            button->place_ = Box::Whole();
            button->Arrange({width, room.y});
        }
    };
    const float width = (room.x - (count - 1) * gap_) / std::max(1.f, count);
    arrange(width, Text::NoLimit);
    const bool fits = std::ranges::none_of(
        titles, [](const Text* title) { return title->Fitted().isCut || title->Fitted().isSplit; });
    if (!fits)
        arrange(room.x, Text::NoLimit);
    float least = Text::NoLimit;
    for (const Text* title : titles)
        least = std::min(least, title->Fitted().size);
    arrange(fits ? width : room.x, least);
    for (std::size_t i = 0; i < buttons.size(); ++i)
        buttons[i]->rect_.at = fits ? glm::vec2(static_cast<float>(i) * (width + gap_), 0)
                                    : glm::vec2(0, (count - 1 - static_cast<float>(i)) * (room.y + gap_));
    height_ = fits ? room.y : count * room.y + (count - 1) * gap_;
}

} // namespace ui
