#pragma once

#include "core/PanelName.h"
#include "core/settings/VariousTimesManager.h"
#include "engine/picture/Camera.h"
#include "gameplay/actors/FightSigns.h"
#include "gameplay/shooting/ShootingFixture.h"
#include "rules/economy/ItemManager.h"
#include "screens/fight/hud/FightingPanel.h"

/// A fight with its windows, and a player with mouse and keys.
class FightTest : public ShootingTest {
protected:
    /// The first level was won before, so all controls are there at once.
    void BeginFight(MissionType mode = MissionType::Main) {
        VariousTimesManager::Instance()->SetMissionSuccessTimes("Main_01_01");
        BeginAsNewcomer(mode);
        Run(0.6); // it takes touches now
    }
    void BeginAsNewcomer(MissionType mode = MissionType::Main) {
        StageMission();
        GameController::Instance()->missionType = mode;
        GameController::Instance()->missionCtrl = mission.Get();
        ShowHud();
    }
    void ShowHud() {
        Windows().ShowPanelNew(PanelName::FightingPanel);
        Windows().ShowPanelNew(PanelName::KillNodePanel);
        Run(0.06);
    }

    static FightingPanel& Hud() { return *FightingPanel::Instance; }
    template <class T = ui::Object> static T& Get(std::string_view name) {
        return Hud().mainUI->Get<T>(name);
    }
    static bool Shows(std::string_view name) { return Get(name).IsOnScreen(); }
    static int Rounds() { return Get<ui::List>("list_bullet").Count(); }
    static ui::Group& Banners() { return *Windows().GetPanelObj(PanelName::KillNodePanel); }
    WeaponController& Weapon() const { return *player->WeaponCtrl(); }
};
