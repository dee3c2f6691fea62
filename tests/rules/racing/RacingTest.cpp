/*
 * Tests the racing record and the garage of cars, both of which must survive a restart. The record
 * keeps passed levels, the best distance and a score that is taken over once the board has
 * accepted it. The garage decides which cars are owned, which is chosen and how far each can be
 * upgraded, with the table of cars as the measure of what exists.
 */
#include "data/tables/ConfigManager.h"
#include "host/HostService.h"
#include "rules/economy/ItemManager.h"
#include "rules/racing/RacingCarMgr.h"
#include "rules/racing/RacingMgr.h"
#include "support/GameTest.h"

using Races = GameTest;
using Cars = GameTest;

static RacingMgr& Record() { return *RacingMgr::Instance(); }
static RacingCarMgr& Garage() { return *RacingCarMgr::Instance(); }

TEST_F(Races, WhatWasReachedOutlastsTheProgram) {
    EXPECT_FALSE(Record().CheckPass("Racing_01_01"));
    Record().RegisterPass("Racing_01_01");
    // This level is not in the table, so its win must not be recorded.
    Record().RegisterPass("Racing_99_99");
    Record().UpdateBestDis(700);
    // A shorter distance leaves the 700 in place, whereas the score below simply takes the latest
    // value, even a lower one.
    Record().UpdateBestDis(600);
    Record().UpdateBestScore(900);
    Record().UpdateBestScore(50); // a new season
    Restart();
    EXPECT_TRUE(Record().CheckPass("Racing_01_01"));
    EXPECT_FALSE(Record().CheckPass("Racing_01_02") || Record().CheckPass("Racing_99_99"));
    EXPECT_EQ(Record().bestDis, 700);
    EXPECT_EQ(Record().bestScore, 50);
}

TEST_F(Races, AScoreCountsOnceTheBoardHasIt) {
    // The score is taken over inside the callback. Two seconds are run so that an answer can
    // arrive; without the internet the callback does not fire and the best score stays 0.
    const auto upload = [this](int score) {
        RacingMgr::UploadScore(score, [score] { Record().UpdateBestScore(score); });
        Run(2);
        return Record().bestScore;
    };
    HostService::Start().haveInternet = false;
    EXPECT_EQ(upload(700), 0);
    HostService::Start().haveInternet = true;
    EXPECT_EQ(upload(700), 700);
}

TEST_F(Cars, TheFirstOneIsOwnedAndOthersComeAsRewards) {
    EXPECT_EQ(Garage().curCarID, "101");
    for (const RacingCarEntity& row : ConfigManager::Instance()->lstRacingCarEntity)
        EXPECT_EQ(Garage().CheckCarUnlock(row.id), row.id == "101");
    ItemManager::Instance()->AddAllReward("Car_102_1");
    Garage().SelectCar("102");
    // Not in the table, so the choice stays on 102.
    Garage().SelectCar("999");
    Restart();
    EXPECT_TRUE(Garage().CheckCarUnlock("102"));
    EXPECT_EQ(Garage().curCarID, "102");
}

TEST_F(Cars, OneThatIsGoneFromTheTableGivesWayToTheFirst) {
    // The chosen car 77 no longer exists, and 101 appears twice. The choice falls back to 101,
    // whose first entry is owned at level 1: 110 points instead of the 100 it has at level 0. A
    // car outside the table has 0.
    const RacingCarDatas stored{"77", {{"77", true, 3}, {"101", true, 1}, {"101", false, 0}}};
    Garage().Load(&stored);
    EXPECT_EQ(Garage().curCarID, "101");
    EXPECT_TRUE(Garage().CheckCarUnlock("101")) << "the first entry of a name counts";
    EXPECT_EQ(Garage().GetMaxHp("101"), 110);
    EXPECT_EQ(Garage().GetMaxHp("77"), 0);
}

TEST_F(Cars, GrowUpToTheirTopLevel) {
    EXPECT_EQ(Garage().GetMaxHp("101"), 100);
    EXPECT_FLOAT_EQ(Garage().GetCarNowNit("101"), 2.5f);
    // Nine upgrades are more than the five levels there are. Each adds 10, so the points stop at
    // 100 + 5 * 10 = 150.
    for (int i = 0; i < 9; ++i)
        Garage().UpgradeCar("101");
    EXPECT_EQ(Garage().GetMaxHp("101"), 150);
    EXPECT_EQ(Garage().GetMaxLevel("101"), 5);
    EXPECT_EQ(Garage().GetCarMaxHp(), 220) << "of the best car, as it is";
    EXPECT_FLOAT_EQ(Garage().GetCarMaxNitrogen(), 4.2f);
}

TEST_F(Cars, StandInARing) {
    const auto& cars = ConfigManager::Instance()->lstRacingCarEntity;
    // The stranger is a copy with the same contents but another address. Neighbours are found for
    // rows of the table itself, so it has none, while the first and the last row meet at the ends.
    const RacingCarEntity &first = cars[0], &last = cars[cars.size() - 1], stranger = first;
    EXPECT_EQ(Garage().GetLeftEntity(&first), &last);
    EXPECT_EQ(Garage().GetRightEntity(&last), &first);
    EXPECT_EQ(Garage().GetRightEntity(&first), &cars[1]);
    EXPECT_EQ(Garage().GetLeftEntity(&stranger), nullptr);
}
