#include "gameplay/actors/fights/FoesFixture.h"

#include "app/audio/AudioManager.h"
#include "app/effects/EffectController.h"
#include "app/outlines/HighlightingCtrl.h"
#include "app/outlines/HighlightingMgr.h"
#include "core/FightNews.h"
#include "core/settings/ConstsHelper.h"
#include "engine/physics/PhysicsWorld.h"
#include "engine/picture/things/Drawable.h"
#include "engine/sound/Source.h"
#include "gameplay/actors/vehicles/VehicleController.h"
#include "gameplay/actors/vehicles/VehicleModelController.h"
#include "gameplay/shooting/weapons/VitalPartCtrl.h"
#include "gameplay/shooting/weapons/WayOfBullet.h"

namespace {

class VehicleTest : public FoesTest {
protected:
    /// By night, and after Bea.
    struct Night : Fight {
        bool CheckNightScene() const override { return true; }
        bool CheckKillTarget(const NpcController& npc) const override { return npc.Name() == "Bea"; }
        bool CheckProtectTarget(const NpcController& npc) const override { return npc.Name() == "Al"; }
        bool CheckTargetVehicle(const VehicleController& vehicle) const override {
            return vehicle.entityId == "203";
        }
    };

    VehicleTest() {
        fight = &fight->Object().Add<Night>();
        fight->NpcContainer = &world.Create("People", &fight->Object());
        fight->SetCurMissionState(MissionState::Sniping);
    }

    /// Al drives, and Bea sits beside him.
    VehicleController& Manned(const std::string& row, float height = 0) {
        Stand(R"({"name": "Ride", "position": [0, )" + std::to_string(height) + R"(, 20], "components": [
            {"type": "VehicleController", "entityId": ")" +
              row + R"(", "container": "@seats", "curDriver": "@al"}],
            "children": [{"id": "seats", "name": "Seats", "children": [
                {"id": "al", "name": "Al", "components": [{"type": "NpcController", "defaultAnimId": "2103"}]},
                {"name": "Bea", "position": [0.42, 0.24, 0], "components": [
                    {"type": "NpcController", "defaultAnimId": "2104", "affectedPanicLevel": "Level_1"}]}]}]})");
        return *fight->AllVehicleList.back();
    }
    VehicleController& Empty(const std::string& row, const std::string& position = "[0, 0, 20]") {
        Stand(R"({"name": "Ride", "position": )" + position +
              R"(, "components": [{"type": "VehicleController",
                  "entityId": ")" +
              row + R"("}]})");
        return *fight->AllVehicleList.back();
    }
    static void Hit(VehicleController& vehicle, float damage, HitType type = HitType::Npc) {
        vehicle.OnHit(damage, {}, nullptr, 0, {}, HitPos::Body, type);
    }
    bool Smokes() {
        return std::ranges::any_of(world.FindAll<EffectController>(), [](const EffectController* effect) {
            return effect->Object().name.starts_with("WreckSmoke");
        });
    }
    static bool IsOutlined(const SceneObject& object) {
        return object.GetBelow<HighlightingCtrl>()->IsShown();
    }
    static bool IsMarkedAs(const VehicleController& vehicle, glm::vec3 HighlightingMgr::*colour) {
        return IsOutlined(vehicle.Object()) &&
               vehicle.Object().GetBelow<picture::Outline>()->colour == HighlightingMgr::Instance()->*colour;
    }
    int Lamps(bool onlyLit) const {
        int count = 0;
        for (const SceneObject* root : world.Roots())
            count += root->name == "VehicleLamp" && (root->IsActive() || !onlyLit);
        return count;
    }
};

