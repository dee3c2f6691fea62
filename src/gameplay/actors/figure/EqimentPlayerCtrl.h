#pragma once

#include "engine/animation/Animator.h"
#include "rules/arsenal/gear/Gear.h"

/// A dressed figure on display, as GearLooks makes them: it turns, stands and dances in the manner of
/// its suit, and shows a weapon. It stands ready for a `ui::Holder`: facing the eye, its hips at the origin.
class EqimentPlayerCtrl : public Component, public animation::IAnimListener {
public:
    static constexpr float Room = 2.3f; ///< the height of a holder in which hats and raised hands fit

    enum class State {
        NONE = -1,
        IDLE,
        SPECAIL, ///< the dance; like the spin it ends in IDLE
        SPIN,
        IDLE2 ///< at ease, with what EquipWeapon has put into its hands
    };

    void Init(SeriesType series) { curType = series; } ///< counts from the next change of state
    void ChangeState(State state);
    void Stand(SeriesType series); ///< IDLE in the manner of this suit, whatever it did
    State CurState() const { return curState; }
    void DanceEditor() { ChangeState(State::SPECAIL); }
    void SetVisable(bool visible);

    // Angles are degrees.
    void InitRot(glm::vec3 angles);         ///< at once; it follows swipes again a frame later
    void UpdateRotOffset(glm::vec3 offset); ///< aims at twice the yaw more, and eases there
    void SetRot(float yaw);                 ///< until the next frame eases it back
    void Swipe(glm::vec2 move);             ///< a move of the mouse over it; only those across turn it

    /// Gives it the weapon to hold while it stands, with the player's parts. Without an id the shadows go.
    void InitWeapon(std::string id);
    void UpdateWeapon();
    void EquipWeapon(std::string_view id); ///< for IDLE2

    void OnCreated() override;
    void OnEnabled() override;
    void OnFrame() override;
    void OnAnimStart(int) override {}
    void OnAnimEnd(int state) override;
    const FieldList& Fields() const override;

private:
    void ShowShadows(bool shown);
    void TurnTo(glm::vec3 angles);

    // Authored.
    Ref<animation::Animator> PlayerAni; ///< its object is what turns
    Ref<SceneObject> weaponContainer, gunContainer;
    Ref<SceneObject> weaponShadow, playerShadow;

    State curState = State::NONE;
    SeriesType curType = SeriesType::None;
    glm::vec3 curEulerAngles{0}, targetEulerAngles{0};
    bool slerp = false;
    std::string curWeapon;
};
