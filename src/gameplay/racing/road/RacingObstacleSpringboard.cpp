/*
 * Adds the authored jump fields to those of every obstacle.
 */
#include "gameplay/racing/road/RacingObstacleSpringboard.h"

FIELDS_AFTER(RacingObstacleCtrl, RacingObstacleSpringboard, JumpCuver, RiseCuver, JumpAngle, LandingIndex)
