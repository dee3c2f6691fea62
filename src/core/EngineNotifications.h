#pragma once

#include "core/Types.h"
#include "engine/base/Event.h"

#include <glm/vec3.hpp>

#include <functional>
#include <string>

class IBehaviorAble;
class NpcController;
class SceneObject;
class VitalPartCtrl;
struct ManifestBundle;

/// A line of the kill list.
struct KillTipElement {
    std::string icon;
    std::string desc;
};

/// News for the whole game. Whoever wants to hear one says so when it begins:
///     Listen(EngineNotifications::ItemChanged, &StatusBar::ItemChangedCallback);
/// Whoever has news calls the raise beside the event; the handlers have run when it returns. Some names are
/// odd; all are kept as they are.
struct EngineNotifications {
    /// The new count, or 0 when a reward window keeps it back for the counter to fly in.
    static inline Event<ItemType, int> ItemChanged;
    static void RaiseItemyChanged(ItemType type, int amount) { ItemChanged.Raise(type, amount); }

    static inline Event<> GiftTextChange;
    static void RaiseTextChange() { GiftTextChange.Raise(); }

    /// The scene's content stands: loading ends.
    static inline Event<> MissionEntitiesLoaded;
    static void RaiseMissionEntitiesLoaded() { MissionEntitiesLoaded.Raise(); }

    /// Only when the two differ.
    static inline Event<MissionState, MissionState> MissionStateChanged;
    static void RaiseMissionStateChanged(MissionState oldState, MissionState curState) {
        MissionStateChanged.Raise(oldState, curState);
    }

    /// A level's spin or free energy was taken.
    static inline Event<> SpinRefresh;
    static void RaiseSpinRefreshCallback() { SpinRefresh.Raise(); }

    /// The zoom, 0 to 1.
    static inline Event<float> WeaponSightChanged;
    static void RaiseWeaponSightChanged(float value) { WeaponSightChanged.Raise(value); }

    static inline Event<> WeaponShootAnimation;
    static void RaiseWeaponShootAnimation() { WeaponShootAnimation.Raise(); }

    /// 1 when the scope is raised, 0 when it is lowered.
    static inline Event<int> FightingPanelState;
    static void RaiseFightingPanelState(int index) { FightingPanelState.Raise(index); }

    static inline Event<NpcController*, const std::string&> NpcAnimChanged;
    static void RaiseNpcAnimChanged(NpcController* npcCtrl, const std::string& animId) {
        NpcAnimChanged.Raise(npcCtrl, animId);
    }

    /// `max` is false after a hit.
    static inline Event<int, bool> RacingCarHpChanged;
    static void RaiseRacingCarHpShow(int curhp, bool max) { RacingCarHpChanged.Raise(curhp, max); }

    /// Every physics step while a burst drains it.
    static inline Event<int> RacingCarEnergyed;
    static void RaiseRacingCarEnergyShow(int curpower) { RacingCarEnergyed.Raise(curpower); }

    static inline Event<int> RacingCarScoreShow;
    static void RaiseRacingCarScoreAction(int score) { RacingCarScoreShow.Raise(score); }

    /// Level 1 or 2 (a chasing one); the place is that of its head on the window layer.
    static inline Event<int, glm::vec3, int> RacingZombieDead;
    static void RaiseRacingZombieDeadShow(int zombieLevel, glm::vec3 pos, int score) {
        RacingZombieDead.Raise(zombieLevel, pos, score);
    }

    static inline Event<float, float, float, SceneObject*> RacingNpcShowBloodAction;
    static void RaiseRacingNpcShow(float now, float old, float max, SceneObject* enemy) {
        RacingNpcShowBloodAction.Raise(now, old, max, enemy);
    }

    /// Every condition of the level is met.
    static inline Event<> MissionPass;
    static void RaiseMissionPass() { MissionPass.Raise(); }

    static inline Event<MissionFailType> MissionFail;
    static void RaiseMissionFail(MissionFailType type) { MissionFail.Raise(type); }

    /// Enough photos were taken.
    static inline Event<> PhotoPass;
    static void RaisePhotoPass() { PhotoPass.Raise(); }

    static inline Event<PhotoFailType> PhotoFail;
    static void RaisePhotoFail(PhotoFailType type) { PhotoFail.Raise(type); }

