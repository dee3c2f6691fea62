/*
 * Drives a displayed figure through its animator and the local angles of the animator's object.
 * States go out as numbers, and the ends of dance and spin come back through OnAnimEnd to lead to
 * IDLE. Turning has a current and a target angle: swipes move the target, and OnFrame eases
 * towards it once InitRot has allowed that.
 */
#include "gameplay/actors/figure/EqimentPlayerCtrl.h"

#include "core/scene/GameObjectUtil.h"
#include "engine/world/World.h"
#include "gameplay/actors/figure/HomeWeapon.h"

#include <glm/common.hpp>

FIELDS(EqimentPlayerCtrl, PlayerAni, weaponContainer, gunContainer, weaponShadow, playerShadow)

void EqimentPlayerCtrl::OnCreated() {
    if (PlayerAni)
        curEulerAngles = targetEulerAngles = PlayerAni->GetPlace().Local().Angles();
}

void EqimentPlayerCtrl::OnEnabled() {
    if (PlayerAni)
        PlayerAni->Listen(this);
    ShowShadows(false);
}

void EqimentPlayerCtrl::ChangeState(State state) {
    // The state is recorded even without an animator. Asking for the current state sends nothing,
    // so a new series alone does not reach the animator.
    if (std::exchange(curState, state) == state || !PlayerAni)
        return;
    PlayerAni->Set("StateID", static_cast<float>(state));
    if (state == State::IDLE || state == State::IDLE2)
        PlayerAni->Set("IdleID", static_cast<float>(curType));
    else if (state == State::SPECAIL)
        PlayerAni->Set("SpecialID", static_cast<float>(curType));
}

void EqimentPlayerCtrl::Stand(SeriesType series) {
    Init(series);
    // By way of NONE, so that IDLE counts as a change even if it stood already, and IdleID is sent
    // for the new series.
    ChangeState(State::NONE);
    ChangeState(State::IDLE);
}

void EqimentPlayerCtrl::OnAnimEnd(int state) {
    if (State(state) == State::SPECAIL || State(state) == State::SPIN)
        ChangeState(State::IDLE);
}

void EqimentPlayerCtrl::SetVisable(bool visible) { GameObjectUtil::SetMeshsVisable(Object(), visible); }

// --- Turning

void EqimentPlayerCtrl::TurnTo(glm::vec3 angles) {
    if (PlayerAni)
        PlayerAni->GetPlace().SetLocalAngles(angles);
}

void EqimentPlayerCtrl::InitRot(glm::vec3 angles) {
    // Easing pauses until the next frame, and current and target are made equal, so nothing is
    // left to ease from the old angles.
    slerp = false;
    TurnTo(curEulerAngles = targetEulerAngles = angles);
    AfterFrames(1, [this] { slerp = true; });
}

void EqimentPlayerCtrl::UpdateRotOffset(glm::vec3 offset) { targetEulerAngles.y += 2 * offset.y; }

void EqimentPlayerCtrl::SetRot(float yaw) { TurnTo({0, yaw, 0}); }

void EqimentPlayerCtrl::Swipe(glm::vec2 move) {
    // Rounded before it is compared: 1.6 becomes 2 and turns it, 1.4 becomes 1 and does not. A
    // move of 3 to the right lowers the target yaw by 6 degrees, as UpdateRotOffset doubles it.
    const float across = std::nearbyint(move.x);
    if (std::abs(move.x) > std::abs(move.y) && std::abs(across) >= 2)
        UpdateRotOffset({0, -across, 0});
}

void EqimentPlayerCtrl::OnFrame() {
    constexpr float SharePerSecond = 10;
    if (!slerp)
        return;
    // A frame of 0.02 seconds covers a fifth of what is left, 10 of 50 degrees. The cap keeps
    // frames longer than a tenth of a second from overshooting.
    curEulerAngles =
        glm::mix(curEulerAngles, targetEulerAngles, std::min(GetWorld().clock.delta * SharePerSecond, 1.f));
    curEulerAngles.z = 0;
    TurnTo(curEulerAngles);
}

// --- Weapons

void EqimentPlayerCtrl::ShowShadows(bool shown) {
    for (const Ref<SceneObject>& shadow : {weaponShadow, playerShadow})
        if (shadow)
            shadow->SetActive(shown);
}

void EqimentPlayerCtrl::InitWeapon(std::string id) {
    curWeapon = std::move(id);
    UpdateWeapon();
}

void EqimentPlayerCtrl::UpdateWeapon() {
    // The shadows go by the id alone, while "armed" below depends on whether a model was really
    // put in place.
    ShowShadows(!curWeapon.empty());
    if (curWeapon.empty() || !weaponContainer)
        return;
    const bool isArmed = PutHomeWeapon(*weaponContainer, curWeapon) != nullptr;
    if (PlayerAni)
        PlayerAni->Set("armed", isArmed ? 1 : 0);
}

void EqimentPlayerCtrl::EquipWeapon(std::string_view id) {
    if (id.empty() || !gunContainer)
        return;
    if (SceneObject* weapon = PutHomeWeapon(*gunContainer, id)) {
        // Set after the weapon hangs on the container, since these are local to it.
        weapon->place.SetLocalPosition({-0.001f, -0.11f, 0.139f});
        weapon->place.SetLocalAngles({13.062f, 5.57f, 1.996f});
        weapon->place.SetLocalScale(glm::vec3(1.5f));
    }
}
