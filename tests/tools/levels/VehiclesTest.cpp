// Vehicles and machines: what their words become, and what the judge asks of them.
#include "Played.h"
#include "Unfair.h"
#include "gameplay/actors/NpcController.h"
#include "gameplay/actors/vehicles/VehicleController.h"
#include "gameplay/actors/vehicles/VehicleModelController.h"
#include "gameplay/missions/MissionCtrl.h"

namespace {

/// Both ends of the lane lie behind sheds; on the drive one looks into the windscreen.
const std::string roads =
                      "road lane: left end -15 13, -8 12.5, -7 3, customs 3 3, gate 12 3, 18.5 3, 19.5 12.5, "
                      "right end 26 13\nroad drive: 9 8, stop 9 -3, kerb 9 -9\n",
                  onRoads = "limit 16\ncrowd 14\n" + roads;
const Unfair unfairRides[]{
    {"AClearWindow",
     onRoads +
         "Car, car on drive\n  stop: wait\nHanno, docker\n  Car: drive\ntarget Moro, waiter\n  Car: ride",
     ""},
    {"BothInOneLine",
     onRoads +
         "Car, car on lane\n  customs: wait\nHanno, docker\n  Car: drive\ntarget Moro, waiter\n  Car: ride",
     "Moro gives no chance of 2.5 s"},
    {"HisWreckWouldKillHer",
     onRoads +
         "Car, car on drive\n  stop: wait\nNina, reader\n  Car: ride\ntarget Moro, waiter\n  Car: drive",
     "Moro gives no chance of 2.5 s"},
    {"ATank", onRoads + "target Van, van on drive\n  stop: wait", ""},
    {"NoTankInSight", onRoads + "target Van, van on lane\n  right end: wait", "Van gives no chance of 2.5 s"},
    {"BeginsAnewInSight", onRoads + "target Moro, waiter\n  left: wait\nVan, van on drive\n  stop: wait 1",
     "Van begins its road anew in sight"},
    {"SomebodyInTheWay",
     onRoads + "spot crossing 5 3\ntarget Moro, waiter\n  left: wait\nNina, reader\n  crossing: wait\n"
               "Van, van on lane\n  customs: wait 1\n  gate: wait",
     "Van drives through Nina"},
    {"ThroughAParkedVan",
     onRoads + "spot before 5 -3\nspot behind 13 -3\ntarget Moro, waiter\n  left: wait\nNina, reader\n"
               "  before: wait 1\n  behind: wait 1\nVan, van on drive\n  stop: wait",
     "Nina walks through Van"},
    {"ThroughAWall",
     onRoads + "road cut: near -1 9, far 12 9\ntarget Moro, waiter\n  left: wait\nVan, van on cut\n"
               "  near: wait 1\n  far: wait",
     "Van drives through what stands at"},
    {"WhoHangsFromAWingFliesThroughAWall",
     onRoads + "road cut: near -1 9, far 12 9\ntarget Moro, waiter\n  left: wait\nWing, paraglider on cut\n"
               "  near: wait 1\n  far: wait\nOtto, docker, steady\n  Wing: drive",
     "Wing drives through what stands at"},
    {"NobodyCallsHerOffTheRails",
     "crowd 14\nroad line: west -40 0, east 40 0\nspot rails 0 0\n"
     "Train, train on line\n  west: wait 12\n  east: wait\n"
     "target Moro, waiter, steady\n  left: sweep 5, call off\n  sweep\n"
     "target Otto, cook, steady\n  cover: wait 25\n  right: wait\n"
     "Nina, reader, steady\n  rails: look\n  when off\n    deck: look",
     "after an early shot Train drives through Nina"},
    {"MissesHisRide",
     onRoads + "Van, van on lane\n  customs: wait 1\n  gate: wait\ntarget Moro, waiter\n  left: wait 6\n  "
               "Van: ride",
     "Moro misses his ride"},
    {"InTow",
     onRoads + "target Moro, waiter, steady\n  left: wait\nVan, van on lane\n  customs: wait\n"
               "Car, car behind Van",
     ""},
    {"RunOverByHisOwnFault",
     onRoads + "has barrier\nspot rails 6 3\ntarget Moro, waiter, careless, steady by accident\n"
               "  barrier: pass\n  rails: read\nVan, van on lane\n  customs: wait 5\n  gate: wait 1",
     ""},
    {"Traffic", onRoads + "traffic 3 on lane\ntarget Moro, waiter, steady\n  left: wait", ""},
    {"BehindSteam",
     onRoads +
         "spot vent -7.7 -3.4\nVent, machine steam at vent\n  puff 60\ntarget Moro, waiter\n  left: wait",
     "Moro gives no chance of 2.5 s"},
};

TEST(VehiclesTest, WhoRidesSitsWhateverHeDoes) {
    Played game(roads + "Car, car on drive\n  stop: wait\ntarget Hanno, docker\n  Car: ride 1\n  read");
    const std::string seated = std::to_string(game.court.stock.vocabulary.doings.at("read").seated);
    game.trial.Wait("Hanno to read", [&] { return game.trial.Person("Hanno").CurAnimId() == seated; });
}

using RideTest = testing::TestWithParam<Unfair>;
TEST_P(RideTest, EachRuleCanFail) { GetParam().Expect(); }
INSTANTIATE_TEST_SUITE_P(, RideTest, testing::ValuesIn(unfairRides), Unfair::NameOf);

struct Driven {
    explicit Driven(const std::string& body) : level(court.Read("crowd 0\n" + roads + body)) {}

