#pragma once

#include "engine/animation/Animator.h"
#include "main/developer/trials/TrialButtons.h"

/// A bench for the animator of a gun, on this object or below it: buttons lead it through its states. A state
/// whose end the animator's machine does not report ends at once.
class Test_WeaponCtrl : public TrialButtons, public animation::IAnimListener {
public:
    enum class State { Idle, Fire, Lift, Open, Down, Reload };

    State CurState() const { return state_; }

    void OnCreated() override;
    void OnFirstFrame() override;
    void OnAnimStart(int) override {}
    void OnAnimEnd(int state) override;

private:
    void ChangeState(State state);
    void SetOpen(bool isOpen);

    Ref<animation::Animator> animator_;
    State state_ = State::Idle;
    bool isOpen_ = false;
};
