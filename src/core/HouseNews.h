#pragma once

#include "core/Types.h"
#include "engine/base/Event.h"

#include <functional>

struct ManifestBundle;

/// News of what the player owns, of the menus and of the shell; `FightNews.h` says how to hear them.
namespace EngineNotifications {

/// The new count, or 0 when a reward window keeps it back for the counter to fly in.
inline Event<ItemType, int> ItemChanged;
inline void RaiseItemyChanged(ItemType type, int amount) { ItemChanged.Raise(type, amount); }

inline Event<> GiftTextChange;
inline void RaiseTextChange() { GiftTextChange.Raise(); }

/// A level's spin or free energy was taken.
inline Event<> SpinRefresh;
inline void RaiseSpinRefreshCallback() { SpinRefresh.Raise(); }

/// Another was taken along, and that is saved.
inline Event<> WeaponEquiped;
inline void RaiseWeaponEquiped() { WeaponEquiped.Raise(); }

/// Unlocked, or made better.
inline Event<> WeaponUpdate;
inline void RaiseWeaponUpdate() { WeaponUpdate.Raise(); }

/// A part was made better; not saved yet.
inline Event<> WeaponUpgradeEffect;
inline void RaiseWeaponUpgrade() { WeaponUpgradeEffect.Raise(); }

/// The language was changed.
inline Event<> OnLanageChange;
inline void RaiseOnLanageChange() { OnLanageChange.Raise(); }

inline Event<> ChangeNameOrCountry;
inline void RaiseChangeNameOrCountry() { ChangeNameOrCountry.Raise(); }

/// The clock was set. May come again.
inline Event<> GotServerTime;
inline void RaiseGotServerTime() { GotServerTime.Raise(); }

inline Event<> HalloweenRefresh;
inline void RaiseHalloweenRefresh() { HalloweenRefresh.Raise(); }

inline Event<> VipBought;
inline void RaiseVipBought() { VipBought.Raise(); }

/// A sign-in window was closed.
inline Event<> SevenAction;
inline void RaiseSevenAction() { SevenAction.Raise(); }

inline Event<> BuyPobingAction;
inline void RaisePobingAction() { BuyPobingAction.Raise(); }

inline Event<> BuyGamePassAction;
inline void RaiseBuyGamePassAction() { BuyGamePassAction.Raise(); }

/// Points for the pass, before the total changes.
inline Event<int> Setpoint;
inline void RaiseSetPoint(int point) { Setpoint.Raise(point); }

/// True when a window above the weapon offer was closed, false when the offer opened.
inline Event<bool> WeaponWindowPush;
inline void RaiseWeaponWindowPush(bool show) { WeaponWindowPush.Raise(show); }

/// The reward window was hidden.
inline Event<> GetRewardShowAnimation;
inline void RaiseGetShowRewardAnimtion() { GetRewardShowAnimation.Raise(); }

/// A jackpot was paid.
inline Event<> PotPlay;
inline void RaisePotPlay() { PotPlay.Raise(); }

/// The window of an opened box was closed.
inline Event<> GetTreasureAction;
inline void RaiseGetTreasure() { GetTreasureAction.Raise(); }

inline Event<> RefreshSucessWindow;
inline void RaiseRefreshSucessWindow() { RefreshSucessWindow.Raise(); }

inline Event<> RefreshSugarShop;
inline void RaiseSugarShopAction() { RefreshSugarShop.Raise(); }

/// Anything about the player's gear has changed.
inline Event<> EquipmentCallback;
inline void RaiseEquipment() { EquipmentCallback.Raise(); }

inline Event<> IosUnlockCallback;
inline void RaiseIosUnlock() { IosUnlockCallback.Raise(); }

/// The kind of the piece just put on, 1 to 3, or 0.
inline Event<int> ChangeEquipAnimatonCallback;
inline void RaiseChangeEquipAction(int wearId) { ChangeEquipAnimatonCallback.Raise(wearId); }

inline Event<> ChangeXGQCallback;
inline void RaiseChangeXGQ() { ChangeXGQCallback.Raise(); }

/// A step of the guide ended; what is to follow.
inline Event<const std::function<void()>&> GuidEndAction;
inline void RaiseGuidEndAction(const std::function<void()>& callback) { GuidEndAction.Raise(callback); }

inline Event<const ManifestBundle&> BundleDownloaded;
inline void RaiseBundleDownloaded(const ManifestBundle& bundle) { BundleDownloaded.Raise(bundle); }

inline Event<const ManifestBundle&> BundleLoaded;
inline void RaiseBundleLoaded(const ManifestBundle& bundle) { BundleLoaded.Raise(bundle); }

inline Event<> halloweenRPGRefresh;
inline void RaiseHallweenRPG() { halloweenRPGRefresh.Raise(); }

inline Event<> weeklyCardRefresh;
inline void RaiseweeklyCardAction() { weeklyCardRefresh.Raise(); }

/// Whether there is mail is to be looked up again.
inline Event<> MailsAlert;
inline void RaiseMailsAlert() { MailsAlert.Raise(); }

/// The weapon selected in the library.
inline Event<bool, Festival> VipColorFilter;
inline void RaiseVipColorFilterAction(bool vip, Festival classify) { VipColorFilter.Raise(vip, classify); }

/// The status bar's pop-ups are to close.
inline Event<> ZhuangtaiHandler;
inline void RaiseZhuangTaiAction() { ZhuangtaiHandler.Raise(); }

/// A scene switch begins.
inline Event<LoadType> EnterLoading;
inline void RaiseEnterLoading(LoadType type) { EnterLoading.Raise(type); }

inline Event<> EquipChanged;
inline void RaiseEquipChanged() { EquipChanged.Raise(); }

} // namespace EngineNotifications
