#pragma once

#include "core/Types.h"

#include <string>
#include <string_view>

/// The text that goes with every uploaded score and says what a player wears and has done. 14 fields with "_"
/// between them:
///     country, worn gear, fight power, best score and round of endless runs, weapon, wins in a row,
///     duels entered and won this season, team matches entered and won, weekly card, longest race, car
///     "7_1*105*201*301_4210_3500_12_203_2_5_3_1_0_1_880_102"
/// It comes from outside and may hold anything. An empty one reads as the defaults, and so does each missing
/// field, with a line in the log.
namespace PlayerProfile {

using Text = std::string_view;

std::string GetCountry(Text info); ///< "0" for one that no table holds
std::string GetEquips(Text info);  ///< as it came: EquipmentManager knows how to read it
int GetFightPower(Text info);
int GetAgentMaxScore(Text info);
int GetAgentMaxRound(Text info);
std::string GetWeapon(Text info); ///< as it came: ask WeaponManager::CheckWeaponExsist
int GetPvpRepeatWin(Text info);
int GetPvpEnterPeriod(PvpMode mode, Text info);
int GetPvpWinPeriod(PvpMode mode, Text info);
bool GetWeeklyCard(Text info);
float GetRacingBestDis(Text info);     ///< metres
std::string GetRacingCarID(Text info); ///< "101" for one that no table holds

} // namespace PlayerProfile
