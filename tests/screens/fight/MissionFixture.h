#pragma once

#include "core/settings/VariousTimesManager.h"
#include "data/tables/ConfigManager.h"
#include "gameplay/missions/story/MainController.h"
#include "gameplay/missions/story/MissionJudgeController.h"
#include "gameplay/shooting/player/PlayerController.h"
#include "rules/economy/ItemManager.h"
#include "rules/progress/MissionsManager.h"
#include "support/StageTest.h"

/// A story mission without place or people, for the windows around its fight.
class MissionTest : public StageTest {
protected:
    /// In the briefing. It takes the place of the mission before, as after a restart.
    void StageMission(const std::string& id = "Main_01_02") {
        if (mission)
            mission->Object().DestroyNow();
        mission = &world.Create("Level").Add<MainController>();
        SceneObject& player = world.Create("Player", &mission->Object());
        player.Add<PlayerController>();
        mission->Init(*ConfigManager::Instance()->GetMissionEntity(id));
        player.DestroyNow(); // was only needed to have a judge
        mission->SetCurMissionState(MissionState::Briefing);
        Run(0.04);
    }

    Ref<MainController> mission;
};
