#include "gameplay/missions/story/Register.h"

#include "gameplay/missions/story/MainController.h"
#include "gameplay/missions/story/MissionEffectCtrl.h"
#include "gameplay/missions/story/MissionLoader.h"

void RegisterStory() {
    RegisterComponent<MainController>("MainController");
    RegisterComponent<MissionEffectCtrl>("MissionEffectCtrl");
    RegisterComponent<MissionLoader>("MissionLoader");
}
