/*
 * Puts a player with a rifle on an otherwise empty stage, so that shots can be tested without a
 * real level. StageMission has to come first, since OpenScope and MakePerson use the player and
 * the mission it makes. Rig and persons are all placed below the mission object.
 */
#pragma once

#include "app/GameController.h"
#include "core/CoroutineHelper.h"
#include "core/FightNews.h"
#include "core/settings/TestNeed.h"
#include "data/tables/ConfigManager.h"
#include "gameplay/actors/NpcController.h"
#include "gameplay/actors/NpcModelController.h"
#include "gameplay/missions/MissionCtrl.h"
#include "gameplay/shooting/cameras/CameraPlayer.h"
#include "gameplay/shooting/player/PlayerController.h"
#include "gameplay/shooting/weapons/WeaponController.h"
#include "rules/arsenal/WeaponManager.h"
#include "rules/progress/MissionsManager.h"
#include "support/StageTest.h"

/// A mission that somebody else judges.
struct PlainMission : MissionCtrl {
    std::string GetMissionID() const override { return "Main_01_01"; }
    // The object's name alone makes a target: MakePerson("Target", ..) makes one, and any other
    // name a bystander.
    bool CheckKillTarget(const NpcController& npc) const override { return npc.Name() == "Target"; }
    bool CheckTarget(const NpcController& npc) const override { return CheckKillTarget(npc); }
};

/// A new player on an empty stage. Levels come with `StageMission`.
class ShootingTest : public StageTest {
protected:
    // The kill show is kept outside the fixture, so one left by an earlier test would still be
    // there.
    ShootingTest() { EngineNotifications::ClearKillShow(); }

    /// A player at the origin, looking along +z with this pitch and yaw, with a weapon whose scope opens at
    /// once. The fight runs.
    void StageMission(glm::vec2 look = {}) {
        // A weapon reduced to its named points. "@body" refers to the child with that id, and
        // "bullet", 1 m ahead of the bone, is the muzzle.
        world.templates.Load("Bundles/Weapons/Game/Heron_Game", R"({"name": "Heron", "components": [
            {"type": "WeaponController", "animWeapon": "@body",
             "breathingSetting": {"xPeak": 1, "yPeak": 1, "cycle": 2, "interval": 0.2},
             "recoilSetting": {"upDis": 3, "upTime": 0.1, "downDis": 3, "downTime": 0.1, "backDis": 1, "backTime": 0.1}}],
            "children": [{"id": "body", "name": "Body", "components": [{"type": "Animator", "machine": "weapon"}],
                          "children": [{"name": "Bone001", "children": [
                {"name": "bullet", "position": [0, 0, 1]}, {"name": "Bolt"}, {"name": "Magazine"},
                {"name": "HandLeft"}, {"name": "HandRight"}]}]}]})");
        mission = &world.Create("Level").Add<PlainMission>();
        SceneObject& rig = world.Clone(world.templates.Get("player/Sniper"), &mission->Object());
        player = rig.GetBelow<PlayerController>();
        view = player->playerCameraCtrl();
        // Pitch and yaw come from the caller; the roll is zero.
        view->GetPlace().SetLocalAngles({look, 0});
        world.Run(0.1);
        mission->SetCurMissionState(MissionState::Briefing);
        mission->SetCurMissionState(MissionState::Sniping);
    }

    void OpenScope(float zoom = 1) {
        player->WeaponCtrl()->SetCross(zoom);
        // Gives the scope two seconds. A failed ASSERT leaves only this helper, and the calling
        // test goes on.
        ASSERT_TRUE(world.RunUntil([&] { return player->WeaponCtrl()->IsOpen(); }, 2));
    }

    NpcController& MakePerson(const std::string& name, glm::vec3 place) {
        SceneObject& object = world.Create(name, &mission->Object());
        object.place.SetPosition(place);
        auto& npc = object.Add<NpcController>();
        // One frame passes before the person is handed out, so changes to its health come after
        // its start.
        world.Step(1.0 / 60);
        return npc;
    }

    // These turn null when the mission is destroyed, which tests can check.
    Ref<MissionCtrl> mission;
    Ref<PlayerController> player;
    Ref<CameraPlayer> view;
};