TEST_F(VehicleTest, EachKindRunsSoundsAndCanBeWreckedThroughAWeakPointThatIsSeen) {
    for (const char* row : {"101", "102", "103", "104", "201", "202", "301", "401", "501"}) {
        SCOPED_TRACE(row);
        VehicleController& vehicle = Empty(row);
        SceneObject& model = vehicle.Model()->Object();
        const SceneObject* turning = model.Child("Front") ? model.Child("Front") : model.Child("Propeller");
        const Place& part = (turning ? turning : model.Child("Rotor"))->place;
        vehicle.ChangeAnim("201");
        Run(0.5);
        const glm::quat before = part.Rotation();
        vehicle.GetPlace().Move({0, 0, 0.2f});
        RunFrames();
        EXPECT_LT(std::abs(glm::dot(before, part.Rotation())), 0.999f);
        EXPECT_TRUE(vehicle.Object().GetBelow<sound::Source>()->IsPlaying());

        VitalPartCtrl& weak = *vehicle.Model()->vitalPartCtrlList.at(0);
        const glm::vec3 middle = weak.GetPlace().World().ToWorld({0, 0.5f, 0});
        const auto met = physics::PhysicsWorld::Current().Between(middle + glm::vec3(-30, 8, 0), middle,
                                                                  Player().shootMask);
        EXPECT_EQ(&met.at(0).collider->Object(), &weak.Object());
        vehicle.invincible2Player = true;
        weak.OnHit(100, {}, nullptr, 0, {}, HitPos::Body, HitType::RPG);
        EXPECT_FALSE(vehicle.IsAlive());
        EXPECT_EQ(vehicle.CurHitType(), HitType::Bullet);
        EXPECT_FALSE(vehicle.Object().GetBelow<sound::Source>()->IsPlaying());
        Run(2);
        EXPECT_LT(glm::distance(vehicle.GetPlace().Position(), glm::vec3(0, 0, 20)), 5)
            << "no wreck flies off";
        vehicle.Object().DestroyNow();
    }
    EXPECT_EQ(Heard("TargetDead Ride"), 9);
}

TEST_F(VehicleTest, ABulletPassesBelowATrain) {
    Empty("520");
    EXPECT_TRUE(WayOfBullet({-30, 0.4f, 20}, {1, 0, 0}, Player().shootMask).empty());
}

TEST_F(VehicleTest, OneThatTakesTwoWeakPointsDrivesOnAfterTheFirst) {
    VehicleController& car = Empty("101");
    car.ChangeAnim("201");
    car.curHp = 109, car.mostOfVitalPart = 55;
    const auto hitWeakPoint = [&] {
        car.Model()->vitalPartCtrlList.at(0)->OnHit(900, {}, nullptr, 0, {}, HitPos::Body, HitType::Bullet);
    };
    hitWeakPoint();
    EXPECT_EQ(car.curHp, 54);
    EXPECT_EQ(car.CurMoveSpeed(), 0);
    Run(20);
    EXPECT_GT(car.CurMoveSpeed(), 0);
    EXPECT_TRUE(Smokes()) << "it needs more, and shows that it was hit";
    hitWeakPoint();
    EXPECT_FALSE(car.IsAlive());
}

TEST_F(VehicleTest, AnimationsDecideSpeedEngineAndLamps) {
    struct Case {
        const char *row, *anim;
        float speed;
        bool sounds;
        int lamps;
    };
    Ref<VehicleController> vehicle;
    for (const Case& each : {Case{"101", "801", 5, true, 2},
                             {"101", "401", 0, true, 2},
                             {"101", "101", 0, false, 0},
                             {"101", "701", 5, false, 0},
                             {"301", "101", 0, true, 0},
                             {"301", "103", 0, true, 0},
                             {"301", "102", 0, false, 0},
                             {"301", "103", 0, false, 0}}) {
        SCOPED_TRACE(std::string(each.row) + " " + each.anim);
        if (!vehicle || vehicle->entityId != each.row)
            vehicle = &Empty(each.row);
        vehicle->ChangeAnim(each.anim);
        EXPECT_EQ(vehicle->CurMoveSpeed(), each.speed);
        EXPECT_EQ(vehicle->Object().GetBelow<sound::Source>()->IsPlaying(), each.sounds);
        EXPECT_EQ(Lamps(true), each.lamps);
    }
    vehicle->ChangeAnim("201");
    for (const MissionState state :
         {MissionState::Paused, MissionState::Sniping, MissionState::Revive, MissionState::Sniping}) {
        fight->SetCurMissionState(state);
        EXPECT_EQ(vehicle->Object().GetBelow<sound::Source>()->IsPlaying(), state == MissionState::Sniping);
    }
}

TEST_F(VehicleTest, AnEngineStaysSilentWhenSoundsWereSwitchedOffInThePause) {
    VehicleController& car = Empty("101");
    car.ChangeAnim("201");
    fight->SetCurMissionState(MissionState::Paused);
    AudioManager::Instance()->SetSound(false);
    fight->SetCurMissionState(MissionState::Sniping);
    RunFrames();
    EXPECT_EQ(car.Object().GetBelow<sound::Source>()->volume, 0);
}