    static glm::vec3 Where(const char* name) { return levels::Trial::BodyOf(name).GetPlace().Position(); }
    static const VehicleController& Vehicle(const char* name) {
        return dynamic_cast<const VehicleController&>(levels::Trial::BodyOf(name));
    }
    void Await(const char* what, const std::function<bool()>& done) { trial.Wait(what, done, 40); }

    Court court;
    levels::Level level;
    levels::Case played{level, court.stock.SiteOf(*level.place), court.stock.vocabulary,
                        levels::TemplateOf(level, court.stock), level.id};
    levels::Trial trial{played, true};
};

bool IsNear(glm::vec3 one, glm::vec3 other, float metres = 0.7f) {
    return glm::distance(one, other) < metres;
}

TEST(VehiclesTest, ARiderGetsOutAtAStopAndBoardsAgain) {
    Driven game(R"(
Van, van on lane
  customs, call papers
  wait 14
  gate: wait 2
Hanno, docker
  Van: drive
target Kroll, waiter
  Van: ride
  when papers
    right: read 2)");
    const NpcController& kroll = game.trial.Person("Kroll");
    EXPECT_TRUE(IsNear(game.Where("Van"), {-15, 0, 13}, 5)) << "it comes from the beginning of its road";
    EXPECT_EQ(kroll.CurVehicle(), &game.Vehicle("Van"));
    game.Await("the desk", [&] { return !kroll.CurVehicle() && IsNear(game.Where("Kroll"), {8, 0, -2}); });
    EXPECT_TRUE(IsNear(game.Where("Van"), {3, 0, 3}));
    game.Await("the ride", [&] { return kroll.CurVehicle() != nullptr; });
    EXPECT_TRUE(IsNear(game.Where("Van"), {3, 0, 3}));
    game.Await("the gate", [&] { return IsNear(game.Where("Van"), {12, 0, 3}); });
    EXPECT_EQ(kroll.CurAnimId(), "2104");
    game.Await("the next round", [&] { return IsNear(game.Where("Van"), {-15, 0, 13}, 2); });
}

TEST(VehiclesTest, WhoIsCalledOutTwiceNeverWalksThroughTheVehicle) {
    Driven game(R"(
Van, van on lane
  customs: wait 1, call papers
  wait 24
  gate: wait 1, call signature
  wait
Hanno, docker
  Van: drive
target Kroll, waiter
  Van: ride
  when papers
    left: read 2
  when signature
    right: read)");
    const NpcController& kroll = game.trial.Person("Kroll");
    const auto standsInIt = [&] {
        const glm::vec3 seen = game.Vehicle("Van").GetPlace().World().FromWorld(game.Where("Kroll"));
        return !kroll.CurVehicle() && std::abs(seen.x) < 0.9f && std::abs(seen.z) < 2;
    };
    for (const glm::vec3 desk : {glm::vec3(-8, 0, -2), glm::vec3(8, 0, -2)})
        game.Await("the desk", [&] {
            EXPECT_FALSE(standsInIt());
            return !kroll.CurVehicle() && IsNear(game.Where("Kroll"), desk);
        });
}

TEST(VehiclesTest, WhoFleesRunsAroundAParkedVan) {
    constexpr glm::vec3 gate(26, 0, 6);
    Played game(roads + "spot beside the van 6.9 -3\ntarget Moro, waiter, steady\n  left: wait\n"
                        "Van, van on drive\n  stop: wait\nNina, reader\n  beside the van: text");
    const levels::VehicleKind& van = *game.level.Find("Van")->vehicle->kind;
    ASSERT_TRUE(game.trial.Miss(game.trial.Person("Nina"), 5));
    game.trial.Wait("her flight", [&] {
        const glm::vec3 aside = glm::abs(game.Where("Nina") - glm::vec3(9, 0, -3));
        EXPECT_TRUE(aside.x > van.size.x / 2 + 0.2f || aside.z > van.size.z / 2 + 0.2f);
        return HasFailure() || glm::distance(game.Where("Nina"), gate) < 2;
    });
}

TEST(VehiclesTest, WhoWalksLetsATrainPass) {
    Driven game(R"(
road line: west -40 3, east 40 3
row before 1 to 5  0 -6  2 -6  4 -6  6 -6  8 -6
row behind 1 to 5  0 11  2 11  4 11  6 11  8 11
Train, train on line
  west: wait 1
  east: wait 1
target Moro, waiter
  left: wait
5 readers, steady
  before: wait 1
  behind: wait 1)");
    std::set<std::string> across;
    for (int frame = 0; frame < 1500; ++frame, game.trial.RunFrames())
        for (const Ref<NpcController>& npc : MissionCtrl::Current()->AllNpcList) {
            const glm::vec3 feet = npc->GetPlace().Position(),
                            inside = game.Vehicle("Train").GetPlace().World().FromWorld(feet);
            ASSERT_FALSE(std::abs(inside.x) < 1.2f && std::abs(inside.z) < 6) << npc->Name();
            if (feet.z > 8)
                across.insert(npc->Name());
        }
    EXPECT_EQ(across.size(), 5);
}

TEST(VehiclesTest, WhoRidesOnATrainDoesNotWaitForItToPass) {
    Driven game(R"(
road line: west -40 3, east 400 3
Mail, mail train on line
  west: wait 1
  east: wait
target Moro, waiter
  Mail door: wait 3
  Mail step: wait)");
    const auto aboard = [&] { return game.Vehicle("Mail").GetPlace().World().FromWorld(game.Where("Moro")); };
    game.trial.Run(2);
    const glm::vec3 door = aboard();
    game.trial.Run(4);
    EXPECT_GT(game.Vehicle("Mail").CurMoveSpeed(), 0);
    EXPECT_GT(glm::distance(aboard(), door), 0.5f);
}

TEST(VehiclesTest, WhoIsDrivenAwayHasGotAway) {
    Driven game(R"(
Van, van on lane
  left end
  customs: wait
  when off
    right end
Hanno, docker
  Van: drive
target Kroll, waiter
  Van: ride
Nina, reader
  right: wait 9, call off
  wait 60)");
    game.trial.Run(8);
    EXPECT_TRUE(IsNear(game.Where("Van"), {3, 0, 3}));
    EXPECT_EQ(game.trial.AwaitLoss(20), MissionFailType::TargetArrived);
    EXPECT_TRUE(IsNear(game.Where("Van"), {26, 0, 13}, 2));
}

TEST(VehiclesTest, WhoIsLeftBehindHasNotGotAway) {
    Driven game(R"(
Van, van on lane
  customs: wait 3
  right end
Hanno, docker
  Van: drive
target Kroll, waiter
  left: wait 60
  Van: ride)");
    game.Await("the end of the road", [&] { return IsNear(game.Where("Van"), {26, 0, 13}, 2); });
    EXPECT_EQ(game.trial.AwaitLoss(3), std::nullopt);
    EXPECT_EQ(game.trial.Person("Kroll").CurAnimId(), "101");
}

TEST(VehiclesTest, WhoIsFrightenedRunsAtOnceAndTurnsBackWhenHisRideIsGone) {
    Driven game(R"(
Car, car on drive
  stop: wait
target Moro, waiter
  left: wait 30
  Car: ride
  when frightened
    run gate
  when Car falls
    run shed)");
    game.trial.Run(1);
    MissionCtrl::Current()->CreatePanic(game.Where("Moro"), 5, PanicLevel::Level_2);
    game.trial.Run(0.5);
    EXPECT_EQ(game.trial.Person("Moro").CurAnimId(), "801");
    game.Await("the way to the gate", [&] { return game.Where("Moro").x > -3; });
    auto& car = dynamic_cast<VehicleController&>(levels::Trial::BodyOf("Car"));
    car.OnHit(car.curHp, glm::vec3(0), nullptr, 0, glm::vec3(0), HitPos::Body, HitType::Bullet);
    EXPECT_EQ(game.trial.AwaitLoss(20), MissionFailType::TargetArrived);
    EXPECT_LT(game.Where("Moro").x, -5);
}

TEST(VehiclesTest, WhoBoardsInHisAnswerStaysAboardAndNobodyBoardsAWreck) {
    const std::string words = R"(
Car, car on drive
  stop: wait
target Moro, waiter
  left: read 5
  Car: ride
  when frightened
    run right
    run Car: ride 2, call aboard
    ride
Nina, reader, steady
  before the shed: text
  when aboard
    greet 2
spot before the shed -15 6)";
    for (const bool isWreck : {false, true}) {
        Driven game(words.substr(words.find("spot")) + words.substr(0, words.find("spot")));
        const NpcController& moro = game.trial.Person("Moro");
        game.trial.Run(1);
        auto& car = dynamic_cast<VehicleController&>(levels::Trial::BodyOf("Car"));
        if (isWreck)
            car.OnHit(car.curHp, glm::vec3(0), nullptr, 0, glm::vec3(0), HitPos::Body, HitType::Bullet);
        MissionCtrl::Current()->CreatePanic(game.Where("Moro"), 5, PanicLevel::Level_2);
        if (!isWreck)
            game.Await("the call", [&] {
                return game.trial.Person("Nina").CurAnimId() ==
                       std::to_string(game.court.stock.vocabulary.doings.at("greet").animation);
            });
        for (int second = 0; second < 15; ++second, game.trial.Run(1))
            ASSERT_EQ(moro.CurVehicle() != nullptr, !isWreck) << "after " << second << " s";
    }
}

