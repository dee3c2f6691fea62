#include "app/ui/Rest.h"

#include "app/GameController.h"
#include "app/loading/LoadingSceneManager.h"
#include "app/ui/WindowOf.h"
#include "core/HouseNews.h"
#include "engine/input/Input.h"
#include "engine/ui/Root.h"
#include "engine/ui/Ui.h"

#include <algorithm>
#include <array>

#include <glm/geometric.hpp>

namespace {

constexpr double HalfASecond = 0.5;
constexpr double Haste = 2;    ///< seconds after which nobody presses on any more
constexpr double Rhythm = 0.8; ///< the longest pause between two presses of somebody who presses on evenly
constexpr double Seen = 3;     ///< seconds in sight after which a press is meant for it, though he presses on
constexpr float Reach = 32;    ///< points around the last press, where the next one means the same place
constexpr int AboveWindows = 790;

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
    return button && button->IsBack() && !button->IsMain();
}

bool IsOfMenus(const ui::Object& object) {
    const std::optional<PanelName> window = WindowOf(object);
    return window && !IsOfFight(*window);
}

/// By a finger, by the trigger, or by a key that may mean a button.
bool HasPress(const input::Input& input) {
    return std::ranges::count(input.Touches(), input::Phase::Began, &input::Touch::phase) > 0 ||
           std::ranges::any_of(std::array{"fire", "back", "confirm"},
                               [&](const char* key) { return input.IsPressed(key); });
}

/// What one who presses evenly does not reach with his next press.
double BeyondRhythm(double pause) {
    return pause > Rhythm ? HalfASecond : std::max(HalfASecond, 1.3 * pause);
}

/// Then only its player calls a window: by a pause, or for the scores.
bool IsUndecided() {
    const Ref<MissionCtrlBase>& fight = GameController::Instance()->missionCtrl;
    return fight && (fight->CurMissionState() == MissionState::Sniping ||
                     fight->CurMissionState() == MissionState::Paused);
}

} // namespace

/// Takes the presses that count for nothing.
class Rest::Cover : public ui::Group {
public:
    bool letsKeysPass = false;

    ui::Object* Hit(glm::vec2 pixel, const ui::Frame& outside) override {
        return letsKeysPass && ui::Root::Current().ReadsKeys() ? nullptr : Group::Hit(pixel, outside);
    }
    static bool Is(const ui::Object& object) { return dynamic_cast<const Cover*>(&object); }
};

Rest::Cover& Rest::Add(ui::Group& around, double seconds) {
    auto& cover = around.Add<Cover>("Rest");
    cover.SetOpaque(true);
    cover.touchBegan.Add({this, &Rest::PressedInVain});
    FreeAfter(seconds, &cover);
    return cover;
}

/// Nobody goes on for ever without having looked. Who has called something by a press knows what comes.
double Rest::EndAfter(double press) const {
    const bool isCalled = came_ < meant_ + HalfASecond;
    return std::min(press + (isCalled ? HalfASecond : pause_), came_ + Seen);
}

/// Not while somebody fires.
void Rest::FreeAfter(double seconds, const Ref<Cover>& cover) {
    GetWorld().delays.AfterRealSeconds(seconds, [this, cover] {
        if (!cover)
            return;
        const double left = EndAfter(fired_) - GetWorld().clock.realNow;
        left > 0 ? FreeAfter(left, cover) : cover->Free();
    });
}

void Rest::CoverNew(ui::Group& window) {
    came_ = GetWorld().clock.realNow;
    Add(window, HalfASecond).Fill();
    ui::Root::Current().arrowsFrom = GetWorld().clock.realNow + HalfASecond;
}

/// The next shot may be on its way already.
void Rest::CoverOverFight(ui::Group& window, bool isNew) {
    fired_ = came_ = GetWorld().clock.realNow;
    pause_ = HalfASecond;
    if (isNew || !IsUndecided())
        return CoverNew(window);
    Cover& cover = Add(window, HalfASecond);
    cover.Fill();
    cover.letsKeysPass = true;
}

void Rest::OnCreated() {
    ui::Root::Current().pressing.Add({this, &Rest::Pressed});
    Listen(EngineNotifications::EnterLoading, &Rest::EnterLoadingCallback);
}

/// Whatever is pressed from here on means something new.
void Rest::EnterLoadingCallback(LoadType) { fired_ = -Haste; }

/// Counts from its beginning: at its end nothing may cover that place any more. Elsewhere it was meant for
/// something else, only too early.
void Rest::PressedInVain(const ui::Touch& touch) {
    if (glm::distance(touch.place, place_) <= Reach)
        pressed_ = GetWorld().clock.realNow;
}

/// Before the press does anything.
void Rest::Pressed(ui::Object& object, glm::vec2 place) {
    if (Cover::Is(object))
        return;
    pressed_ = GetWorld().clock.realNow;
    place_ = place;
    isByEnter_ = input::Input::Current().IsPressed("confirm");
    under_ = TakerOf(&object);
    hasUnder_ = under_ != nullptr;
    if (hasUnder_)
        meant_ = pressed_;
    isOfMenus_ = IsOfMenus(object);
}

/// Who has fired goes on when the fight has let go of his mouse, and while nothing lies under it yet.
void Rest::OnFrame() {
    const input::Input& input = input::Input::Current();
    const double now = GetWorld().clock.realNow;
    if (!HasPress(input))
        return;
    pause_ = BeyondRhythm(now - last_);
    last_ = now;
    if (input.HoldsMouse() || now < fired_ + Haste)
        fired_ = now;
}

/// Enter in vain is pressed, too. Who moves on with the arrow keys knows what comes next.
void Rest::FollowKeys() {
    const input::Input& input = input::Input::Current();
    ui::Root& root = ui::Root::Current();
    const double now = GetWorld().clock.realNow;
    if (input.IsPressed("confirm")) {
        pressed_ = now;
        if (now < root.enterFrom)
            root.enterFrom = EndAfter(now);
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
    if (Cover::Is(top)) {
        wasCovered_ = true;
        return;
    }
    ui::Object* const under = isByEnter_ ? ui::Root::Current().UnderEnter() : TakerOf(&top);
    const bool isOther = under != under_.Get() || hasUnder_ != (under != nullptr);
    under_ = under;
    hasUnder_ = under != nullptr;
    if (std::exchange(wasCovered_, false)) // perhaps pressed in vain
        Begin(EndAfter(pressed_) - now);
    else if (isOther && (isOfMenus_ || IsOfMenus(under ? *under : top)))
        BeginNew();
}

void Rest::BeginNew() {
    came_ = GetWorld().clock.realNow;
    Begin(HalfASecond);
}

void Rest::Begin(double seconds) {
    if (seconds <= 0 || !under_ || LeadsBack(*under_))
        return;
    if (isByEnter_)
        ui::Root::Current().enterFrom = GetWorld().clock.realNow + seconds;
    else
        CoverPlace(seconds);
}

void Rest::CoverPlace(double seconds) {
    Cover& cover = Add(ui::Root::Current(), seconds);
    cover.SetOrder(AboveWindows);
    cover.SetPosition(place_ - Reach);
    cover.SetSize(glm::vec2(2 * Reach));
}
