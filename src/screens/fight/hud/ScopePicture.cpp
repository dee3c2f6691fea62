/*
 * Keeps two things in step: the scope image in the UI and the picture::Scope effect on the
 * player's camera. News of the fight switches the scope, turns its dial and kicks it at a shot.
 * After each frame the image's scale and turn are copied to the effect, so tweens need only move
 * the image.
 */
#include "screens/fight/hud/ScopePicture.h"

#include "core/DebugUtil.h"
#include "core/FightNews.h"
#include "data/rows/Arsenal.h"
#include "engine/picture/Camera.h"
#include "engine/picture/overlays/Scope.h"
#include "engine/world/World.h"
#include "gameplay/missions/MissionCtrl.h"
#include "gameplay/shooting/cameras/CameraPlayer.h"
#include "gameplay/shooting/player/PlayerController.h"
#include "gameplay/shooting/weapons/WeaponController.h"
#include "rules/arsenal/WeaponData.h"
#include "screens/fight/hud/FightingPanel.h"

FIELDS(ScopePicture, com_mirror, miaozhun, trans_scope)

void ScopePicture::OnCreated() {
    ui::Bind(*Object().Get<FightingPanel>()->mainUI, *this);
    Listen(EngineNotifications::FightingPanelState, &ScopePicture::FightingPanelStateCallback);
    Listen(EngineNotifications::WeaponSightChanged, &ScopePicture::WeaponSightChangedCallback);
    Listen(EngineNotifications::WeaponShootAnimation, &ScopePicture::WeaponShootAnimationCallback);
    Listen(EngineNotifications::HitTargetShowAni, &ScopePicture::HitTargetShowAniCallback);
}

void ScopePicture::Begin() {
    // The scope is put away before the weapon is looked at, so this happens even with no weapon in
    // hand.
    FightingPanelStateCallback(0);
    if (!MissionCtrl::Weapon())
        return;
    const WeaponData& weapon = *MissionCtrl::Weapon()->GetWeaponData();
    DebugUtil::Log("curWeaponID:" + weapon.id);
    com_mirror->SetIcon(weapon.weaponEntity->scopeIcon);
    const bool hasDial = weapon.weaponEntity->scopeid == 1;
    // Dial and arrow are parts of the loaded icon, so they are looked up after SetIcon. Other
    // scopes set both to null, which drops those of the weapon before and makes the sight callback
    // skip them.
    com_kedu = hasDial ? &com_mirror->Get<ui::Object>("com_kedu") : nullptr;
    img_jiantou = hasDial ? &com_mirror->Get<ui::Object>("img_jiantou") : nullptr;
}

void ScopePicture::FightingPanelStateCallback(int isScope) {
    miaozhun->Turn(isScope);
    if (isScope == 1)
        trans_scope->Play();
    const PlayerController* player = MissionCtrl::Player();
    if (!player || !player->playerCamera)
        return;
    SceneObject& eye = player->playerCamera->Object();
    // The camera's effect is reused if it has one and added if not, so repeated calls do not pile
    // up effects.
    auto* glass = eye.Get<picture::Scope>();
    glass_ = glass ? glass : &eye.Add<picture::Scope>();
    glass_->SetEnabled(isScope == 1);
}

void ScopePicture::OnDisabled() {
    if (glass_)
        glass_->SetEnabled(false);
}

void ScopePicture::WeaponSightChangedCallback(float zoom) {
    // At zoom 0.5 the dial stands at -90 degrees and the arrow at 45.
    if (com_kedu)
        com_kedu->SetTurn(zoom * -180);
    if (img_jiantou)
        img_jiantou->SetTurn(zoom * 90);
    if (WeaponController* weapon = MissionCtrl::Weapon())
        weapon->SetSight(zoom);
}

void ScopePicture::HitTargetShowAniCallback() {
    if (com_mirror->IsLoaded())
        com_mirror->Content().Get<ui::Transition>("hitShow").Play();
}

void ScopePicture::WeaponShootAnimationCallback() {
    constexpr float out = 0.1f, back = 0.25f;
    Random& random = GetWorld().random;
    const float side = random.Range(-1, 1) == 0 ? 1.f : -1.f;
    const float tilt = side * static_cast<float>(random.Range(3, 11));
    ui::Loader* scope = com_mirror.Get();
    // A shot during the last kick must end its tweens first, or both would pull at the same scale
    // and turn.
    ui::Tween::StopAll(*scope);
    scope->ScaleTo({1.2f, 1.2f}, out).OnEnd({scope, [scope] { scope->ScaleTo({1, 1}, back); }});
    // With a tilt of 6 the scope goes to 6 in 0.1 s, back through to -3 in 0.125 s and to 0 in
    // another 0.125 s. It comes to rest after 0.35 s, together with the scale.
    scope->TurnTo(tilt, out).OnEnd(
        {scope, [scope, tilt] {
             scope->TurnTo(tilt / -2, back / 2).OnEnd({scope, [scope] { scope->TurnTo(0, back / 2); }});
         }});
}

void ScopePicture::OnAfterFrame() {
    if (!glass_)
        return;
    glass_->scale = com_mirror->Scale().x;
    glass_->turn = com_mirror->Turn();
}
