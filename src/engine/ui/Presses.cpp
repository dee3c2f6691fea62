#include "engine/ui/Presses.h"

#include "engine/ui/Above.h"
#include "engine/ui/Root.h"

namespace ui {

namespace {

constexpr double HalfASecond = 0.5;
constexpr double Seen = 3;        ///< seconds in sight
constexpr double PressesOn = 3.5; ///< seconds between two presses of a hand that hasn't looked up
constexpr float Reach = 32;       ///< points that it wanders meanwhile

/// What a press on this object reaches, if that works.
Object* TakerOf(Object* object) {
    while (object && !dynamic_cast<const Button*>(object) && !object->clicked.HasActions())
        object = object->Parent();
    return object && object->IsEnabled() ? object : nullptr;
}

bool LeadsBack(const Object* object) {
    const auto* button = dynamic_cast<const Button*>(object);
    return button && button->IsBack() && !button->IsMain();
}

} // namespace

void Presses::Came(Object& what, double now, bool waits) {
    std::erase_if(newcomers_, [&](const Newcomer& each) { return !each.what || each.what.Get() == &what; });
    newcomers_.push_back({.what = &what, .came = now, .waits = waits});
}

void Presses::Renew(const Object& button, double now) {
    if (StandsIn(under_.what.Get(), button))
        under_.came = now;
}

bool Presses::IsTooEarly(const One& press, const Newcomer& newcomer) const {
    const double before = newcomer.waits ? last_.began : newcomer.tried;
    const bool pressesOn = press.began < before + HalfASecond;
    const bool wasSeen = !newcomer.waits && press.began >= newcomer.came + Seen;
    return press.began < newcomer.came + HalfASecond || (pressesOn && !wasSeen);
}

Button* Presses::Unseen(double now) const {
    auto* button = dynamic_cast<Button*>(under_.what.Get());
    return button && button->NeedsALook() && now < under_.came + Seen ? button : nullptr;
}

bool Presses::IsMeant(const Object& hit, const One& press) const {
    const auto isTooNew = [&](const Newcomer& each) {
        return each.what && StandsIn(&hit, *each.what) && IsTooEarly(press, each);
    };
    const Button* const unseen = Unseen(press.began);
    return std::ranges::none_of(newcomers_, isTooNew) &&
           !(press.by == last_.by && (isTooNew(under_) || (unseen && StandsIn(&hit, *unseen))));
}

void Presses::Add(const One& press, Object* hit, bool isMeant) {
    const auto isHit = [hit](const Newcomer& each) { return each.what && StandsIn(hit, *each.what); };
    if (isMeant)
        std::erase_if(newcomers_, isHit);
    for (Newcomer& each : newcomers_)
        if (isHit(each) && IsTooEarly(press, each))
            each.tried = press.began;
    Object* const taker = TakerOf(hit);
    CountRest(press, !taker);
    last_ = press;
    Object* const under = press.by == By::Escape ? nullptr : taker;
    if (isMeant || under != under_.what.Get())
        under_ = {under};
    under_.tried = press.began;
}

void Presses::CountRest(const One& press, bool isInVain) {
    Hand& hand = HandOf(press.by);
    const bool isNear = press.by != By::Finger || glm::distance(press.place, hand.last.place) <= Reach;
    if (!isNear || press.began > hand.last.began + PressesOn)
        hand.rest = {.number = ++rests_, .inVain = hand.rest.inVain};
    ++hand.rest.presses;
    hand.rest.inVain += isInVain;
    hand.last = press;
}

void Presses::Choose() {
    HandOf(By::Enter) = {};
    if (last_.by == By::Enter)
        Forget();
}

void Presses::Scroll(const Root& root) {
    HandOf(By::Finger) = {};
    if (last_.by != By::Finger)
        return;
    Object* const under = TakerOf(&root.At(last_.place));
    if (under != under_.what.Get())
        under_ = {under};
}

void Presses::Forget() {
    hands_ = {};
    last_ = {};
    under_ = {};
}

void Presses::Follow(const Root& root, double now) {
    if (now > last_.began + PressesOn || last_.by == By::Escape)
        return;
    Object* const under = last_.by == By::Enter ? root.UnderEnter() : TakerOf(&root.At(last_.place));
    if (under == under_.what.Get())
        return;
    under_ = {under};
    if (!LeadsBack(under))
        under_.came = now;
}

} // namespace ui
