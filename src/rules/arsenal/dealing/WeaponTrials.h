#pragma once

#include "rules/arsenal/WeaponManager.h"

/// A weapon that the player does not own can be tried for one mission, with all parts at their best.
namespace WeaponTrials {

/// Up to five rifles that the player lacks, drawn anew at each call when there are more.
std::vector<WeaponManager::Weapon> GetTrailWeaponList();

/// The library's trial: takes the weapon in hand. However many follow each other, the one that was in hand
/// before the first comes back.
void Begin(std::string_view weaponID);
bool IsTried(std::string_view weaponID); ///< by such a trial, now

/// The briefing's trial, which is free. The mission holds the weapon, as a card.
void BeginInBriefing();
void DropFromBriefing(); ///< its mission is left before it has begun

/// The fight begins. A trial of the library uses up one of the day's, and the player's own weapon comes back.
/// One that he got meanwhile stays in hand.
void Finish();
/// The player has chosen a weapon of his own, which stays in hand. Nothing is used up.
void Cancel();
/// At the start of the program: a trial does not outlast it.
void Recover();

} // namespace WeaponTrials
