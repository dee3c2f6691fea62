#include "core/PanelName.h"
#include "engine/physics/PhysicsWorld.h"
#include "gameplay/actors/NpcController.h"
#include "gameplay/actors/vehicles/VehicleController.h"
#include "gameplay/actors/vehicles/VehicleModelController.h"
#include "gameplay/missions/MissionCtrl.h"
#include "gameplay/shooting/player/PlayerController.h"
#include "gameplay/shooting/weapons/VitalPartCtrl.h"
#include "gameplay/shooting/weapons/rockets/MissileCtrl.h"
#include "support/GameTest.h"

namespace {

class QuayTest : public GameTest {
protected:
    void Enter(const std::string& more = "") {
        Give("passed up to 1-3" + more);
        StartMission("Special_00_02");
    }
    static VehicleController& Vehicle(std::string_view name) {
        return *GetWorld().Find(name)->Get<VehicleController>();
    }
    void ShootTank(std::string_view name) {
        const Place& tank = Vehicle(name).Model()->vitalPartCtrlList.front()->GetPlace();
        ASSERT_TRUE(Track([&] { return tank.World().ToWorld({0, 0.5f, 0}); }, [] { return true; }, 20));
        Run(0.1);
    }
};

TEST_F(QuayTest, PassengerDriverTankAndCanisterAreShotAndEverybodyRuns) {
    Enter();
    VehicleController& car = Vehicle("Car");
    car.moveSpeed = 40;
    Wait(
        "another model", [&] { return car.entity.id != "101"; }, 120);
    car.moveSpeed = 3;
    car.ChangeAnim("201");
    Shoot("Passenger");
    Run(1);
    EXPECT_EQ(Person("Passenger").CurVehicle(), &car);
    EXPECT_TRUE(car.IsAlive());
    Shoot("Driver");
    Wait(
        "the wreck", [&] { return !car.IsAlive(); }, 5);
    EXPECT_FALSE(car.CurAction());

    ShootAt(Vehicle("Van").GetPlace().Position() + glm::vec3(0, 0.8f, 0));
    EXPECT_EQ(Vehicle("Van").curHp, 10) << "its body takes no harm";
    ShootTank("Van");
    EXPECT_FALSE(Vehicle("Van").IsAlive());
    ShootTank("Paraglider");
    EXPECT_FALSE(Vehicle("Paraglider").IsAlive());

    Wait(
        "an empty quay",
        [] {
            bool allGone = true;
            for (const char* name : {"Tourist", "Reader", "Docker", "Painter"}) {
                const glm::vec3 place = Person(name).GetPlace().Position();
                EXPECT_FALSE(physics::PhysicsWorld::Current().TouchesSphere(
                    place + glm::vec3(0, 0.7f, 0), 0.1f, layers::Mask({"Layer_Collider"})))
                    << name << " runs through a wall";
                allGone &= std::abs(place.x) > 41;
            }
            return allGone;
        },
        25);
    EXPECT_FALSE(Person("Pilot").IsAlive());
    Shoot("Skipper");
    AwaitWindow(PanelName::SuccessWindow);
}

TEST_F(QuayTest, AWreckedCarStaysOnTheIce) {
    Give("passed up to 5-11, meets Main_05_12");
    StartMission("Main_05_12");
    VehicleController& car = Vehicle("Car");
    car.OnHit(car.curHp, {}, nullptr, 0, {}, HitPos::Body, HitType::Npc);
    for (int seconds = 0; seconds < 4; ++seconds) {
        Run(1);
        EXPECT_NEAR(car.GetPlace().Position().y, 1, 2) << "it neither sinks nor flies";
    }
}

TEST_F(QuayTest, WhoFallsOnADeckLiesThereWhileTheBoatSailsOn) {
    Give("passed up to 2-10, meets Main_02_11");
    StartMission("Main_02_11");
    Shoot("Conrad");
    Wait("the hit", [] { return !Person("Conrad").IsAlive(); });
    AwaitWindow(PanelName::SuccessWindow);
    const VehicleController& yacht = Vehicle("Yacht");
    EXPECT_EQ(Person("Conrad").CurVehicle(), &yacht);
    EXPECT_GT(ChestOf(Person("Conrad")).y, yacht.GetPlace().Position().y + 0.9f);
}

TEST_F(QuayTest, WhoGoesDownInACabinComesUpAgain) {
    constexpr float sea = -2;
    Give("passed up to 2-22, meets Main_02_23");
    StartMission("Main_02_23");
    for (const char* name : {"Buyer's boat", "Seller's boat"})
        Vehicle(name).OnHit(Vehicle(name).curHp, {}, nullptr, 0, {}, HitPos::Body, HitType::Npc);
    Run(15);
    for (const char* name : {"Buyer", "Seller"})
        EXPECT_NEAR(ChestOf(Person(name)).y, sea, 1) << name;
}

TEST_F(QuayTest, WhoFallsOutOfAHelicopterStaysWhereHeLands) {
    Give("passed up to 9-3, meets Main_09_04");
    StartMission("Main_09_04");
    NpcController& gunner = Person("Severo");
    Run(1);
    gunner.OnHit(1000, {}, nullptr, 0, {}, HitPos::Body, HitType::Npc);
    Run(4);
    const glm::vec3 lay = ChestOf(gunner), flew = Vehicle("Gunship").GetPlace().Position();
    Run(1);
    EXPECT_GT(glm::distance(Vehicle("Gunship").GetPlace().Position(), flew), 1);
    EXPECT_LT(glm::distance(ChestOf(gunner), lay), 0.1f);
}

TEST_F(QuayTest, WhoIsShotInAHatchLiesStillOnceItsLidHasClosed) {
    Give("passed up to 8-18, meets Main_08_19");
    StartMission("Main_08_19");
    const std::pair<const char*, float> heights[]{{"Wrecker one", -0.9f}, {"Wrecker two", -0.05f}};
    for (const auto& [name, height] : heights) {
        const NpcController& wrecker = Person(name);
        Wait(
            name, [&] { return wrecker.GetPlace().Position().y > height; }, 15);
        Person(name).OnHit(1000, {}, nullptr, 0, {}, HitPos::Body, HitType::Npc);
    }
    Run(7);
    const glm::vec3 lay[]{ChestOf(Person("Wrecker one")), ChestOf(Person("Wrecker two"))};
    Run(0.5);
    for (std::size_t i = 0; i < std::size(lay); ++i) {
        EXPECT_LT(lay[i].y, 0.5f) << heights[i].first;
        EXPECT_LT(glm::distance(ChestOf(Person(heights[i].first)), lay[i]), 0.05f) << heights[i].first;
    }
}

TEST_F(QuayTest, TheLevelIsLeftWhileADriverIsDying) {
    Enter();
    Run(1);
    Person("Driver").OnHit(1000, {}, nullptr, 0, {}, HitPos::Body, HitType::Npc);
    Press("Escape");
    ASSERT_TRUE(Vehicle("Car").IsAlive());
    Tap(PanelName::PauseWindow, "btn_restart");
    AwaitGone(PanelName::PauseWindow);
    AwaitFight();
    Run(0.5);
    EXPECT_TRUE(Vehicle("Car").IsAlive());
    EXPECT_EQ(Person("Driver").CurVehicle(), &Vehicle("Car"));
}

TEST_F(QuayTest, ARocketPassesCloseByACarAndItsBlastSparesParaglidersAndThePlayersRide) {
    Enter(", holds weapon 201");
    const auto hasBurst = [] { return GetWorld().FindAll<MissileCtrl>().empty(); };
    // At the height of the eye, so that the rocket flies through the zone beside it.
    VehicleController& van = Vehicle("Van");
    van.GetPlace().SetWorld({-2.5f, 9.5f, 12}, glm::quat(1, 0, 0, 0));
    van.Model()->Object().Child("Zone")->place.SetLocalScale({3, 10, 1});
    ShootAt({0, 11.18f, 200});
    Wait(
        "the rocket", [&] { return !hasBurst(); }, 2);
    Wait("its end", hasBurst, 20);
    EXPECT_TRUE(van.IsAlive());

    van.GetPlace().SetPosition({0, 0, 43});
    VehicleController &glider = Vehicle("Paraglider"), &boat = Vehicle("Boat");
    for (VehicleController* each : {&glider, &boat}) {
        each->SetCurMoveSpeed(0);
        each->GetPlace().SetPosition({each == &boat ? 2.5f : -2.5f, 0, 42});
    }
    boat.behaviorAblePool.assign(1, &MissionCtrl::Player()->Object());
    Person("Skipper").invincible2All = Person("Pilot").invincible2All = true;
    ShootAt({0, 0.5f, 40.5f});
    Wait(
        "the blast", [&] { return !van.IsAlive(); }, 10);
    EXPECT_EQ(van.CurHitType(), HitType::RPG);
    EXPECT_TRUE(glider.IsAlive());
    EXPECT_TRUE(boat.IsAlive());
}

} // namespace