    /// Releases the held picture of a kill. Calls every handler once and forgets it; one that is added
    /// meanwhile is dropped.
    static inline Event<> KillShow;
    static void RaiseKill() { RaiseOnce(KillShow); }
    static bool IsKillShowNull() { return !KillShow.HasHandlers(); } ///< nobody waits for it
    static void ClearKillShow() { KillShow.Clear(); }

    /// After the mission has counted the death.
    static inline Event<IBehaviorAble*, HitType> BehaviorAbleDie;
    static void RaiseBehaviorAbleDie(IBehaviorAble* behaviorAble, HitType hitType) {
        BehaviorAbleDie.Raise(behaviorAble, hitType);
    }

    static inline Event<> PvpPlayerDie;
    static void RaisePvpPlayerDie() { PvpPlayerDie.Raise(); }

    /// With nothing left that would heal it.
    static inline Event<> AgentPlayerDie;
    static void RaiseAgentPlayerDie() { AgentPlayerDie.Raise(); }

    static inline Event<> AgentPlayerRevive;
    static void RaiseAgentPlayerRevive() { AgentPlayerRevive.Raise(); }

    /// The share that is left of being invincible after a revival; every frame.
    static inline Event<float> Agentplayerbar;
    static void RaiseAgentplayerRevive(float value) { Agentplayerbar.Raise(value); }

    /// The shield or its maximum changed.
    static inline Event<> agentPlayerArmor;
    static void RaiseAgentPlayerArmor() { agentPlayerArmor.Raise(); }

    static inline Event<> MissionOverTime;
    static void RaiseMissionOverTime() { MissionOverTime.Raise(); }

    /// No round is left at all.
    static inline Event<> PlayerBulletExhaust;
    static void RaisePlayerBulletExhaust() { PlayerBulletExhaust.Raise(); }

    /// After it was saved, as below.
    static inline Event<> WeaponEquiped;
    static void RaiseWeaponEquiped() { WeaponEquiped.Raise(); }

    /// Unlocked, or made better.
    static inline Event<> WeaponUpdate;
    static void RaiseWeaponUpdate() { WeaponUpdate.Raise(); }

    /// Somebody who must be killed has panicked.
    static inline Event<> BehaviorAblePanic;
    static void RaiseBehaviorAblePanic() { BehaviorAblePanic.Raise(); }

    /// A part was made better; not saved yet.
    static inline Event<> WeaponUpgradeEffect;
    static void RaiseWeaponUpgrade() { WeaponUpgradeEffect.Raise(); }

    /// Somebody was hit and lives.
    static inline Event<> BehaviorAbleNotKill;
    static void RaiseBehaviorAbleNotKill() { BehaviorAbleNotKill.Raise(); }

    /// Somebody or something was hit by a bullet or rocket.
    static inline Event<> HitTargetShowAni;
    static void RaiseHitTargetAction() { HitTargetShowAni.Raise(); }

    /// After all that follows from a death.
    static inline Event<> PlayerInjured;
    static void RaisePlayerInjured() { PlayerInjured.Raise(); }

    /// Whether the warning of low health shows.
    static inline Event<bool> PlayDeadAction;
    static void RaisePlayerDead(bool play) { PlayDeadAction.Raise(play); }

    static inline Event<> ReloadCompleted;
    static void RaiseReloadCompleted() { ReloadCompleted.Raise(); }

    /// A shot or photo begins.
    static inline Event<> ShootEnter;
    static void RaiseShootEnter() { ShootEnter.Raise(); }

    static inline Event<> ShootCompleted;
    static void RaiseShootCompleted() { ShootCompleted.Raise(); }

    /// The language was changed.
    static inline Event<> OnLanageChange;
    static void RaiseOnLanageChange() { OnLanageChange.Raise(); }

    /// What this opponent left lying is to go.
    static inline Event<NpcController*> ClearUnloadedProp;
    static void RaiseClearUnloadedProp(NpcController* npcCtrl) { ClearUnloadedProp.Raise(npcCtrl); }

    static inline Event<> ChangeNameOrCountry;
    static void RaiseChangeNameOrCountry() { ChangeNameOrCountry.Raise(); }

    static inline Event<> BlackScreenEnd;
    static void RaiseBlackScreenEnd() { BlackScreenEnd.Raise(); }

    /// The clock was set. May come again.
    static inline Event<> GotServerTime;
    static void RaiseGotServerTime() { GotServerTime.Raise(); }

    /// Whether the fire button can be pressed.
    static inline Event<bool> GunBtnEnable;
    static void RaiseGunBtnEnable(bool enable) { GunBtnEnable.Raise(enable); }

