#pragma once

#include "app/ui/ShellFixture.h"
#include "core/settings/VariousTimesManager.h"
#include "gameplay/missions/story/MainController.h"
#include "gameplay/missions/story/MissionJudgeController.h"
#include "gameplay/shooting/player/PlayerController.h"
#include "rules/arsenal/WeaponManager.h"
#include "rules/economy/ItemManager.h"
#include "rules/progress/MissionsManager.h"

/// A story mission without place or people, for the windows around its fight.
class MissionTest : public ShellTest {
protected:
    MissionTest() {
        SaveManager::Instance()->Init({GameManager::Instance(), ItemManager::Instance(),
                                       MissionsManager::Instance(), WeaponManager::Instance()});
        SaveManager::Instance()->Load();
        GameManager::Instance()->SetLanguage("English");
        GameController::Instance()->missionType = MissionType::Main;
    }

    /// In the briefing. It takes the place of the mission before, as after a restart.
    void StartMission(const std::string& id = "Main_01_02") {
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

    void Show(PanelName panel) {
        windows().ShowPanelNew(panel);
        Run(0.04);
    }
    template <class T = ui::Object> static T& Part(PanelName panel, std::string_view name) {
        return Component(panel).Get<T>(name);
    }

    Ref<MainController> mission;
};