TEST_F(VehicleTest, ARowOfItsOwnIsUsedAndOneWithoutAModelTakesNoPart) {
    const SceneObject& cast = Stand(R"(
        {"name": "Sideways", "position": [0, 0, 20], "components": [{"type": "VehicleController", "entityId": "",
            "entity": {"id": "150", "category": 1, "model": "Van"}}]},
        {"name": "Ghost", "position": [9, 0, 20], "components": [{"type": "VehicleController", "entityId": "",
            "entity": {"id": "151", "category": 1, "model": "Nothing"}}]})");
    ASSERT_EQ(fight->AllVehicleList.size(), 1u);
    EXPECT_NEAR(fight->AllVehicleList[0]->Model()->GetPlace().Forward().x, 1, 1e-4);
    VehicleController& ghost = *cast.Child("Ghost")->Get<VehicleController>();
    EventsManager::Instance()->ThrowEvent(Type::LeaveVehicle, &ghost.Object(), nullptr);
    Hit(ghost, 100);
    Run(0.3);
    EXPECT_EQ(Heard("TargetDead Ghost"), 1);
}

TEST_F(VehicleTest, AWreckKillsThoseInItAndAParagliderDropsThem) {
    VehicleController& car = Manned("101");
    car.invincible2Player = true;
    Hit(car, 500, HitType::RPG);
    Hit(car, 500, HitType::None);
    Hit(car, 60);
    EXPECT_EQ(car.curHp, 40);
    Person("Bea").TryEffectedByPanic(PanicLevel::Level_3, {});
    EXPECT_FALSE(Person("Bea").EffectedPanic()) << "who rides keeps calm";
    Hit(car, 60);
    for (const char* name : {"Al", "Bea"}) {
        EXPECT_EQ(Person(name).CurHitType(), HitType::Vehicle);
        EXPECT_EQ(Person(name).Object().GetBelow<picture::Drawable>()->Colour(), glm::vec4(1));
    }
    Run(11);
    EXPECT_LT(car.Model()->Object().GetBelow<picture::Drawable>()->Colour().r, 0.5f)
        << "it stays charred when the fire is out";
    EXPECT_EQ(Heard("TargetDead Ride"), 1);
    Person("Bea").Object().DestroyNow();
    car.Object().DestroyNow();

    VehicleController& glider = Manned("401", 8);
    Hit(glider, 1);
    EXPECT_TRUE(glider.behaviorAblePool.empty());
    EXPECT_TRUE(Person("Al").IsAlive());
    Run(3);
    EXPECT_EQ(Person("Al").CurHitType(), HitType::Drop);
}

TEST_F(VehicleTest, ADeadPassengerFallsOutAndADeadDriverTakesTheHelicopterDown) {
    VehicleController& helicopter = Manned("301", 10);
    Fell(Person("Bea"));
    Run(1);
    EXPECT_EQ(Person("Bea").Object().Parent(), fight->NpcContainer.Get());
    EXPECT_TRUE(helicopter.IsAlive());

    Fell(Person("Al"));
    Run(0.1);
    EXPECT_TRUE(helicopter.IsAlive());
    Run(3);
    EXPECT_EQ(Person("Al").CurVehicle(), &helicopter);
    EXPECT_EQ(Person("Al").Model()->State(), RagdollState::Seated);
    EXPECT_LT(helicopter.GetPlace().Position().y, 2);
    EXPECT_FALSE(helicopter.Model()->Object().Child("Ram")->IsActive()) << "it has crashed";

    VehicleController& glider = Empty("401", "[20, 8, 20]");
    Stand(
        R"({"name": "Floor", "layer": "Layer_Scene", "components": [{"type": "ModelRenderer", "model": "land/court"}]},
             {"name": "Cy", "components": [{"type": "NpcController"}]})");
    glider.AddBehaviorAble(Person("Cy").Object(), true, {}, glm::vec3(1), {});
    Fell(Person("Cy"));
    EXPECT_FALSE(Person("Cy").CurVehicle());
    Run(0.5);
    EXPECT_TRUE(glider.IsAlive());
    EXPECT_GT(glider.GetPlace().Position().y, 4);
    Run(3);
    const SceneObject& canopy = *glider.Model()->Object().Child("Canopy");
    EXPECT_LT(canopy.place.Position().y, 0.3f) << "it sinks to the ground, and lies down";
    EXPECT_LT(canopy.place.World().scale.y, 0.1f);
}

TEST_F(VehicleTest, WhoSitsInACarStaysInHisSeat) {
    VehicleController& car = Manned("105");
    Run(1);
    Fell(Person("Bea"));
    Run(2);
    EXPECT_TRUE(car.IsAlive());
    EXPECT_EQ(Person("Bea").CurVehicle(), &car);
    EXPECT_EQ(Person("Bea").Model()->State(), RagdollState::Seated);
}

