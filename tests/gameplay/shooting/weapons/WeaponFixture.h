#pragma once

#include "core/FightNews.h"
#include "core/Layers.h"
#include "engine/physics/Colliders.h"
#include "gameplay/shooting/ShootingFixture.h"

/// A thing that a shot can hurt; writes its name down.
struct Board : Component, IHitAble {
    std::string name, *notes = nullptr;

    void OnHit(float, glm::vec3, physics::Collider*, float, glm::vec3, HitPos, HitType) override {
        *notes += name + " ";
    }
    Place& CurTransform() override { return GetPlace(); }
    std::string GetName() const override { return name; }
    physics::Collider* CurCollider() const override { return nullptr; }
};

/// A player who looks along +z with a weapon of the game in hand.
class WeaponTest : public ShootingTest {
protected:
    void Take(int id) {
        mission = &world.Create("Level").Add<PlainMission>();
        player = world.Clone(world.templates.Get("player/Sniper"), &mission->Object())
                     .GetBelow<PlayerController>();
        view = player->playerCameraCtrl();
        world.Run(0.1);
        mission->CardEquiped = std::make_shared<WeaponTrial>(id, 5);
        EngineNotifications::RaiseCardUsed();
        weapon = player->WeaponCtrl();
        world.Run(0.1);
        mission->SetCurMissionState(MissionState::Briefing);
        mission->SetCurMissionState(MissionState::Sniping);
        weapon->Ready2Idle();
        world.Run(1);
    }

    /// A thin wall across the line of fire; with a name it can be hurt.
    SceneObject& MakeWall(TagType tag, float away, const std::string& name = "") {
        SceneObject& wall = world.Create("Wall");
        wall.tag = NameOf(tag);
        wall.SetLayer(static_cast<int>(LayerType::Layer_Collider));
        wall.place.SetPosition({0, 0, away});
        wall.Add<physics::BoxCollider>().SetSize({4, 4, 0.1f});
        if (!name.empty()) {
            auto& board = wall.Add<Board>();
            board.name = name;
            board.notes = &notes;
        }
        return wall;
    }

    Ref<WeaponController> weapon;
    std::string notes;
};
