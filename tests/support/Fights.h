#pragma once

#include "engine/world/Component.h"

class ScriptedPlayer;
class TargetBase;
class TargetCtrl;

/// Shoots the next one who has to fall, through the scope.
void ShootTarget(ScriptedPlayer& player);

/// Brings the fight that runs closer to its victory, whatever the mode. The story hears at once that it is
/// won.
void HurryFight(ScriptedPlayer& player);

/// Takes the first card of a hand, and leaves what else stands between two fights.
void GoOn(ScriptedPlayer& player);

/// One of the right colour that can be hit now, or none.
Ref<TargetBase> StandingBoard(const TargetCtrl& range);
glm::vec3 MiddleOf(const TargetBase& board);
