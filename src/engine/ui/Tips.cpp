#include "engine/ui/Tips.h"

#include "engine/ui/Above.h"
#include "engine/ui/Root.h"
#include "engine/ui/contents/Text.h"
#include "engine/ui/objects/Build.h"

namespace ui {

namespace {

constexpr float Patience = 0.4f; ///< seconds
constexpr float Edge = 8, Arrow = 14;

/// The topmost one there that is cut.
const Text* FindCut(const Group& group, glm::vec2 point) {
    for (std::size_t i = group.Children().size(); i-- > 0;) {
        const Object& child = *group.Children()[i];
        if (!group.IsInSight(child) || child.Alpha() <= 0)
            continue;
        if (const auto* inner = dynamic_cast<const Group*>(&child))
            if (const Text* found = FindCut(*inner, point))
                return found;
        const auto* text = dynamic_cast<const Text*>(&child);
        if (text && text->Fitted().isCut && Rect{{0, 0}, text->Size()}.Has(text->FromRoot(point)))
            return text;
    }
    return nullptr;
}

} // namespace

void Tips::Follow(Root& root, glm::vec2 pointer, float seconds) {
    if (tip_ && !(text_ && text_->IsOnScreen()))
        return Hide();
    const float before = std::exchange(rest_, rest_ + seconds);
    if (before >= Patience || rest_ < Patience)
        return;
    const Object& top = root.At(pointer);
    const Text* text = FindCut(root, pointer);
    if (text && StandsIn(text, top)) // nothing covers it
        Show(root, *text);
}

void Tips::Hide() {
    rest_ = 0;
    if (tip_)
        tip_->Free();
}

void Tips::Show(Root& root, const Text& text) {
    Group& tip = root.Add(Build("Common/Tooltip"));
    tip_ = &tip;
    text_ = &text;
    tip.SetOrder(100000);
    tip.SetTouchable(false);
    tip.Apply({Key::Markup, text.HasMarkup() ? 1.f : 0.f});
    tip.SetText(text.GetText());
    const glm::vec2 place =
        text.ToRoot({text.Size().x / 2, 0}) - glm::vec2(tip.Size().x / 2, tip.Size().y + Arrow);
    tip.SetPosition(glm::clamp(place, glm::vec2(Edge), glm::max(root.Size() - tip.Size() - Edge, Edge)));
}

} // namespace ui
