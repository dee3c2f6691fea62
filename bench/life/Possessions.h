#pragma once

#include <map>
#include <string>
#include <vector>

struct Mail;
class ScriptedPlayer;

/// What lasts of a player's days, by name: "Coin" 300, "weapon 110" 1, "weapon 110 scope" 3, "won Main_01_02"
/// 1. Whatever the game sells, gives or counts for good belongs here: then each run of this program watches
/// over it.
using Possessions = std::map<std::string, int>;

Possessions OwnedNow();

/// "Coin 900 -> 600, weapon 103 0 -> 1"; empty when both are the same.
std::string Changes(const Possessions& before, const Possessions& after);

/// How much more there is of one of them; below 0 when something went.
int Gain(const Possessions& before, const Possessions& after, const std::string& name);

/// Energy and tickets come back with time, and may go anywhere.
bool IsRefilled(const std::string& name);

/// All that lie in his box, read or not, as soon as the host has told them.
std::vector<Mail> LettersOf(ScriptedPlayer& player);