TEST_F(VehicleTest, AWantedOneIsWholeUntilTheFilmHasShownTheShot) {
    VehicleController& yacht = Empty("203", "[0, 5, 20]");
    const auto isCharred = [&] {
        return yacht.Model()->Object().GetBelow<picture::Drawable>()->Colour().r < 0.5f;
    };
    Hit(yacht, 100);
    EXPECT_FALSE(yacht.IsAlive());
    EXPECT_FALSE(isCharred());
    EngineNotifications::RaiseKill();
    EXPECT_TRUE(isCharred());
}

TEST_F(VehicleTest, WhoFallsAboardABoatOrATrainLiesOnItsFloor) {
    const std::tuple<const char*, const char*, glm::vec3> rides[] = {{"203", "Cy", {0, 1, 2.5f}},
                                                                     {"522", "Dee", {0.5f, 1.15f, -2.36f}}};
    for (const auto& [row, name, at] : rides) {
        VehicleController& ride = Empty(row, "[0, 5, 20]");
        Stand(R"({"name": ")" + std::string(name) + R"(", "components": [{"type": "NpcController"}]})");
        ride.AddBehaviorAble(Person(name).Object(), false, at, glm::vec3(1), {});
        Fell(Person(name));
        Run(2);
        EXPECT_GT(
            Person(name).Model()->GetBodyColliderByBone(animation::Limb::Spine)->GetPlace().Position().y,
            5 + at.y - 0.5f)
            << name;
        ride.Object().DestroyNow();
    }
}

TEST_F(VehicleTest, WhoIsShotBesideAVanLiesBesideIt) {
    Empty("102");
    Stand(R"({"name": "Cy", "position": [1.3, 0, 20], "components": [{"type": "NpcController"}]})");
    const NpcCollider& chest = *Person("Cy").Model()->GetBodyColliderByBone(animation::Limb::Spine);
    Person("Cy").OnHit(Person("Cy").curHp, {}, chest.CurCollider(), ConstsHelper::NpcBulletForce, {-1, 0, 0},
                       HitPos::Body, HitType::Npc);
    Run(2);
    EXPECT_GT(chest.GetPlace().Position().x, 0.9f);
}

TEST_F(VehicleTest, RidersAndOutlineGoWithANewModelAndLeaveByItsExits) {
    VehicleController& car = Manned("101");
    car.ChangeAnim("201");
    EngineNotifications::RaiseGpsUsed();
    EXPECT_FALSE(IsOutlined(Person("Bea").Object())) << "the car wears it for her";
    while (car.entity.id == "101")
        car.ChangeModelRandom();
    RunFrames();
    const SceneObject& seat = *car.Model()->onPoint;
    EXPECT_EQ(Person("Al").Object().Parent(), &seat);
    EXPECT_EQ(Person("Al").GetPlace().Position(), seat.place.Position());
    EXPECT_LT(glm::distance(Person("Bea").GetPlace().Local().position, glm::vec3(0.84f, 0, 0)), 0.01f);
    EXPECT_TRUE(IsMarkedAs(car, &HighlightingMgr::enemyColor)) << "though an honest man drives her";
    EXPECT_EQ(Lamps(true), 2);
    EXPECT_EQ(Lamps(false), 2);

    const auto leave = [&](SceneObject* who, const char* exit) {
        EventsManager::Instance()->ThrowEvent(Type::LeaveVehicle, &car.Object(), who, {exit});
        return car.behaviorAblePool.size();
    };
    EXPECT_EQ(leave(nullptr, "2"), 2u) << "there is no such exit";
    EXPECT_EQ(leave(&Player().Object(), "0"), 2u) << "he does not ride";
    EXPECT_EQ(leave(&Person("Bea").Object(), "1"), 1u);
    EXPECT_EQ(Person("Bea").GetPlace().Position(), car.Model()->GetOffPoint(1)->place.Position());
    EXPECT_TRUE(IsOutlined(Person("Bea").Object()));
    EXPECT_TRUE(IsMarkedAs(car, &HighlightingMgr::alliedColor));

    car.AddBehaviorAble(Person("Bea").Object(), false, {}, glm::vec3(1), {});
    EXPECT_FALSE(IsOutlined(Person("Bea").Object()));
    EXPECT_TRUE(IsMarkedAs(car, &HighlightingMgr::enemyColor));
    Fell(Person("Bea"));
    EXPECT_TRUE(IsMarkedAs(car, &HighlightingMgr::alliedColor));
    Person("Bea").Object().DestroyNow();
    std::swap(car.behaviorAblePool[0], car.behaviorAblePool[1]);
    leave(nullptr, "front");
    EXPECT_FALSE(Person("Al").CurVehicle()) << "who is gone holds nobody up";
    EXPECT_FALSE(car.curDriver);
    EXPECT_FALSE(IsOutlined(car.Object()));
}

