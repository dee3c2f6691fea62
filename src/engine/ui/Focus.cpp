#include "engine/ui/Focus.h"

#include "engine/ui/Above.h"
#include "engine/ui/Root.h"
#include "engine/ui/controls/List.h"
#include "engine/ui/controls/Slider.h"
#include "engine/ui/objects/Build.h"

#include <tuple>

#include <glm/geometric.hpp>

namespace ui {

namespace {

constexpr float Outside = 6;     ///< points from the button to the outer edge of its frame
constexpr float GapCost = 4;     ///< points ahead for each one beside the way
constexpr float ScrollStep = 40; ///< points, in search of the next button of a list

std::vector<Button*> Enabled(const Root& root) {
    std::vector<Button*> buttons = root.Reachable();
    std::erase_if(buttons, [](const Button* each) { return !each->IsEnabled(); });
    return buttons;
}

/// A grip stands for its whole slider, wherever on it that is.
Rect PlaceOf(const Button& button) {
    const auto* slider = Above<Slider>(button.Parent());
    return slider ? slider->InRoot() : button.InRoot();
}

Scroll* ListAround(const Object* object) { return Above<Scroll>(object->Parent()); }

/// As it is drawn, within all that fades around it.
float AlphaOf(const Object& object) {
    return object.Alpha() * (object.Parent() ? AlphaOf(*object.Parent()) : 1);
}

/// No further than needed to see all of the button, and its cell where that fits.
void Reveal(Scroll& list, const Object& button) {
    const float room = glm::dot(list.Size(), Root::WayOf(list));
    const auto show = [&](const Object& part) {
        const Rect place = part.InRoot();
        const float from = glm::dot(list.FromRoot(place.at), Root::WayOf(list)) - Outside;
        const float end = glm::dot(list.FromRoot(place.End()), Root::WayOf(list)) + Outside;
        if (end - from <= room && (from < 0 || end > room))
            list.ScrollTo(list.Offset() + (from < 0 ? from : end - room));
    };
    const Object* cell = &button;
    while (cell->Parent() != &list)
        cell = cell->Parent();
    show(*cell);
    show(button);
}

/// From their middles. Infinite unless it lies at least as far ahead as beside the way: then another arrow
/// leads there. So it does to what stands above or below and is only wider. The farther beside, the farther
/// it seems.
float Distance(const Rect& from, const Rect& to, glm::vec2 way) {
    const glm::vec2 between = to.Middle() - from.Middle(), across{way.y, way.x};
    const glm::vec2 halves = (from.size + to.size) / 2.f;
    const float ahead = glm::dot(between, way), aside = std::abs(glm::dot(between, across));
    const float gap = std::max(0.f, aside - std::abs(glm::dot(halves, across)));
    const bool isBeside = gap > 0 && ahead < std::abs(glm::dot(halves, way));
    return ahead > 1 && gap <= ahead && !isBeside ? glm::dot(between, between) / ahead + GapCost * gap
                                                  : std::numeric_limits<float>::infinity();
}

/// Null when none lies on that side.
Button* Nearest(const std::vector<Button*>& buttons, const Rect& from, glm::vec2 way) {
    const auto distance = [&](const Button* each) { return Distance(from, PlaceOf(*each), way); };
    const auto nearest = std::ranges::min_element(buttons, {}, distance);
    return nearest != buttons.end() && std::isfinite(distance(*nearest)) ? *nearest : nullptr;
}

/// Windows stand on the layers of the root.
const Object* WindowAround(const Object* object) {
    while (object && object->Parent() && object->Parent()->Parent() && object->Parent()->Parent()->Parent())
        object = object->Parent();
    return object;
}

/// What its own window has on that side comes before the others, and a button before those that stand in it.
Button* Nearest(const std::vector<Button*>& buttons, const Button& from, glm::vec2 way) {
    std::vector<Button*> own = buttons;
    std::erase_if(own, [&](const Button* each) { return WindowAround(each) != WindowAround(&from); });
    Button* next = Nearest(own, PlaceOf(from), way);
    if (!next)
        next = Nearest(buttons, PlaceOf(from), way);
    Button* around = next ? Above<Button>(next->Parent()) : nullptr;
    const bool isEntered = around && !StandsIn(&from, *around) && std::ranges::count(buttons, around) > 0 &&
                           std::isfinite(Distance(from.InRoot(), around->InRoot(), way));
    return isEntered ? around : next;
}

bool IsChosen(const Button& button) {
    const auto* list = Above<List>(button.Parent());
    return list && list->Chosen() >= 0 && list->IndexOfCell(button) == list->Chosen();
}

} // namespace

Button* Focus::Get() const { return frame_ && frame_->IsVisible() ? button_.Get() : nullptr; }

void Focus::Begin(Root& root) {
    const std::vector<Button*> buttons = Enabled(root);
    if (buttons.empty())
        return End();
    const glm::vec2 middle = root.InRoot().Middle(); // not in a corner, where the settings are
    const Object* window = WindowAround(&root.At(middle));
    const auto order = [&](const Button* each) {
        return std::tuple(WindowAround(each) != window, !IsChosen(*each),
                          glm::distance(each->InRoot().Middle(), middle));
    };
    Button* main = root.UnderEnter();
    Take(root, main && main->IsEnabled() ? *main : **std::ranges::min_element(buttons, {}, order));
}

bool Focus::Move(Root& root, glm::vec2 way) {
    Button* next = Next(root, Get() ? Get() : root.UnderEnter(), way);
    if (next)
        Take(root, *next);
    return next;
}

void Focus::Take(Root& root, Button& button) {
    button_ = &button;
    for (Scroll* list = ListAround(&button); list; list = ListAround(list))
        Reveal(*list, button);
    if (!frame_) {
        frame_ = &root.Add(MakeKind("picture"));
        frame_->SetIcon("focus");
        frame_->SetOrder(100000);
        frame_->SetTouchable(false);
    }
    Follow(root);
}

/// What a list has on that side comes before what lies behind the list, in sight or not.
Button* Focus::Next(Root& root, const Button* from, glm::vec2 way) {
    if (!from)
        return Nearest(Enabled(root), Rect{root.InRoot().Middle()}, way);
    const Rect place = PlaceOf(*from);
    Button* next = Nearest(Enabled(root), *from, way);
    for (Scroll* list = ListAround(from); list && !(next && StandsIn(next, *list)); list = ListAround(list))
        if (Button* hidden = NextInList(root, *list, place, way))
            return hidden;
    return next;
}

/// Scrolls until there is one, or back when there is none. A list may take its cells for others meanwhile.
Button* Focus::NextInList(Root& root, Scroll& list, Rect from, glm::vec2 way) {
    const float before = list.Offset(), step = ScrollStep * glm::dot(way, Root::WayOf(list));
    for (float offset = before; step != 0; offset = list.Offset()) {
        list.ScrollTo(offset + step);
        if (list.Offset() == offset)
            break;
        from.at -= Root::WayOf(list) * (list.Offset() - offset);
        std::vector<Button*> buttons = Enabled(root);
        std::erase_if(buttons, [&](const Button* each) { return !StandsIn(each, list); });
        if (Button* next = Nearest(buttons, from, way))
            return next;
    }
    list.ScrollTo(before);
    return nullptr;
}

void Focus::Follow(const Root& root) {
    if (!frame_)
        return;
    if (!button_ || !button_->IsOnScreen())
        return End();
    frame_->SetVisible(button_->IsEnabled() && root.IsReachable(*button_));
    frame_->SetAlpha(AlphaOf(*button_));
    const Rect place = button_->InRoot();
    frame_->SetPosition(place.at - Outside);
    frame_->SetSize(place.size + 2 * Outside);
}

void Focus::End() {
    button_ = nullptr;
    if (frame_)
        frame_->Free();
}

} // namespace ui
