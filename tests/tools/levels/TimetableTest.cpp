// What the words become, seen in the real game.
#include "Played.h"
#include "app/effects/EffectController.h"
#include "engine/picture/things/ModelRenderer.h"
#include "gameplay/actors/NpcModelController.h"
#include "gameplay/actors/props/ScenePropController.h"
#include "gameplay/missions/MissionCtrl.h"
#include "levels/judge/Crowding.h"

namespace {

TEST(TimetableTest, PeopleGoAroundWallsAndUpStairsAndStandAsTheirSpotsSay) {
    Played game(R"(
target Moro, waiter hat=cap
  west: sweep 1
  east: talk 1, facing west
  deck: dance 1
  bench: sit 1)");
    EXPECT_TRUE(game.Does("Moro", "sweep"));
    EXPECT_EQ(game.trial.Person("Moro").Model()->Object().Get<picture::ModelRenderer>()->settings,
              " hat=cap");
    game.trial.Wait("the east", [&] {
        EXPECT_FALSE(std::abs(game.Where("Moro").x - 4) < 0.3f && std::abs(game.Where("Moro").z - 12) < 5)
            << "in the wall";
        return game.Does("Moro", "talk");
    });
    game.ExpectAt("Moro", {7, 0, 12}, 270);
    game.Await("Moro", "dance");
    game.ExpectAt("Moro", {14, 2.4f, 21}, 270);
    game.Await("Moro", "sit");
    game.ExpectAt("Moro", {-4.48f, 0, 14}, 180);
    game.Await("Moro", "sweep");
    EXPECT_LT(glm::distance(game.Where("Moro"), {1, 0, 12}), 0.15f);
}

TEST(TimetableTest, PeopleWalkAroundWhatStandsOnTheGround) {
    constexpr glm::vec3 drum(-6, 0, -3);
    Played game(R"(
has drum
spot beyond it -4 -4
target Moro, waiter, steady
  left: wait 1
  beyond it: dance)");
    game.trial.Wait("his dance", [&] {
        EXPECT_GT(glm::distance(game.Where("Moro"), drum), 0.6f);
        return HasFailure() || game.Does("Moro", "dance");
    });
}

TEST(TimetableTest, WhoLooksAboutTurnsWhereHeStandsAndBack) {
    Played game(R"(
target Moro, waiter
  east: talk 2
  greet 2, facing west
  east: cheer 2, facing deck
  bow 2, facing bench)");
    for (int round = 0; round < 3; ++round)
        for (const auto& [doing, facing] :
             {std::pair("talk", 188.f), {"greet", 270.f}, {"cheer", 38.f}, {"bow", 280.f}}) {
            game.Await("Moro", doing);
            const Place& moro = game.trial.Person("Moro").GetPlace();
            EXPECT_LT(glm::distance(moro.Position(), {7, 0, 12}), 0.1f) << doing;
            EXPECT_GT(glm::dot(moro.Forward(), levels::Ahead(facing)), 0.99f) << doing;
        }
}

TEST(TimetableTest, WhoHasLeftHisSeatStandsWhereHeAnswers) {
    Played game(R"(
Jory, musician
  middle: play 1, call end
  sweep 9, call late
  sweep
target Moro, waiter
  bench: read
  when end
    west: bow
  when late
    look)");
    game.Await("Moro", "bow");
    game.Await("Moro", "look");
}

TEST(TimetableTest, WhoCowersOnHisSeatStaysSeated) { // or his head would be in the table
    Played game(R"(
Jory, musician
  middle: play 1, call end
  sweep
target Moro, waiter
  bench: read
  when end
    cower)");
    const std::string seated = std::to_string(game.court.stock.vocabulary.doings.at("cower").seated);
    game.trial.Wait("Moro to cower", [&] { return game.trial.Person("Moro").CurAnimId() == seated; });
}

TEST(TimetableTest, WhoAnswersLooksAboutToo) {
    Played game(R"(
Jory, musician
  middle: play 3, call end
  sweep
target Moro, waiter
  line 1: text
  when end
    line 3: greet 2
    cheer, facing east)");
    game.Await("Moro", "cheer");
    EXPECT_GT(
        glm::dot(game.trial.Person("Moro").GetPlace().Forward(), levels::Ahead(levels::YawOf({8, 0, 17}))),
        0.93f);
}

TEST(TimetableTest, ACallIsAnsweredEachTimeAndTheTimetableGoesOn) {
    Played game(R"(
Jory, musician
  middle: dance 12, call end
target Moro, waiter
  left: sweep
  when end
    cheer 1
    line 1: talk 1
Nina, reader
  line 2: wait 1
  right: text
  when end
    greet 2)");
    for (int round = 0; round < 2; ++round) {
        game.Await("Moro", "cheer");
        EXPECT_TRUE(game.Does("Nina", "greet"));
        game.Await("Moro", "talk");
        EXPECT_LT(glm::distance(game.Where("Moro"), {-5, 0, -5}), 0.15f);
        game.Await("Moro", "sweep");
        game.ExpectAt("Moro", {-8, 0, -2}, 90);
        EXPECT_TRUE(game.Does("Nina", "text"));
    }
}

TEST(TimetableTest, ACallThatComesMeanwhileBeginsTheAnswerAnew) {
    Played game(R"(
target Moro, waiter, steady
  left: sweep
  when any cook falls
    cheer 3
    bow 9
foe 2 cooks, steady
  line: wait)");
    for (const char* name : {"cook 1", "cook 2"}) {
        NpcController& cook = game.trial.Person(name);
        cook.OnHit(cook.curHp, {}, nullptr, 0, {}, HitPos::Body, HitType::Bomb);
        game.trial.Run(2);
        EXPECT_TRUE(game.Does("Moro", "cheer")) << name;
    }
    game.Await("Moro", "bow");
}

TEST(TimetableTest, WhoLeavesIsNotSentBackByASecondCall) {
    Played game(R"(
target Moro, waiter, steady
  left: sweep
  when any cook falls
    run gate
foe 2 cooks, steady
  line: wait)");
    const auto leftAfter = [&game](const char* name) {
        NpcController& cook = game.trial.Person(name);
        cook.OnHit(cook.curHp, {}, nullptr, 0, {}, HitPos::Body, HitType::Bomb);
        game.trial.Run(2);
        return glm::distance(Played::Where("Moro"), {21, 0, 6});
    };
    const float first = leftAfter("cook 1");
    EXPECT_LT(leftAfter("cook 2"), first - 2);
}

TEST(TimetableTest, AllWhoAreTiedByCallsFleeTogetherFromWhereverTheyAre) {
    Played game(R"(
target Moro, waiter
  left: sweep
  when up
    greet 1
Nina, reader
  east: wait 0.5
  deck: dance 30, call up
Otto, cook
  line 3: wait 1
  right: wait 60)");
    game.Await("Nina", "dance");
    ASSERT_TRUE(game.trial.Miss(game.trial.Person("Moro"), 5));
    EXPECT_EQ(game.trial.AwaitLoss(30), MissionFailType::TargetArrived);
    game.trial.Run(5);
    EXPECT_LT(glm::distance(game.Where("Nina"), {26, 0, 6}), 2);
    EXPECT_TRUE(game.Does("Otto", "wait")) << "is too far from a muffled shot";
}

TEST(TimetableTest, NobodyStepsOnWhatIsGoneAndWhoCouldOnlyFallByItLeavesForGood) {
    Played game(R"(
has manhole
Jory, musician
  middle: play 4, call music
target Moro, waiter, steady, by accident
  right: wait 3
  manhole: dance 3
  when music
    right: bow
Nina, reader
  line 3: wait 1
  manhole: text 2)");
    game.trial.Thing("manhole").Break(HitType::Bullet);
    float nearest = 100;
    game.trial.Wait("his end", [&] {
        for (const char* name : {"Moro", "Nina"})
            nearest = std::min(nearest, glm::distance(game.Where(name), {4, 0, -6}));
        return game.trial.IsOver();
    });
    EXPECT_GT(nearest, 0.5f);
    EXPECT_EQ(game.trial.AwaitLoss(1), MissionFailType::TargetArrived);
}

TEST(TimetableTest, WhatComesOnTheWayIsObeyedWhereItEnds) {
    Played game(R"(
has bottle, radio
target Moro, waiter, steady
  left: sweep
  right: dance
  east: cheer
  when bottle falls
    go on
  when radio falls
    go on
Otto, cook, steady
  line 1: sweep
  line 3: dance
  middle: cheer
  when start
    go on
  when end
    go on
Jory, musician, steady
  west: play 1, call start
  play 0.4, call end
  wait)");
    game.trial.Thing("bottle").Break(HitType::Bullet);
    game.trial.Run(1);
    game.trial.Thing("radio").Break(HitType::Bullet);
    game.Await("Moro", "cheer");
    game.Await("Otto", "cheer");
}

TEST(TimetableTest, TwoOnTheSameWayWalkOneBehindTheOther) {
    Played game(R"(
spot here -8 -2
spot as well -7.9 -2
spot there 8 -2
spot there too 8 -3
target Moro, waiter, steady
  here: wait 1
  there: wait
Nina, reader, steady
  as well: wait 1
  there too: wait)");
    const levels::Crowding& crowding = levels::Crowding::In(game.trial);
    game.trial.Run(3);
    EXPECT_GT(glm::distance(game.Where("Moro"), game.Where("Nina")), 0.5f);
    EXPECT_LT(glm::distance(game.Where("Moro"), game.Where("Nina")), 1);
    EXPECT_TRUE(crowding.asOne.empty());

    for (int frame = 0; frame < 90; ++frame, game.trial.RunFrames()) // as they would without that
        game.trial.Person("Nina").GetPlace().SetPosition(game.Where("Moro"));
    EXPECT_EQ(crowding.asOne, std::set<std::string>{"Moro and Nina"});
}

TEST(TimetableTest, WhoRunsLeavesHisBubbleBehind) {
    Played game(R"(
target Moro, waiter, steady
  left: wait
Nina, reader
  right: wait, thinks sleep)");
    const auto bubbles = [] { return World::Current().FindAll<EffectController>().size(); };
    game.trial.Run(1);
    EXPECT_EQ(bubbles(), 1u);
    MissionCtrl::Current()->CreatePanic(game.Where("Nina"), 5, PanicLevel::Level_2);
    game.trial.Run(0.5);
    EXPECT_TRUE(game.trial.Person("Nina").EffectedPanic());
    EXPECT_EQ(bubbles(), 0u);
}

} // namespace
