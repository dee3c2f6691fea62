/*
 * Checks what a won mission pays and that the win is registered. The fixture sets up a bare
 * MainController with a row of its own, which each test changes before it pays. Pay returns the
 * difference in the purse, so earlier payments do not disturb the numbers.
 */
#include "gameplay/missions/settlement/Settlement.h"

#include "app/GameController.h"
#include "data/rows/Missions.h"
#include "gameplay/missions/story/MainController.h"
#include "rules/progress/MissionsManager.h"
#include "support/GameTest.h"

namespace {

class SettlementTest : public GameTest {
protected:
    SettlementTest() {
        row.id = "Main_01_02";
        row.rewards = "Coin,100";
        mission = &GetWorld().Create("Level").Add<MainController>();
        mission->missionEntity = &row;
    }
    /// What it adds to the player's purse.
    int Pay(ItemType item = ItemType::Coin) {
        const int before = Count(item);
        Settlement::Of(*mission).Pay(*mission);
        return Count(item) - before;
    }

    MissionEntity row;
    Ref<MainController> mission;
};

TEST_F(SettlementTest, PaysForHowItWasWon) {
    mission->HeadKillNum = 2;
    mission->PropKillNum = 1;
    // 100 is the reward of the row and 50 is half of that. The other 70 come from the headshots
    // and the prop kill.
    EXPECT_EQ(Pay(), 100 + 50 + 60 + 10);
    EXPECT_TRUE(MissionsManager::Instance()->CheckMissionPass("Main_01_02"));
}

TEST_F(SettlementTest, PaysATenthTheNextTime) {
    Pay();
    // The first payment registered the win, so the reward falls from 100 to 10, and the half that
    // is added falls with it to 5.
    EXPECT_EQ(Pay(), 10 + 5);
    row.id = "Special_01_01";
    GameController::Instance()->missionType = MissionType::Special;
    Pay();
    EXPECT_EQ(Pay(), 150) << "special missions always pay in full";
}

TEST_F(SettlementTest, CutsEachTermByItself) {
    row.rewards = "Coin,5";
    EXPECT_EQ(Settlement::Of(*mission).Total(), 5 + 2);
    mission->CardEquiped = std::make_shared<SettlementAddition>(SettlementAddition::Type::CoinBonus, 20.f);
    row.rewards = "Coin,101";
    // 101 with 20 percent on top is 121.2, cut to 121, and half of that is cut to 60.
    EXPECT_EQ(Settlement::Of(*mission).Total(), 121 + 60);
    EXPECT_EQ(Settlement::RacingBonus(10, 200), 8);
}

TEST_F(SettlementTest, RegistersTheVictoryEvenWhenTheRewardIsBroken) {
    const LogWatch log;
    row.rewards = "Shells,100";
    const int before = Count(ItemType::Coin);
    Pay();
    EXPECT_EQ(Count(ItemType::Coin), before);
    EXPECT_TRUE(MissionsManager::Instance()->CheckMissionPass("Main_01_02"));
    EXPECT_TRUE(log.Has("Shells, which is no item"));
}

} // namespace