TEST(VehiclesTest, SomebodyChangesOnARoundRoadAndOthersFly) {
    Driven game(R"(
road block round: stop -4 -6, -4 -14, 10 -14, far stop 10 -6
road sky smooth: low -10 8 -4, high 12 10 -4
Bus, camper on block
  stop: wait 4
  far stop: wait 4
Van, van on drive
  stop: wait
Heli, helicopter on sky
  low: wait 1
  high: rest
Wing, paraglider on sky, slow
  low: wait 1
  high: wait
Otto, docker
  Wing: drive
target Moro, waiter
  Bus: ride 2
  left: wait 1
  Van: ride)");
    const NpcController& moro = game.trial.Person("Moro");
    EXPECT_EQ(moro.CurVehicle(), &game.Vehicle("Bus"));
    EXPECT_EQ(game.trial.Person("Otto").CurAnimId(), "2105");
    game.Await("the change", [&] { return moro.CurVehicle() == &game.Vehicle("Van"); });
    EXPECT_TRUE(IsNear(game.Where("Heli"), {12, 10, -4}, 1));
    EXPECT_EQ(game.Vehicle("Heli").CurAnimId(), "102");
    game.Await("the far stop", [&] { return IsNear(game.Where("Bus"), {10, 0, -6}); });
    game.Await("the next round", [&] { return IsNear(game.Where("Bus"), {-4, 0, -6}); });
}