    static inline Event<> HalloweenRefresh;
    static void RaiseHalloweenRefresh() { HalloweenRefresh.Raise(); }

    /// A lent weapon is in hand.
    static inline Event<> WeaponChanged;
    static void RaiseWeaponChanged() { WeaponChanged.Raise(); }

    /// Sniping began with the hint: marked people show their marks.
    static inline Event<> GpsUsed;
    static void RaiseGpsUsed() { GpsUsed.Raise(); }

    /// A card was taken for this mission.
    static inline Event<> CardUsed;
    static void RaiseCardUsed() { CardUsed.Raise(); }

    static inline Event<> VipBought;
    static void RaiseVipBought() { VipBought.Raise(); }

    /// A sign-in window was closed.
    static inline Event<> SevenAction;
    static void RaiseSevenAction() { SevenAction.Raise(); }

    static inline Event<> BuyPobingAction;
    static void RaisePobingAction() { BuyPobingAction.Raise(); }

    /// The cutscene is to be skipped.
    static inline Event<> PassCGAction;
    static void RaisePassCGAction() { PassCGAction.Raise(); }

    static inline Event<const KillTipElement&> KillitemAction;
    static void RaiseKillitemAction(const KillTipElement& killTipElement) {
        KillitemAction.Raise(killTipElement);
    }

    /// The place is one of the window layer.
    static inline Event<int, bool, glm::vec3> KillItemHurtNumAction;
    static void RaiseKillItemHurtNumAction(int hurtNum, bool criticalHurt, glm::vec3 hurtPos) {
        KillItemHurtNumAction.Raise(hurtNum, criticalHurt, hurtPos);
    }

    static inline Event<> BuyGamePassAction;
    static void RaiseBuyGamePassAction() { BuyGamePassAction.Raise(); }

    /// Points for the pass, before the total changes.
    static inline Event<int> Setpoint;
    static void RaiseSetPoint(int point) { Setpoint.Raise(point); }

    /// True when a window above the weapon offer was closed, false when the offer opened.
    static inline Event<bool> WeaponWindowPush;
    static void RaiseWeaponWindowPush(bool show) { WeaponWindowPush.Raise(show); }

    /// The reward window was hidden.
    static inline Event<> GetRewardShowAnimation;
    static void RaiseGetShowRewardAnimtion() { GetRewardShowAnimation.Raise(); }

    /// Null when the lock is dropped.
    static inline Event<NpcController*> RPGLockTarget;
    static void RaiseRPGLockTarget(NpcController* target) { RPGLockTarget.Raise(target); }

    static inline Event<PlayerView> PlayerViewChanged;
    static void RaisePlayerViewChanged(PlayerView view) { PlayerViewChanged.Raise(view); }

    /// A jackpot was paid.
    static inline Event<> PotPlay;
    static void RaisePotPlay() { PotPlay.Raise(); }

    static inline Event<> BuffShowRefresh;
    static void RaiseBuffRefresh() { BuffShowRefresh.Raise(); }

    /// A reward that flies from a place on the window layer.
    static inline Event<const std::string&, glm::vec3> EnemyDrop;
    static void RaiseEnemyDropAction(const std::string& code, glm::vec3 initPos) {
        EnemyDrop.Raise(code, initPos);
    }

    /// A thief's score flies back from a place on the window layer.
    static inline Event<glm::vec3, int> christmasActivityAction;
    static void RaiseChristmasAction(glm::vec3 initPos, int costScore) {
        christmasActivityAction.Raise(initPos, costScore);
    }

    /// Lost for a killed bystander (true) or by theft.
    static inline Event<int, bool> TowerCostScoreAction;
    static void RaiseTowerCostAction(int costScore, bool killpeople) {
        TowerCostScoreAction.Raise(costScore, killpeople);
    }

    /// The fight windows stand. Calls every handler once, like `KillShow`.
    static inline Event<> ShowAction;
    static void RaiseShowAction() { RaiseOnce(ShowAction); }

    /// True after a round that was won.
    static inline Event<bool> GambleAction;
    static void RaiseGambleAction(bool ani) { GambleAction.Raise(ani); }

    static inline Event<bool> GambleListAction;
    static void RaiseGambleListAction(bool ani) { GambleListAction.Raise(ani); }

    static inline Event<> GambleReplayAniShow;
    static void RaiseGambleReplayAction() { GambleReplayAniShow.Raise(); }

