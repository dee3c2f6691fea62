#pragma once

#include "rules/arsenal/WeaponManager.h"

struct MissionEntity;

/// Which weapon the player fights with: his own, one that he tries, or one that the mission puts into his
/// hands. All parts of a weapon that is not his are at their best.
namespace WeaponTrials {

/// The one that this mission hands out, whatever he owns: the first three levels of the story, those whose
/// row names one, and all that are played with the camera. Empty where he brings his own.
std::string HandedOutIn(const MissionEntity& mission);
/// What he will hold there, if he begins now.
WeaponManager::Weapon ToFight(const MissionEntity& mission);

/// Up to five rifles that the player lacks and that serve him better in the current mission than the weapon
/// that he has there. When there are more, they are drawn anew at each call. None where he holds a card, and
/// none in a level that was made for a weapon of its own.
std::vector<WeaponManager::Weapon> GetTrailWeaponList();

/// The library's trial: takes the weapon in hand. However many follow each other, the one that was in hand
/// before the first comes back.
void Begin(std::string_view weaponID);
bool IsTried(std::string_view weaponID); ///< by such a trial, now
/// A weapon of the player's own: the one in hand, or that comes back when such a trial ends. While the lent
/// rifle of the first levels is in hand, the best that he has.
std::string OwnWeapon();

/// The briefing's trial of the current mission, until that is won or left. The mission holds the weapon as a
/// card, also when it is begun anew: then it asks for `LentInBriefing`, which is empty where nothing is lent.
void BeginInBriefing(std::string_view weaponID);
std::string LentInBriefing();
void MissionIsLeft();

/// What a mission arms the player with, before any card: the weapon in hand, at its best while it is on
/// trial. Who is armed anew within the same mission gets the same one.
WeaponManager::Weapon ToFight();
/// The fight begins. A trial of the library uses up one of the day's, and the player's own weapon comes back:
/// unless he fights with another, by a card. One that he got meanwhile stays in hand.
void FightBegins(bool isArmedByCard);
/// The player has chosen a weapon of his own, which stays in hand. Nothing is used up.
void Cancel();
/// At the start of the program, which no trial outlasts, and when the lent rifle of the first levels goes
/// back: takes a weapon of his own into the player's hands.
void Recover();

} // namespace WeaponTrials