TEST(VehiclesTest, WhatHasGoneRoundTwiceBeginsAgainWithoutTurningBack) {
    Driven game(R"(
road block round: stop -4 -6, next stop -4 -14, 10 -14, 10 -6
Bus, camper on block
  stop: wait 1
  next stop
  stop
  next stop: wait 1
target Moro, waiter
  left: wait)");
    const auto forward = [&] { return game.Vehicle("Bus").GetPlace().World().Forward(); };
    for (int second = 0; second < 40; ++second) {
        const glm::vec3 before = forward();
        game.trial.Run(1);
        ASSERT_GT(glm::dot(before, forward()), -0.5f) << "after " << second << " s";
    }
}

TEST(VehiclesTest, PeopleWalkOnADeckAndWhatIsTowedStaysBehind) {
    Driven game(R"(
road bay smooth: west -12 -11, 0 -13, east 12 -11
Tug, boat on bay
  west: wait 1
  east: wait
target Skiff, boat behind Tug
Nora, reader
  Tug bow: wait 2
  Tug stern: wait 2)");
    const auto aboard = [&] { return game.Vehicle("Tug").GetPlace().World().FromWorld(game.Where("Nora")); };
    EXPECT_TRUE(IsNear(aboard(), {0.7f, 1, 2.9f}));
    game.Await("the stern", [&] { return IsNear(aboard(), {0.6f, 0.98f, -3.1f}, 0.3f); });
    EXPECT_TRUE(IsNear(game.Where("Skiff"), game.Where("Tug"), 9.5f));
    EXPECT_FALSE(IsNear(game.Where("Skiff"), game.Where("Tug"), 6.5f));
    ASSERT_TRUE(game.trial.Fell("Skiff", 10));
}