    static inline Event<const std::string&> GambleRewardFlyAction;
    static void RaiseGambleRewardCodeFlyAction(const std::string& code) { GambleRewardFlyAction.Raise(code); }

    /// The window of an opened box was closed.
    static inline Event<> GetTreasureAction;
    static void RaiseGetTreasure() { GetTreasureAction.Raise(); }

    /// Grows by `value`.
    static inline Event<AgentStatisticsType, float> AgentStatistics;
    static void RaiseAgentStatistics(AgentStatisticsType type, float value) {
        AgentStatistics.Raise(type, value);
    }

    static inline Event<> bagshow;
    static void RaiseBagShow() { bagshow.Raise(); }

    static inline Event<> RefreshSucessWindow;
    static void RaiseRefreshSucessWindow() { RefreshSucessWindow.Raise(); }

    static inline Event<> RefreshSugarShop;
    static void RaiseSugarShopAction() { RefreshSugarShop.Raise(); }

    /// Anything about the player's gear has changed.
    static inline Event<> EquipmentCallback;
    static void RaiseEquipment() { EquipmentCallback.Raise(); }

    static inline Event<> IosUnlockCallback;
    static void RaiseIosUnlock() { IosUnlockCallback.Raise(); }

    /// The kind of the piece just put on, 1 to 3, or 0.
    static inline Event<int> ChangeEquipAnimatonCallback;
    static void RaiseChangeEquipAction(int wearId) { ChangeEquipAnimatonCallback.Raise(wearId); }

    static inline Event<> ChangeXGQCallback;
    static void RaiseChangeXGQ() { ChangeXGQCallback.Raise(); }

    /// A step of the guide ended; what is to follow.
    static inline Event<const std::function<void()>&> GuidEndAction;
    static void RaiseGuidEndAction(const std::function<void()>& callback) { GuidEndAction.Raise(callback); }

    static inline Event<> FightAddHpAction;
    static void RaiseAddHpAction() { FightAddHpAction.Raise(); }

    static inline Event<const ManifestBundle&> BundleDownloaded;
    static void RaiseBundleDownloaded(const ManifestBundle& bundle) { BundleDownloaded.Raise(bundle); }

    static inline Event<const ManifestBundle&> BundleLoaded;
    static void RaiseBundleLoaded(const ManifestBundle& bundle) { BundleLoaded.Raise(bundle); }

    static inline Event<> halloweenRPGRefresh;
    static void RaiseHallweenRPG() { halloweenRPGRefresh.Raise(); }

    static inline Event<> weeklyCardRefresh;
    static void RaiseweeklyCardAction() { weeklyCardRefresh.Raise(); }

    /// Whether there is mail is to be looked up again.
    static inline Event<> MailsAlert;
    static void RaiseMailsAlert() { MailsAlert.Raise(); }

    /// A vehicle's weak point was shot.
    static inline Event<VitalPartCtrl*, float> VitalPartHited;
    static void RaiseVitalPartHited(VitalPartCtrl* vitalPartCtrl, float hitDamage) {
        VitalPartHited.Raise(vitalPartCtrl, hitDamage);
    }

    /// The weapon selected in the library.
    static inline Event<bool, Festival> VipColorFilter;
    static void RaiseVipColorFilterAction(bool vip, Festival classify) {
        VipColorFilter.Raise(vip, classify);
    }

    /// The status bar's pop-ups are to close.
    static inline Event<> ZhuangtaiHandler;
    static void RaiseZhuangTaiAction() { ZhuangtaiHandler.Raise(); }

    /// Whether this photo can be taken now.
    static inline Event<SceneObject*, int, bool> PhotoValid;
    static void RaisePhotoValid(SceneObject* object, int id, bool valid) {
        PhotoValid.Raise(object, id, valid);
    }

    static inline Event<SceneObject*, int, bool> PhotoOver;
    static void RaisePhotoOver(SceneObject* object, int id, bool success) {
        PhotoOver.Raise(object, id, success);
    }

    /// A scene switch begins.
    static inline Event<LoadType> EnterLoading;
    static void RaiseEnterLoading(LoadType type) { EnterLoading.Raise(type); }

    static inline Event<> EquipChanged;
    static void RaiseEquipChanged() { EquipChanged.Raise(); }

private:
    static void RaiseOnce(Event<>& event) {
        event.Raise();
        event.Clear();
    }
};
