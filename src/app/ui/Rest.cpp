#include "app/ui/Rest.h"

#include "app/loading/LoadingSceneManager.h"
#include "app/ui/WindowOf.h"
#include "engine/input/Input.h"
#include "engine/ui/Root.h"
#include "engine/ui/Ui.h"

#include <algorithm>
#include <array>

#include <glm/geometric.hpp>

namespace {

constexpr double HalfASecond = 0.5;
constexpr double Haste = 2; ///< seconds after which nobody presses on any more
constexpr float Reach = 32; ///< points around the last press, where the next one means the same place
constexpr int AboveWindows = 790;

/// Takes the presses that count for nothing.
struct Cover : ui::Group {};

Cover& CoverFor(ui::Group& what, double realSeconds) {
    auto& cover = what.Add<Cover>("Rest");
    cover.SetOpaque(true);
    World::Current().delays.AfterRealSeconds(realSeconds, [cover = Ref<Cover>(&cover)] {
        if (cover)
            cover->Free();
    });
    return cover;
}

bool IsCover(const ui::Object& object) { return dynamic_cast<const Cover*>(&object); }

/// What a press on this object reaches.
ui::Object* TakerOf(ui::Object* object) {
    const auto takes = [](const ui::Object& each) {
        return dynamic_cast<const ui::Button*>(&each) || each.clicked.HasActions();
    };
    while (object && !takes(*object))
        object = object->Parent();
    return object;
}

bool LeadsBack(const ui::Object& object) {
    const auto* button = dynamic_cast<const ui::Button*>(&object);
    return button && button->IsBack();
}

void CoverPlace(glm::vec2 place, double seconds) {
    Cover& cover = CoverFor(ui::Root::Current(), seconds);
    cover.SetOrder(AboveWindows);
    cover.SetPosition(place - Reach);
    cover.SetSize(glm::vec2(2 * Reach));
}

bool IsOfMenus(const ui::Object& object) {
    const std::optional<PanelName> window = WindowOf(object);
    return window && !IsOfFight(*window);
}

} // namespace

void Rest::CoverNew(ui::Group& window) {
    CoverFor(window, HalfASecond).Fill();
    ui::Root::Current().arrowsFrom = World::Current().clock.realNow + HalfASecond;
}

void Rest::OnCreated() { ui::Root::Current().pressing.Add({this, &Rest::Pressed}); }

/// Before the press does anything.
void Rest::Pressed(ui::Object& object, glm::vec2 place) {
    const bool isCovered = IsCover(object);
    if (isCovered && glm::distance(place, place_) > Reach) // meant for something else, only too early
        return;
    pressed_ = GetWorld().clock.realNow;
    if (isCovered)
        return;
    place_ = place;
    isByEnter_ = input::Input::Current().IsPressed("confirm");
    under_ = TakerOf(&object);
    hasUnder_ = under_ != nullptr;
    isOfMenus_ = IsOfMenus(object);
}

/// Enter in vain is pressed, too. Who moves on with the arrow keys knows what comes next.
void Rest::FollowKeys() {
    const input::Input& input = input::Input::Current();
    ui::Root& root = ui::Root::Current();
    const double now = GetWorld().clock.realNow;
    if (input.IsPressed("confirm")) {
        pressed_ = now;
        if (now < root.enterFrom)
            root.enterFrom = now + HalfASecond;
    }
    if (std::ranges::any_of(std::array{"left", "right", "up", "down"},
                            [&](const char* key) { return input.IsPressed(key); })) {
        pressed_ = -Haste;
        root.enterFrom = 0;
    }
}

void Rest::OnAfterFrame() {
    if (isByEnter_)
        FollowKeys();
    const double now = GetWorld().clock.realNow;
    if (now > pressed_ + Haste || LoadingSceneManager::IsLoading())
        return;
    ui::Object& top = ui::Root::Current().At(place_);
    if (IsCover(top)) {
        wasCovered_ = true;
        return;
    }
    ui::Object* const under = isByEnter_ ? ui::Root::Current().UnderEnter() : TakerOf(&top);
    const bool isOther = under != under_.Get() || hasUnder_ != (under != nullptr);
    under_ = under;
    hasUnder_ = under != nullptr;
    if (std::exchange(wasCovered_, false)) // perhaps pressed in vain
        Begin(pressed_ + HalfASecond - now);
    else if (isOther && (isOfMenus_ || IsOfMenus(under ? *under : top)))
        Begin(HalfASecond);
}

void Rest::Begin(double seconds) {
    if (seconds <= 0 || !under_ || LeadsBack(*under_))
        return;
    if (isByEnter_)
        ui::Root::Current().enterFrom = GetWorld().clock.realNow + seconds;
    else
        CoverPlace(place_, seconds);
}
