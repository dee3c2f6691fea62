/*
 * Guides the player to one object without moving it in the tree: a Lift on the stage passes
 * drawing and touches on to the original, above the mask. PointAt sets up the full guide, and
 * YieldTo, which has to come after it, reduces that to a hint. OnAfterFrame then follows the
 * target, or closes the panel when it can no longer be pressed.
 */
#include "screens/frontend/guide/GuidPanel.h"

#include "app/ui/FairyUIManager.h"
#include "core/HouseNews.h"
#include "engine/input/Input.h"
#include "engine/ui/Root.h"

FIELDS(GuidPanel, stage, pointer, mask, frame, btn_key, key, dim)

namespace {
constexpr float FrameGap = 8;          ///< points around the target
constexpr glm::vec2 HandRoom{96, 120}; ///< that the hand needs beyond its fingertip
constexpr glm::vec2 TipInside{30, 18}; ///< from the corner of the target to the fingertip
} // namespace

/// Draws the target once more where it stands, and gives it its touches.
class GuidPanel::Lift : public ui::Object {
public:
    explicit Lift(ui::Object& lifted) : lifted_(&lifted) {}

    void Draw(ui::Canvas& canvas, const ui::Frame&) override {
        // Asked anew for each drawing, as the target may go at any time. It also makes sure of the
        // parent, whose frame puts the picture where the original stands.
        if (CanPointAt(lifted_.Get()))
            lifted_->Draw(canvas, lifted_->Parent()->OnScreen());
    }
    ui::Object* Hit(glm::vec2 pixel, const ui::Frame&) override {
        return CanPointAt(lifted_.Get()) ? lifted_->Hit(pixel, lifted_->Parent()->OnScreen()) : nullptr;
    }

private:
    Ref<ui::Object> lifted_;
};

bool GuidPanel::CanPointAt(const ui::Object* target) {
    if (!target || !target->Parent() || !target->IsOnScreen() || !target->IsEnabled())
        return false;
    target->Size(); // lays out a list that has just been filled
    // One untouchable or clipping ancestor is enough to refuse.
    for (const ui::Object* each = target; each->Parent(); each = each->Parent())
        if (!each->IsTouchable() || !each->Parent()->IsInSight(*each))
            return false;
    return true;
}

void GuidPanel::OnInit() {
    key->SetText(std::string(input::KeyCap(input::Input::Current().GetActions().Keys("confirm").front())));
    dim->Play();
}

void GuidPanel::OnAddEvent() {
    btn_key->clicked.Set({this, &GuidPanel::PressTarget});
    Listen(EngineNotifications::GuidEndAction, &GuidPanel::GuidEndCallback);
}

void GuidPanel::PointAt(ui::Object& target, bool finger) {
    target_ = &target;
    stage->Clear();
    stage->Add(std::make_unique<Lift>(target));
    pointer->SetVisible(finger);
    // The panel may still be set up as a hint, so all that YieldTo changed is put back.
    yieldsTo_ = nullptr;
    mask->SetVisible(true);
    btn_key->SetVisible(true);
    Follow();
}

void GuidPanel::YieldTo(FairyUIBase& window) {
    yieldsTo_ = &window;
    stage->Clear();
    mask->SetVisible(false);
    btn_key->SetVisible(false);
    // Without the lift and the mask the target is pressed directly, so its own click has to close
    // the guide.
    target_->clicked.Add({this, &GuidPanel::DestoryCurPanel});
}

ui::Object* GuidPanel::Target() const { return target_.Get(); }

void GuidPanel::OnAfterFrame() {
    const bool isOver = yieldsTo_ && FairyUIManager::Instance()->AwaitsAnswer(yieldsTo_.Get());
    if (CanPointAt(target_.Get()) && !isOver)
        Follow();
    else
        DestoryCurPanel();
}

/// The hand comes from the lower right, or from where the screen has room; the key hangs beside it.
void GuidPanel::Follow() {
    const ui::Rect place = target_->InRoot();
    frame->SetPosition(place.at - FrameGap);
    frame->SetSize(place.size + 2 * FrameGap);

    // What is left beyond the hand; below 0 it changes sides. In a window of 1280 by 720, a target
    // ending at (1250, 400) leaves (-36, 218), so the hand comes from the lower left.
    const glm::vec2 room = mainUI->Size() - place.End() + TipInside - HandRoom;
    const glm::vec2 side{room.x < 0 ? -1 : 1, room.y < 0 ? -1 : 1};
    // A target 200 wide gives 70 from its middle; one narrower than 60 gives 0, and the finger
    // points at the middle.
    const glm::vec2 reach = glm::max(place.size / 2.f - TipInside, 0.f);
    pointer->SetPosition(place.Middle() + side * reach);
    pointer->SetScale(side);

    const glm::vec2 half = btn_key->Size() / 2.f;
    // Moves away from the hand where the target is narrow: with a key 80 wide, a reach of 70 gives
    // 0 and a reach of 0 gives -70.
    const glm::vec2 way{std::min(0.f, reach.x - half.x - TipInside.x), place.size.y / 2 + FrameGap + half.y};
    // Clamps the middle of the key so that all of it stays in the window, then goes back to its
    // corner.
    btn_key->SetPosition(glm::clamp(place.Middle() + side * way, half, mainUI->Size() - half) - half);
}

void GuidPanel::PressTarget() {
    if (target_)
        ui::Root::Current().Tap(*target_);
}

void GuidPanel::GuidEndCallback(const std::function<void()>& callback) {
    if (callback)
        callback();
}
