#pragma once

#include "engine/animation/Animator.h"

/// A figure that a scene may carry as decoration, with the player's weapon. Its machine follows the number
/// "state" and reports the ends of its states by that number.
class PlayUICtrl : public Component, public animation::IAnimListener {
public:
    enum class State { Ready, Idle, Dance, TembrixDance, TembrixIdle };

    void ChangeState(State next);
    State CurState() const { return state; }
    void PlayDanceAnimEditor() { ChangeState(State::TembrixDance); }
    void UpdateWeapon();
    void WeaponEquipedCallback(std::string_view id); ///< when it shows another one

    void OnCreated() override { UpdateWeapon(); }
    void OnFirstFrame() override;
    void OnAnimStart(int) override {}
    void OnAnimEnd(int ended) override;
    const FieldList& Fields() const override;

private:
    // Authored.
    Ref<animation::Animator> playerAnim;
    Ref<SceneObject> weaponContainer;

    State state = State::Ready;
    std::string shownWeapon_; ///< empty: none
};