TEST(VehiclesTest, TrafficIsAMixtureFromTheStart) {
    Driven game("traffic 4 on lane\ntarget Moro, waiter\n  left: wait");
    std::set<std::string> models;
    for (const char* name :
         {"traffic 1", "traffic 2", "traffic 4", "traffic 6"}) // on the way, or the first to come
        models.insert(game.Vehicle(name).entity.model);
    EXPECT_EQ(models.size(), 4);
}

TEST(VehiclesTest, OneBoardsABoatThatLiesLowerThanTheQuay) {
    Driven game(R"(
road canal smooth: berth 9 -1.9 -3, 9 -1.9 -9
Skiff, boat on canal
  berth: wait
target Moro, waiter
  left: wait 1
  Skiff: ride)");
    const NpcController& moro = game.trial.Person("Moro");
    game.Await("the ride", [&] { return moro.CurVehicle() == &game.Vehicle("Skiff"); });
}

TEST(VehiclesTest, AMachineMovesItsPartsWhenItIsCalled) {
    Driven game(R"(
target Moro, waiter
  left: wait 1, call up
  wait 60
Gate, machine sluice at right
  wait
  when up
    open)");
    const SceneObject& gate = *game.Vehicle("Gate").Model()->Object().Child("Gate");
    EXPECT_LT(gate.place.Local().position.y, 0.1f);
    game.trial.Run(5);
    EXPECT_GT(gate.place.Local().position.y, 2.3f);
}

TEST(VehiclesTest, NamesLineAndFault) {
    const std::pair<std::string, std::string> cases[]{
        {"Van, van on moor\n  gate: wait", "6: court has no road 'moor'"},
        {"Van, van on lane\n  gate: wait 1\n  customs: wait", "8: customs lies behind gate on the lane"},
        {"Van, van on lane\n  gate: juggle",
         "7: 'juggle' is no point of its road, and nothing that a van does"},
        {"Skiff, boat behind Tug", "6: no vehicle called 'Tug' drives ahead"},
        {"Van, van on lane\n  gate: wait\n3 readers\n  Van: ride", "9: Van has no more seats"},
        {"Van, van on lane, tanks 2\n  gate: wait", "6: Van does not have 2 weak points"},
        {"Crane, machine crane at right\n  wait", "6: there is no machine 'crane'"},
        {"shows applause at right", "6: the table Effect has no 'applause'"},
        {"traffic 2 on moor", "6: court has no such road"},
        {"road path 1 2", "6: write 'road quay road: "},
    };
    Court court;
    for (const auto& [body, fault] : cases) {
        levels::Faults faults;
        faults.Attempt([&] {
            levels::TemplateOf(court.Read(roads + body + "\ntarget Moro, waiter\n  left: wait"), court.stock);
        });
        EXPECT_TRUE(levels::Join(faults.all, "\n").starts_with("Main_01_04:" + fault))
            << levels::Join(faults.all, "\n");
    }
}

} // namespace
