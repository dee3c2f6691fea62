#include "gameplay/missions/settlement/Settlement.h"

#include "data/rows/Missions.h"
#include "gameplay/missions/story/MainController.h"
#include "support/PlayersGame.h"

namespace {

class SettlementTest : public testing::Test {
protected:
    SettlementTest() {
        row.id = "Main_01_02";
        row.rewards = "Coin,100";
        mission = &game.world->Create("Level").Add<MainController>();
        mission->missionEntity = &row;
        mission->missionType = MissionType::Main;
    }
    /// What it adds to the player's purse.
    int Pay(ItemType item = ItemType::Coin) {
        const int before = game.Items().GetItem(item);
        Settlement::Of(*mission).Pay(*mission);
        return game.Items().GetItem(item) - before;
    }

    PlayersGame game;
    MissionEntity row;
    Ref<MainController> mission;
};

TEST_F(SettlementTest, PaysForHowItWasWon) {
    mission->HeadKillNum = 2;
    mission->PropKillNum = 1;
    EXPECT_EQ(Pay(), 100 + 50 + 60 + 10);
    EXPECT_TRUE(game.Missions().CheckMissionPass("Main_01_02"));
}

TEST_F(SettlementTest, PaysATenthTheNextTime) {
    Pay();
    EXPECT_EQ(Pay(), 10 + 5);
    mission->missionType = MissionType::Special;
    EXPECT_EQ(Pay(), 150) << "special missions always pay in full";
}

TEST_F(SettlementTest, CutsEachTermByItself) {
    row.rewards = "Coin,5";
    EXPECT_EQ(Settlement::Of(*mission).Total(), 5 + 2);
    mission->CardEquiped = std::make_shared<SettlementAddition>(SettlementAddition::Type::CoinBonus, 20.f);
    row.rewards = "Coin,101";
    EXPECT_EQ(Settlement::Of(*mission).Total(), 121 + 60);
    EXPECT_EQ(Settlement::RacingBonus(10, 200), 8);
}

TEST_F(SettlementTest, RegistersTheVictoryEvenWhenTheRewardIsBroken) {
    row.rewards = "Shells,100";
    const int before = game.Items().GetItem(ItemType::Coin);
    Pay();
    EXPECT_EQ(game.Items().GetItem(ItemType::Coin), before);
    EXPECT_TRUE(game.Missions().CheckMissionPass("Main_01_02"));
}

} // namespace
