// How the root gives touches, the wheel and keys to what they mean.
#include "engine/input/Input.h"
#include "engine/picture/Target.h"
#include "engine/ui/Above.h"
#include "engine/ui/Arrows.h"
#include "engine/ui/Root.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/controls/List.h"
#include "engine/ui/controls/Slider.h"
#include "engine/ui/controls/TextInput.h"
#include "engine/world/World.h"

#include <tuple>

#include <glm/geometric.hpp>

namespace ui {

namespace {

constexpr float DragBegins = 10; ///< points a finger may shake within a click
constexpr float WheelStep = 60;  ///< points a notch
constexpr float KeyStep = 0.05f; ///< of a slider's way, by an arrow

Button* First(const std::vector<Button*>& reachable, bool (Button::*isMeant)() const) {
    const auto found = std::ranges::find_if(reachable, isMeant);
    return found == reachable.end() ? nullptr : *found;
}

/// Of a list, where each cell may have one, the first that can be pressed.
Button* Main(const std::vector<Button*>& reachable) {
    Button* main = First(reachable, &Button::IsMain);
    const List* list = main ? Above<List>(main->Parent()) : nullptr;
    if (!list)
        return main;
    const auto order = [list](const Button* each) {
        const bool isMeant = each->IsMain() && Above<List>(each->Parent()) == list;
        return std::tuple(!isMeant, !each->IsEnabled(), list->IndexOfCell(*each));
    };
    return *std::ranges::min_element(reachable, {}, order);
}

/// Those of the window whose button Enter means, or else the topmost that has any.
Arrows* ArrowsOf(const std::vector<Button*>& reachable) {
    const auto around = [](const Button* button) -> Arrows* {
        for (const Group* above = button; above; above = above->Parent())
            for (const std::unique_ptr<Object>& child : above->Children())
                if (auto* arrows = dynamic_cast<Arrows*>(child.get()))
                    return arrows;
        return nullptr;
    };
    if (const Button* main = First(reachable, &Button::IsMain))
        return around(main);
    for (const Button* button : reachable)
        if (Arrows* arrows = around(button))
            return arrows;
    return nullptr;
}

} // namespace

Object& Root::At(glm::vec2 point) const {
    Settle();
    Object* hit = const_cast<Root*>(this)->Hit(screenFrame.ToScreen(point), screenFrame);
    return hit ? *hit : const_cast<Root&>(*this);
}

void Root::ReadInput() {
    Resize(picture::ScreenSize());
    input_.HoldsMouse() ? presses_.Forget() : presses_.Follow(*this, world_.clock.realNow);
    ShowUnseen();
    const auto toPoint = [&](glm::vec2 pixel) {
        return screenFrame.FromScreen({pixel.x, static_cast<float>(pixels_.y) - pixel.y});
    };
    std::array<Slot, 5> slots;
    for (const input::Touch& touch : input_.Touches()) {
        const auto index = static_cast<std::size_t>(touch.finger);
        if (index >= slots.size())
            continue;
        const glm::vec2 place = toPoint(touch.place);
        slots[index] = {touch.finger, &At(place)};
        auto& finger = fingers_[index];
        if (touch.phase == input::Phase::Began || !finger) {
            finger = std::make_unique<Finger>();
            finger->number = touch.finger;
            Press(*finger, place);
        } else {
            Move(*finger, place);
        }
        Hold(*finger);
        if (touch.phase == input::Phase::Ended || touch.phase == input::Phase::Cancelled) {
            const std::unique_ptr<Finger> lifted = std::move(finger);
            Lift(*lifted, touch.phase == input::Phase::Ended);
        }
    }
    slots_ = slots;
    const float seconds = world_.clock.realDelta;
    for (const Ref<Scroll>& scroll : std::vector(gliding_))
        if (scroll)
            scroll->Glide(seconds);
    std::erase_if(gliding_, [](const auto& scroll) { return !scroll || scroll->speed_ == 0; });
    if (input_.Wheel() != 0)
        if (Scroll* scroll = Above<Scroll>(&At(toPoint(input_.Pointer())))) {
            scroll->ScrollTo(scroll->Offset() - input_.Wheel() * WheelStep);
            presses_.Scroll(*this);
        }
    const glm::vec2 pointer = toPoint(input_.Pointer());
    const bool isTouched = input_.HoldsMouse() || !input_.Touches().empty() || input_.Wheel() != 0;
    if (isTouched || std::exchange(pointer_, pointer) != pointer) {
        tips_.Hide();
        focus_.End();
    } else {
        tips_.Follow(*this, pointer, seconds);
        focus_.Follow(*this);
    }
    ReadKeys();
}

void Root::ShowUnseen() {
    Button* const unseen = presses_.Unseen(world_.clock.realNow);
    if (unseen_.Get() == unseen)
        return;
    if (unseen_)
        unseen_->SetReady(true);
    unseen_ = unseen;
    if (unseen)
        unseen->SetReady(false);
}

void Root::ReadKeys() {
    if (TextInput* writing = TextInput::writing.Get(); writing && !writing->IsOnScreen())
        writing->End(); // its window has been hidden
    for (const input::Typing& typing : input_.Typed())
        if (TextInput* writing = TextInput::writing.Get())
            world_.Try(*writing, [&] { writing->Type(typing); });
    if (input_.Caret() || input_.HoldsMouse())
        return;
    for (const auto& [key, way] :
         {std::pair("left", glm::vec2(-1, 0)), {"right", {1, 0}}, {"up", {0, -1}}, {"down", {0, 1}}})
        if (input_.IsPressed(key))
            PressArrow(way);
    if (input_.IsPressed("back"))
        PressBy(Presses::By::Escape, First(Reachable(), &Button::IsBack));
    if (input_.IsPressed("confirm"))
        PressBy(Presses::By::Enter, UnderEnter());
}

/// A grip that wears the frame goes along its slider. Otherwise the frame and the window's own meaning of the
/// keys each take what the other has no use for.
void Root::PressArrow(glm::vec2 way) {
    presses_.Choose();
    const Object* grip = focus_.Get();
    if (const Ref<Slider> slider = Above<Slider>(focus_.Get());
        slider && (slider->IsUpright() ? way.y : way.x) != 0) {
        const glm::vec2 step = way * KeyStep * (slider->Size() - grip->Size());
        world_.Try(*slider, [&] { slider->Follow(grip->InRoot().Middle() + step); });
        if (slider)
            world_.Try(*slider, [&] { slider->released.Raise(); });
        return;
    }
    if (focus_.Get() && focus_.Move(*this, way))
        return;
    Arrows* arrows = ArrowsOf(Reachable());
    bool isUsed = arrows;
    if (arrows)
        world_.Try(*arrows, [&] { arrows->pressed.Raise(way, isUsed); });
    if (isUsed)
        focus_.End();
    else if (!focus_.Get() && !(arrows && focus_.Move(*this, way)))
        focus_.Begin(*this);
}

/// Where its middle belongs to a button that stands in it, a corner will do.
bool Root::IsReachable(const Button& button) const {
    const Rect place = button.InRoot();
    for (const glm::vec2 share : {glm::vec2(0.5f), {0.1f, 0.1f}, {0.9f, 0.1f}, {0.1f, 0.9f}, {0.9f, 0.9f}}) {
        const Button* hit = Above<Button>(&At(place.at + place.size * share));
        if (hit == &button || !StandsIn(hit, button))
            return hit == &button;
    }
    return false;
}

std::vector<Button*> Root::Reachable() const {
    std::vector<Button*> found;
    const auto look = [&](const auto& self, const Group& group) -> void {
        for (std::size_t i = group.Children().size(); i-- > 0;) {
            auto* inner = dynamic_cast<Group*>(group.Children()[i].get());
            if (!inner || !inner->IsVisible())
                continue;
            auto* button = dynamic_cast<Button*>(inner);
            if (button && IsReachable(*button))
                found.push_back(button);
            self(self, *inner);
        }
    };
    look(look, *this);
    return found;
}

glm::vec2 Root::WayOf(const Scroll& list) { return list.isSideways_ ? glm::vec2(1, 0) : glm::vec2(0, 1); }

/// What the arrow keys have reached comes first. When that is chosen already, what follows on the choice is
/// next.
Button* Root::UnderEnter() const {
    const std::vector<Button*> reachable = Reachable();
    Button *reached = focus_.Get(), *main = Main(reachable);
    if (std::ranges::find(reachable, reached) == reachable.end())
        return main;
    const bool isDone = reached->IsChosen() && !reached->isSwitch_;
    return isDone && main && main->IsEnabled() ? main : reached;
}

void Root::PressBy(Presses::By key, Button* button) {
    const double now = world_.clock.realNow;
    if (button)
        Click(*button, {key, now, button->InRoot().Middle()});
    else
        presses_.Add({key, now}, nullptr, false);
}

void Root::Came(Object& what, bool waits) { presses_.Came(what, world_.clock.realNow, waits); }
void Root::Renew(const Object& button) { presses_.Renew(button, world_.clock.realNow); }
bool Root::TakesPress(const Object& hit) {
    presses_.Follow(*this, world_.clock.realNow);
    return presses_.IsMeant(hit, {Presses::By::Finger, world_.clock.realNow});
}

void Root::Press(Finger& finger, glm::vec2 place) {
    finger.held = &At(place);
    finger.begin = finger.last = place;
    finger.began = world_.clock.realNow;
    for (Object* each = finger.held.Get(); each; each = each->Parent())
        finger.all.emplace_back(each);
    if (TextInput* writing = TextInput::writing.Get(); writing && writing != finger.held.Get())
        writing->End();
    if (auto* scroll = Above<Scroll>(finger.held.Get())) {
        scroll->speed_ = 0;
        if (finger.number == 0 && scroll->HasBarAt(place)) {
            finger.scrolls = scroll;
            finger.isOnBar = true;
            finger.all.clear();
            return scroll->DragBar(place);
        }
    }
    if (auto* button = Above<Button>(finger.held.Get()); button && TakesPress(*button))
        button->Press(true);
    finger.slides = Above<Slider>(finger.held.Get());
    for (const Ref<Object>& each : finger.all)
        if (each) {
            world_.Try(*each, [&] { each->touchBegan.Raise({finger.number, place, {0, 0}}); });
            if (each)
                each->BeginGestures();
        }
    if (finger.slides)
        world_.Try(*finger.slides, [&] { finger.slides->Follow(place); });
}

void Root::Move(Finger& finger, glm::vec2 place) {
    const glm::vec2 way = place - std::exchange(finger.last, place);
    if (finger.isOnBar)
        return finger.scrolls ? finger.scrolls->DragBar(place) : void();
    if (way == glm::vec2(0)) {
        if (finger.scrolls) // it does not glide after a rest
            finger.scrolls->Drag(way, world_.clock.realDelta);
        return;
    }
    if (finger.slides)
        world_.Try(*finger.slides, [&] { finger.slides->Follow(place); });
    else if (!finger.scrolls && glm::distance(place, finger.begin) > DragBegins)
        if (auto* scroll = Above<Scroll>(finger.held.Get()); scroll && scroll->Most() > 0) {
            finger.scrolls = scroll;
            if (auto* button = Above<Button>(finger.held.Get()))
                button->Press(false);
        }
    if (finger.scrolls)
        finger.scrolls->Drag(way, world_.clock.realDelta);
    for (const Ref<Object>& each : finger.all)
        if (each) {
            world_.Try(*each, [&] { each->touchMoved.Raise({finger.number, place, way}); });
            if (each && !finger.scrolls)
                world_.Try(*each, [&] { each->MoveGestures(way, world_.clock.realDelta); });
        }
}

/// A finger that stays counts for long presses.
void Root::Hold(Finger& finger) {
    for (const Ref<Object>& each : finger.all)
        if (each && !finger.scrolls)
            world_.Try(*each, [&] { each->HoldGestures(world_.clock.realDelta); });
}

void Root::Lift(Finger& finger, bool clicks) {
    Object* held = finger.held.Get();
    auto* button = Above<Button>(held);
    clicks &= held && !finger.scrolls && &At(finger.last) == held;
    if (button)
        button->Press(false);
    if (finger.scrolls)
        gliding_.push_back(finger.scrolls);
    for (const Ref<Object>& each : finger.all)
        if (each) {
            world_.Try(*each, [&] { each->touchEnded.Raise({finger.number, finger.last, {0, 0}}); });
            if (each)
                world_.Try(*each, [&] { each->EndGestures(); });
        }
    if (finger.slides)
        world_.Try(*finger.slides, [&] { finger.slides->released.Raise(); });
    if (clicks && finger.held)
        Click(*held, {Presses::By::Finger, finger.began, finger.last});
}

/// What a handler presses by `Tap` is meant as the press that has called it.
void Root::Click(Object& object, const Presses::One& press) {
    if (clicking_)
        return Reach(object);
    presses_.Follow(*this, world_.clock.realNow);
    const bool isMeant = presses_.IsMeant(object, press);
    presses_.Add(press, &object, isMeant);
    if (!isMeant)
        return;
    pressing.Raise(object, press.place);
    Object* const button = Above<Button>(&object);
    clicking_ = {button ? button : &object, press.place, presses_.RestOfLast()};
    Reach(object);
    clicking_.reset();
}

void Root::ClickAgain(Object& what) {
    const std::optional<Clicking> before = clicking_;
    if (clicking_)
        clicking_->what = &what;
    Reach(what);
    clicking_ = before;
}

void Root::Reach(Object& object) {
    const Ref<Button> button = Above<Button>(&object);
    if (button && !button->IsEnabled())
        return;
    if (auto* text = dynamic_cast<TextInput*>(&object))
        text->Begin();
    // Up to the nearest button: one touch does one thing.
    for (Ref<Object> each = &object; each && each != Ref<Object>(button);) {
        const Ref<Object> above = each->Parent();
        world_.Try(*each, [&] { each->clicked.Raise(*each); });
        each = above;
    }
    if (button)
        world_.Try(*button, [&] { button->Click(); });
}

void Root::Tap(const Object& object) {
    const glm::vec2 place = object.InRoot().Middle();
    Finger finger;
    finger.number = 1;
    Press(finger, place);
    Lift(finger, true);
}

} // namespace ui
