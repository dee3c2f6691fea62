#pragma once

#include "rules/arsenal/WeaponManager.h"

/// A weapon that the player does not own can be tried for one mission, with all parts at their best.
namespace WeaponTrials {

/// Up to five rifles that the player lacks and that will do for the current mission. When there are more,
/// they are drawn anew at each call.
std::vector<WeaponManager::Weapon> GetTrailWeaponList();

/// The library's trial: takes the weapon in hand. However many follow each other, the one that was in hand
/// before the first comes back.
void Begin(std::string_view weaponID);
bool IsTried(std::string_view weaponID); ///< by such a trial, now
const std::string& OwnWeapon();          ///< the one in hand, or that comes back when such a trial ends

/// The briefing's trial, which is free. The mission holds the weapon, as a card.
void BeginInBriefing();
void DropFromBriefing(); ///< its mission is left before it has begun

/// What a mission arms the player with: the weapon in hand, at its best while it is on trial. Who is armed
/// anew within the same mission gets the same one.
WeaponManager::Weapon ToFight();
/// The fight begins. A trial of the library uses up one of the day's, and the player's own weapon comes back.
/// One that he got meanwhile stays in hand.
void Finish();
/// The player has chosen a weapon of his own, which stays in hand. Nothing is used up.
void Cancel();
/// At the start of the program, which no trial outlasts, and when the lent rifle of the first levels goes
/// back: takes a weapon of his own into the player's hands.
void Recover();

} // namespace WeaponTrials
