#pragma once

class ScriptedPlayer;

/// Shoots the next one who has to fall, through the scope.
void ShootTarget(ScriptedPlayer& player);

/// Brings the fight that runs closer to its victory, whatever the mode. The story hears at once that it is
/// won.
void HurryFight(ScriptedPlayer& player);
