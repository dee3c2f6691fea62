/*
 * Ties the component classes of the road to the names by which content asks for them. RegisterRoad
 * has to run before such content is loaded.
 */
#include "gameplay/racing/road/Register.h"

#include "gameplay/racing/road/RacingEffectCtrl.h"
#include "gameplay/racing/road/RacingObstacleInfo.h"
#include "gameplay/racing/road/RacingObstaclePass.h"
#include "gameplay/racing/road/RacingObstacleSpringboard.h"
#include "gameplay/racing/road/RacingRoad.h"
#include "gameplay/racing/road/RacingTrackCtrl.h"
#include "gameplay/racing/road/RacingZombieBomb.h"
#include "gameplay/racing/road/RacingZombieChase.h"
#include "gameplay/racing/road/RacingZombieStrong.h"

void RegisterRoad() {
    // The string is what content refers to: a class may be renamed freely, but a changed string no
    // longer matches content that uses the old one.
    RegisterComponent<RacingRoad>("RacingRoad");
    RegisterComponent<RacingTrackCtrl>("RacingTrackCtrl");
    RegisterComponent<RacingEffectCtrl>("RacingEffectCtrl");
    RegisterComponent<RacingObstacleCtrl>("RacingObstacleCtrl");
    RegisterComponent<RacingObstaclePass>("RacingObstaclePass");
    RegisterComponent<RacingObstacleSpringboard>("RacingObstacleSpringboard");
    RegisterComponent<RacingObstacleInfo>("RacingObstacleInfo");
    // The header of this base class comes in through those of its derived zombies.
    RegisterComponent<RacingZombieCtrl>("RacingZombieCtrl");
    RegisterComponent<RacingZombieChase>("RacingZombieChase");
    RegisterComponent<RacingZombieBomb>("RacingZombieBomb");
    RegisterComponent<RacingZombieStrong>("RacingZombieStrong");
}
