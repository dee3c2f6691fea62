#pragma once

#include "life/Runs.h"

class NpcController;
class ScriptedPlayer;

/// Begins a level that nothing ends.
void BeginWithoutEnd(ScriptedPlayer& player, const std::string& level);

/// Or a wall is before him, or water over him. Who is in a house or a tunnel may come out of it later.
bool CanBeShot(const NpcController& person);

/// As the player's bullet would, but for the film.
void FellFromTheRoof(NpcController& person);

/// How he lies, from where he is seen best.
void DrawFallen(ScriptedPlayer& player, const NpcController& person, const std::string& file);

/// `fell` answers how many of those whom it fells in a level do not lie.
int FellInEachLevel(const Order& order, int (*fell)(const Order& order, const std::string& level));