TEST_F(VehicleTest, TheHintMarksOneThatHasToFallItself) {
    VehicleController &boat = Empty("203", "[0, 5, 20]"), &car = Empty("101", "[9, 0, 40]");
    const auto beginFight = [this] {
        fight->SetCurMissionState(MissionState::Briefing);
        fight->SetCurMissionState(MissionState::Sniping);
    };
    beginFight();
    EXPECT_FALSE(IsOutlined(boat.Object()));
    fight->GpsEquiped = true;
    beginFight();
    EXPECT_TRUE(IsOutlined(boat.Object()));
    EXPECT_FALSE(IsOutlined(car.Object()));
    Hit(boat, 100);
    EngineNotifications::RaiseKill();
    EXPECT_FALSE(IsOutlined(boat.Object()));
}

TEST_F(VehicleTest, OneBoardsAtOnceAndThePlayerHearsTheEngineFromInside) {
    Stand(
        R"({"id": "van", "name": "Van", "position": [5, 0, 20], "components": [{"type": "VehicleController", "entityId": "102"}]},
             {"name": "Al", "components": [{"type": "NpcController"}, {"type": "Drive", "driveActions": [
                {"triggerEvents": [{"eventType": "LevelStart"}], "completeEvents": [{"eventType": "DriveMode"}],
                 "vehicleCtrl": "@van", "driveAnim": "2104", "position": [0.4, 0.5, 1], "scale": [0, 0, 0]}]}]})");
    Throw(Type::LevelStart);
    RunFrames(2);
    ASSERT_EQ(Heard("DriveMode Al"), 1);
    EXPECT_EQ(Person("Al").CurAnimId(), "2104");
    EXPECT_LT(glm::distance(Person("Al").GetPlace().Position(), glm::vec3(5.4f, 0.5f, 21)), 0.01f);
    EXPECT_EQ(Person("Al").GetPlace().World().scale, glm::vec3(1));

    VehicleController& van = *Person("Al").CurVehicle();
    van.AddBehaviorAble(Player().Object(), false, {0, 3, 0}, glm::vec3(1), {});
    van.ChangeAnim("201");
    EXPECT_EQ(van.Object().GetBelow<sound::Source>()->clip, "car_inside");
    Hit(van, 100);
    EXPECT_TRUE(van.CheckPlayer());
    EXPECT_EQ(Lost(), 0);
}

TEST_F(VehicleTest, ItRunsOverThoseWhoCanBeAndOnlyWhileItMoves) {
    Stand(
        R"({"name": "Car", "position": [0, 0, 20], "components": [{"type": "VehicleController", "entityId": "101"},
                {"type": "Move", "moveActions": [{"triggerEvents": [{"eventType": "LevelStart"}], "waypoints": [{"point": [0, 0, 40]}]}]}]},
             {"name": "Leaner", "position": [0, 0, 22.1], "components": [{"type": "NpcController", "hitByVehicle": true}]},
             {"name": "Lucky", "position": [0, 0, 27], "components": [{"type": "NpcController"}]},
             {"name": "Late", "position": [0, 0, 31], "components": [{"type": "NpcController", "hitByVehicle": true}]})");
    Run(0.5);
    EXPECT_TRUE(Person("Leaner").IsAlive());
    Throw(Type::LevelStart);
    Run(3);
    EXPECT_TRUE(Person("Lucky").IsAlive());
    EXPECT_FALSE(Person("Late").IsAlive());
    EXPECT_EQ(Person("Late").CurHitType(), HitType::Vehicle);
}

TEST_F(VehicleTest, ABombHurtsThoseInItsReach) {
    VehicleController &near = Empty("101", "[3, 0, 40]"), &far = Empty("101", "[9, 0, 40]");
    Stand(
        R"({"name": "Carrier", "position": [0, 0, 40], "components": [{"type": "NpcController"}, {"type": "Bomb",
              "bombActions": [{"triggerEvents": [{"eventType": "LevelStart"}], "ATKValue": 30, "ATKRadius": 5}]}]})");
    Throw(Type::LevelStart);
    Run(0.2);
    EXPECT_EQ(near.curHp, 70);
    EXPECT_EQ(far.curHp, 100);
}

} // namespace
