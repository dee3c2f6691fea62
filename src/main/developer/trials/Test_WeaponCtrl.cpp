/*
 * Drives a gun's animator through a small state machine. A button calls ChangeState, which sets
 * the animator's parameters; the end of the animation comes back through OnAnimEnd, which picks
 * the next state until Idle or Open is reached.
 */
#include "main/developer/trials/Test_WeaponCtrl.h"

void Test_WeaponCtrl::OnCreated() {
    AddButton("开镜", [this] { ChangeState(State::Lift); });
    AddButton("下镜", [this] { ChangeState(State::Down); });
    AddButton("换弹", [this] { ChangeState(State::Reload); });
    AddButton("开枪", [this] { ChangeState(State::Fire); });
}

void Test_WeaponCtrl::OnFirstFrame() {
    animator_ = Object().GetBelow<animation::Animator>();
    animator_->Listen(this);
}

void Test_WeaponCtrl::ChangeState(State state) {
    const State before = std::exchange(state_, state);
    animator_->Set("state", static_cast<float>(state));
    if (state == State::Lift || (state == State::Reload && before == State::Open))
        animator_->Set("open");
    if (state == State::Reload) {
        animator_->Set("reload");
        animator_->Set("isreload");
    }
    const bool rests = state == State::Idle || state == State::Open;
    // The buttons show only in the two resting states, so a press cannot break into a running
    // animation.
    ShowButtons(rests);
    // Without this a state with no reported end would never be left. An unreported Lift goes
    // through OnAnimEnd and SetOpen to Open, which rests, so the recursion stops there.
    if (!rests && !std::ranges::count(animator_->ReportingStates(), static_cast<int>(state)))
        OnAnimEnd(static_cast<int>(state));
}

void Test_WeaponCtrl::OnAnimEnd(int state) {
    switch (static_cast<State>(state)) {
    case State::Fire: return ChangeState(isOpen_ ? State::Open : State::Idle);
    case State::Lift: return SetOpen(true);
    case State::Down: return SetOpen(false);
    case State::Reload: animator_->Set("isreload", 0); return ChangeState(State::Idle);
    default: return;
    }
}

void Test_WeaponCtrl::SetOpen(bool isOpen) {
    isOpen_ = isOpen;
    animator_->Set("isopen", isOpen);
    ChangeState(isOpen ? State::Open : State::Idle);
}
