#pragma once

#include "core/Types.h"
#include "engine/base/Event.h"

#include <glm/vec3.hpp>

#include <string>

class IBehaviorAble;
class NpcController;
class VitalPartCtrl;
struct GetRewardItem;

/// A line of the kill list.
struct KillTipElement {
    std::string icon;
    std::string desc;
};

/// News for the whole game: here of any fight; those of single modes stand in `ModeNews.h`, all others in
/// `HouseNews.h`. Whoever wants to hear one says so when it begins:
///     Listen(EngineNotifications::ShootEnter, &Alarm::ShotHeard);
/// Whoever has news calls the raise beside the event; the handlers have run when it returns. Some names are
/// odd; all are kept as they are.
namespace EngineNotifications {

/// For those who wait for one thing: calls every handler once and forgets it.
inline void RaiseOnce(Event<>& event) {
    event.Raise();
    event.Clear();
}

/// The scene's content stands: loading ends.
inline Event<> MissionEntitiesLoaded;
inline void RaiseMissionEntitiesLoaded() { MissionEntitiesLoaded.Raise(); }

/// Only when the two differ.
inline Event<MissionState, MissionState> MissionStateChanged;
inline void RaiseMissionStateChanged(MissionState oldState, MissionState curState) {
    MissionStateChanged.Raise(oldState, curState);
}

/// The zoom, 0 to 1.
inline Event<float> WeaponSightChanged;
inline void RaiseWeaponSightChanged(float value) { WeaponSightChanged.Raise(value); }

inline Event<> WeaponShootAnimation;
inline void RaiseWeaponShootAnimation() { WeaponShootAnimation.Raise(); }

/// 1 when the scope is raised, 0 when it is lowered.
inline Event<int> FightingPanelState;
inline void RaiseFightingPanelState(int index) { FightingPanelState.Raise(index); }

inline Event<NpcController*, const std::string&> NpcAnimChanged;
inline void RaiseNpcAnimChanged(NpcController* npcCtrl, const std::string& animId) {
    NpcAnimChanged.Raise(npcCtrl, animId);
}

/// Every condition of the level is met.
inline Event<> MissionPass;
inline void RaiseMissionPass() { MissionPass.Raise(); }

inline Event<MissionFailType> MissionFail;
inline void RaiseMissionFail(MissionFailType type) { MissionFail.Raise(type); }

/// Releases the held picture of a kill. Calls every handler once and forgets it; one that is added
/// meanwhile is dropped.
inline Event<> KillShow;
inline void RaiseKill() { RaiseOnce(KillShow); }
inline bool IsKillShowNull() { return !KillShow.HasHandlers(); } ///< nobody waits for it
inline void ClearKillShow() { KillShow.Clear(); }

/// After the mission has counted the death.
inline Event<IBehaviorAble*, HitType> BehaviorAbleDie;
inline void RaiseBehaviorAbleDie(IBehaviorAble* behaviorAble, HitType hitType) {
    BehaviorAbleDie.Raise(behaviorAble, hitType);
}

inline Event<> MissionOverTime;
inline void RaiseMissionOverTime() { MissionOverTime.Raise(); }

/// No round is left at all.
inline Event<> PlayerBulletExhaust;
inline void RaisePlayerBulletExhaust() { PlayerBulletExhaust.Raise(); }

/// Somebody who must be killed has panicked.
inline Event<> BehaviorAblePanic;
inline void RaiseBehaviorAblePanic() { BehaviorAblePanic.Raise(); }

/// Somebody was hit and lives.
inline Event<> BehaviorAbleNotKill;
inline void RaiseBehaviorAbleNotKill() { BehaviorAbleNotKill.Raise(); }

/// Somebody or something was hit by a bullet or rocket.
inline Event<> HitTargetShowAni;
inline void RaiseHitTargetAction() { HitTargetShowAni.Raise(); }

/// Every hit on the player; one that has killed him comes after all that follows from his death.
inline Event<> PlayerInjured;
inline void RaisePlayerInjured() { PlayerInjured.Raise(); }

/// Whether the warning of low health shows.
inline Event<bool> PlayDeadAction;
inline void RaisePlayerDead(bool play) { PlayDeadAction.Raise(play); }

inline Event<> ReloadCompleted;
inline void RaiseReloadCompleted() { ReloadCompleted.Raise(); }

/// A shot or photo begins.
inline Event<> ShootEnter;
inline void RaiseShootEnter() { ShootEnter.Raise(); }

inline Event<> ShootCompleted;
inline void RaiseShootCompleted() { ShootCompleted.Raise(); }

/// What this opponent left lying is to go.
inline Event<NpcController*> ClearUnloadedProp;
inline void RaiseClearUnloadedProp(NpcController* npcCtrl) { ClearUnloadedProp.Raise(npcCtrl); }

inline Event<> BlackScreenEnd;
inline void RaiseBlackScreenEnd() { BlackScreenEnd.Raise(); }

/// Whether the fire button can be pressed.
inline Event<bool> GunBtnEnable;
inline void RaiseGunBtnEnable(bool enable) { GunBtnEnable.Raise(enable); }

/// A lent weapon is in hand.
inline Event<> WeaponChanged;
inline void RaiseWeaponChanged() { WeaponChanged.Raise(); }

/// Sniping began with the hint: marked people show their marks.
inline Event<> GpsUsed;
inline void RaiseGpsUsed() { GpsUsed.Raise(); }

/// A card was taken for this mission.
inline Event<> CardUsed;
inline void RaiseCardUsed() { CardUsed.Raise(); }

/// The cutscene is to be skipped.
inline Event<> PassCGAction;
inline void RaisePassCGAction() { PassCGAction.Raise(); }

inline Event<const KillTipElement&> KillitemAction;
inline void RaiseKillitemAction(const KillTipElement& killTipElement) {
    KillitemAction.Raise(killTipElement);
}

/// Null when the lock is dropped.
inline Event<NpcController*> RPGLockTarget;
inline void RaiseRPGLockTarget(NpcController* target) { RPGLockTarget.Raise(target); }

inline Event<PlayerView> PlayerViewChanged;
inline void RaisePlayerViewChanged(PlayerView view) { PlayerViewChanged.Raise(view); }

inline Event<> BuffShowRefresh;
inline void RaiseBuffRefresh() { BuffShowRefresh.Raise(); }

/// A reward that flies from a place on the window layer.
inline Event<const GetRewardItem&, glm::vec3> EnemyDrop;
inline void RaiseEnemyDropAction(const GetRewardItem& drop, glm::vec3 initPos) {
    EnemyDrop.Raise(drop, initPos);
}

/// The fight windows stand. Calls every handler once, like `KillShow`.
inline Event<> ShowAction;
inline void RaiseShowAction() { RaiseOnce(ShowAction); }

inline Event<> FightAddHpAction;
inline void RaiseAddHpAction() { FightAddHpAction.Raise(); }

/// A vehicle's weak point was shot.
inline Event<VitalPartCtrl*, float> VitalPartHited;
inline void RaiseVitalPartHited(VitalPartCtrl* vitalPartCtrl, float hitDamage) {
    VitalPartHited.Raise(vitalPartCtrl, hitDamage);
}

} // namespace EngineNotifications
