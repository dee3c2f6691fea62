/*
 * Ties each component class to the name that content uses for it; a class may be renamed freely,
 * but its string has to match the content.
 */
#include "gameplay/missions/story/Register.h"

#include "gameplay/missions/story/GPSItem.h"
#include "gameplay/missions/story/MainController.h"
#include "gameplay/missions/story/MissionEffectCtrl.h"
#include "gameplay/missions/story/MissionLoader.h"

void RegisterStory() {
    RegisterComponent<GPSItem>("GPSItem");
    RegisterComponent<MainController>("MainController");
    RegisterComponent<MissionEffectCtrl>("MissionEffectCtrl");
    RegisterComponent<MissionLoader>("MissionLoader");
}
