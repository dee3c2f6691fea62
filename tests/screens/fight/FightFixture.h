#pragma once

#include "app/GameManager.h"
#include "app/audio/AudioManager.h"
#include "app/audio/Register.h"
#include "app/ui/FairyUIManager.h"
#include "core/settings/VariousTimesManager.h"
#include "engine/picture/Camera.h"
#include "engine/sound/Register.h"
#include "engine/ui/Root.h"
#include "engine/ui/Ui.h"
#include "engine/ui/files/Kit.h"
#include "gameplay/actors/FightSigns.h"
#include "gameplay/shooting/ShootingFixture.h"
#include "rules/economy/ItemManager.h"
#include "screens/fight/hud/FightingPanel.h"
#include "screens/fight/hud/Register.h"
#include "screens/fight/signs/Register.h"

/// A fight with its windows, and a player with mouse and keys.
class FightTest : public ShootingTest {
protected:
    FightTest() {
        sound::Register();
        RegisterAudio();
        RegisterHud();
        RegisterFightSigns();
        SaveManager::Instance()->Init({GameManager::Instance(), ItemManager::Instance(),
                                       MissionsManager::Instance(), WeaponManager::Instance()});
        SaveManager::Instance()->Load();
        GameManager::Instance()->SetLanguage("English");
        AudioManager::Instance()->SetSound(false);
        GameController::Instance()->missionType = MissionType::Main;
        FairyUIManager::Instance();
        world.Step(0.02);
    }
    ~FightTest() override { GameController::Instance()->missionType = MissionType::Main; }

    /// The first level was won before, so all controls are there at once.
    void Begin(MissionType mode = MissionType::Main) {
        VariousTimesManager::Instance()->SetMissionSuccessTimes("Main_01_01");
        BeginAsNewcomer(mode);
        Run(0.6); // it takes touches now
    }
    void BeginAsNewcomer(MissionType mode = MissionType::Main) {
        StartMission();
        GameController::Instance()->missionType = mission->missionType = mode;
        GameController::Instance()->missionCtrl = mission.Get();
        Show();
    }
    void Show() {
        FairyUIManager::Instance()->ShowPanelNew(PanelName::FightingPanel);
        FairyUIManager::Instance()->ShowPanelNew(PanelName::KillNodePanel);
        Run(0.06);
    }

    void Run(double seconds) { world.Run(seconds, 0.02); }
    void Tap(const std::string& key) {
        input.Press(key);
        world.Step(0.02);
        input.Release(key);
        world.Step(0.02);
    }
    static FightingPanel& Hud() { return *FightingPanel::Instance; }
    template <class T = ui::Object> static T& Get(std::string_view name) {
        return Hud().mainUI->Get<T>(name);
    }
    static bool Sees(std::string_view name) { return Get(name).IsOnScreen(); }
    static ui::Group& Banners() { return *FairyUIManager::Instance()->GetPanelObj(PanelName::KillNodePanel); }
    WeaponController& Weapon() const { return *player->WeaponCtrl(); }

    ui::Kit kit{CONTENT};
    ui::Root root{world, input};
};
