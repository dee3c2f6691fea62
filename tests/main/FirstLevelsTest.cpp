// The first three levels, played through the real windows.
#include "gameplay/actors/NpcController.h"
#include "gameplay/missions/story/MainController.h"
#include "gameplay/missions/story/MissionJudgeController.h"
#include "main/ScriptedPlayer.h"
#include "rules/arsenal/WeaponManager.h"
#include "rules/economy/ItemManager.h"
#include "rules/progress/MissionsManager.h"
#include "support/TemporaryFolder.h"

namespace {

using enum PanelName;

int Coins() { return ItemManager::Instance()->GetItem(ItemType::Coin); }
std::string Level() { return MainController::Instance->GetMissionID(); }

/// In the fight of one of the first three levels, with those before it won.
struct Fight {
    explicit Fight(const std::string& level) {
        player.AwaitWindow(StartPanel);
        for (const std::string before : {"Main_01_01", "Main_01_02"})
            if (before < level)
                MissionsManager::Instance()->RegisterMainPass(before);
        player.StartGame();
        EXPECT_EQ(Level(), level);
    }
    void ExpectLoss(MissionFailType why) {
        player.AwaitWindow(FailedWindow);
        EXPECT_EQ(MainController::Instance->JudgeCtrl()->CurFailType, why);
    }

    Preferences preferences;
    ScriptedPlayer player;
};

TEST(FirstLevelsTest, AreWonOneAfterTheOtherAndRememberedByTheNextProgram) {
    const TemporaryFolder folder;
    int coins = 0;
    {
        Preferences preferences(folder.path / "preferences");
        ScriptedPlayer player;
        player.StartGame();
        ASSERT_EQ(Level(), "Main_01_01");
        const int before = Coins();
        player.Shoot("Milo Brass");
        player.Tap(SuccessWindow, "btn_next");
        coins = Coins();
        EXPECT_GT(coins, before);
        player.AwaitFight();
        ASSERT_EQ(Level(), "Main_01_02");
    }
    Preferences preferences(folder.path / "preferences");
    ScriptedPlayer player;
    player.StartGame();
    ASSERT_EQ(Level(), "Main_01_02");
    EXPECT_EQ(Coins(), coins);
    player.Shoot("Pim Sorrel");
    player.Tap(SuccessWindow, "btn_next");
    player.AwaitFight();
    ASSERT_EQ(Level(), "Main_01_03");
    player.Shoot("Lasko the Elder");
    player.Shoot("Lasko the Younger");
    player.Tap(SuccessWindow, "btn_next");
    player.AwaitWindow(StartPanel);
    EXPECT_GT(Coins(), coins);
}

TEST(FirstLevelsTest, AreLostWithAPasserBy) {
    const std::pair<const char*, const char*> cases[]{
        {"Main_01_01", "Photographer"}, {"Main_01_02", "Net mender"}, {"Main_01_03", "On the telephone"}};
    for (const auto& [level, victim] : cases) {
        Fight fight(level);
        fight.player.Shoot(victim);
        fight.ExpectLoss(MissionFailType::NonTargetDied);
        fight.player.Tap(FailedWindow, "btn_restart");
        fight.player.AwaitFight();
        EXPECT_EQ(Level(), level);
        EXPECT_TRUE(fight.player.Person(victim).IsAlive());
    }
}

TEST(FirstLevelsTest, ArePeopledAndEndWithOneHitOfTheLentRifle) {
    for (const char* level : {"Main_01_01", "Main_01_02", "Main_01_03"}) {
        const Fight fight(level);
        const auto& people = MissionCtrl::Current()->AllNpcList;
        EXPECT_GE(people.size(), 15u) << level;
        for (auto one = people.begin(); one != people.end(); ++one)
            for (auto other = one + 1; other != people.end(); ++other)
                EXPECT_GT(glm::distance((*one)->GetPlace().Position(), (*other)->GetPlace().Position()), 1)
                    << (*one)->Name() << " and " << (*other)->Name();
        for (const auto& target : MainController::Instance->passElements.front().Targets)
            for (const int upgrades : {0, 5})
                EXPECT_GE(WeaponManager::InitWeaponData("117", upgrades)->weaponProperty.GetRealDamage(),
                          target->Get<NpcController>()->maxHp);
    }
}

TEST(FirstLevelsTest, TheBulletGoesOnIntoWhoeverStandsBehindTheCourier) {
    Fight fight("Main_01_02");
    fight.player.ShootThrough("Pim Sorrel");
    fight.ExpectLoss(MissionFailType::NonTargetDied);
}

TEST(FirstLevelsTest, TheCourierRunsFromAShotThatMisses) {
    Fight fight("Main_01_02");
    fight.player.ShootAt({-40, 0, 20}); // into the sea
    fight.ExpectLoss(MissionFailType::TargetArrived);
}

TEST(FirstLevelsTest, TheBrotherByTheStairsEscapesWhoBeginsWithTheOther) {
    Fight fight("Main_01_03");
    fight.player.Shoot("Lasko the Younger");
    fight.ExpectLoss(MissionFailType::TargetArrived);
}

} // namespace
