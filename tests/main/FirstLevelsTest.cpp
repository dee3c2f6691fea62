// The first three levels, played through the real windows.
#include "core/PanelName.h"
#include "gameplay/actors/NpcController.h"
#include "gameplay/missions/story/MainController.h"
#include "gameplay/missions/story/MissionJudgeController.h"
#include "rules/arsenal/WeaponManager.h"
#include "support/GameTest.h"

namespace {

using enum PanelName;

std::string Level() { return MainController::Instance->GetMissionID(); }

class FirstLevelsTest : public GameTest {
protected:
    /// With those before it won.
    void Fight(const std::string& level) {
        // Each level is reached by a save in which the one before it is passed. Main_01_01 gets an
        // empty description and starts as a new player does.
        Begin({.save = level == "Main_01_03"   ? "passed up to 1-2"
                       : level == "Main_01_02" ? "passed up to 1-1"
                                               : ""});
        StartGame();
        EXPECT_EQ(Level(), level);
    }
    void ExpectLoss(MissionFailType why) {
        AwaitWindow(FailedWindow);
        // The reason is read only after the window has come, when the loss has been decided.
        EXPECT_EQ(MainController::Instance->JudgeCtrl()->CurFailType, why);
    }
};

TEST_F(FirstLevelsTest, AreWonOneAfterTheOtherAndRememberedByTheNextProgram) {
    StartGame();
    ASSERT_EQ(Level(), "Main_01_01");
    // Counted before the shot, so that the rise seen after the button "next" includes the reward
    // of this victory.
    const int before = Count(ItemType::Coin);
    Shoot("Milo Brass");
    Tap(SuccessWindow, "btn_next");
    const int coins = Count(ItemType::Coin);
    EXPECT_GT(coins, before);
    AwaitFight();
    ASSERT_EQ(Level(), "Main_01_02");
    // Restarted in the middle of the second level: the same level must come again with exactly the
    // same coins, so neither progress nor reward is lost or given twice.
    Restart();
    StartGame();
    ASSERT_EQ(Level(), "Main_01_02");
    EXPECT_EQ(Count(ItemType::Coin), coins);
    Shoot("Pim Sorrel");
    Tap(SuccessWindow, "btn_next");
    AwaitFight();
    ASSERT_EQ(Level(), "Main_01_03");
    // The Elder has to be first. Beginning with the Younger lets the other one escape, as the last
    // test shows.
    Shoot("Lasko the Elder");
    Shoot("Lasko the Younger");
    Tap(SuccessWindow, "btn_next");
    // After the third victory no fight follows at once; the panel of weapons opens instead.
    AwaitWindow(PanelName::WuqikuPanel);
    const int earned = Count(ItemType::Coin);
    EXPECT_GT(earned, coins);

    Tap(PanelName::GameTipWindow, "card.btn_ok"); // the gift pays for the first rifle
    Tap(PanelName::GetRewardWindow, "btn_close");
    Tap(PanelName::WuqikuPanel, "btn_coinCost");
    Tap(PanelName::WuqikuPanel, "btn_return");
    EXPECT_FALSE(Sees(PanelName::WuqikuPanel));
    EXPECT_EQ(WeaponManager::Instance()->GetCurWeaponID(), "101");
    // The gift and the price cancel out: after the purchase the player has as many coins as he had
    // earned before the gift.
    EXPECT_EQ(Count(ItemType::Coin), earned);
}

TEST_F(FirstLevelsTest, AreLostWithAPasserBy) {
    const std::pair<const char*, const char*> cases[]{
        {"Main_01_01", "Photographer"}, {"Main_01_02", "Net mender"}, {"Main_01_03", "On the telephone"}};
    for (const auto& [level, victim] : cases) {
        Fight(level);
        Shoot(victim);
        ExpectLoss(MissionFailType::NonTargetDied);
        // The restart must bring back the same level with the victim alive, not the next level or
        // the state after the shot.
        Tap(FailedWindow, "btn_restart");
        AwaitFight();
        EXPECT_EQ(Level(), level);
        EXPECT_TRUE(Person(victim).IsAlive());
    }
}

TEST_F(FirstLevelsTest, ArePeopledAndEndWithOneHitOfTheLentRifle) {
    for (const char* level : {"Main_01_01", "Main_01_02", "Main_01_03"}) {
        Fight(level);
        const auto& people = MissionCtrl::Current()->AllNpcList;
        EXPECT_GE(people.size(), 15u) << level;
        // Starting `other` one behind `one` compares each pair once and nobody with himself: 15
        // people make 15 * 14 / 2 = 105 pairs. Each pair must stand more than 0.9 apart.
        for (auto one = people.begin(); one != people.end(); ++one)
            for (auto other = one + 1; other != people.end(); ++other)
                EXPECT_GT(glm::distance((*one)->GetPlace().Position(), (*other)->GetPlace().Position()), 0.9f)
                    << (*one)->Name() << " and " << (*other)->Name();
        // Compares the numbers without firing: the damage of weapon 117, both with no upgrades and
        // with five, must reach the full health of each target in the first pass element.
        for (const auto& target : MainController::Instance->passElements.front().Targets)
            for (const int upgrades : {0, 5})
                EXPECT_GE(WeaponManager::InitWeaponData("117", upgrades)->weaponProperty.GetRealDamage(),
                          target->Get<NpcController>()->maxHp);
    }
}

TEST_F(FirstLevelsTest, TheBulletGoesOnIntoWhoeverStandsBehindTheCourier) {
    Fight("Main_01_02");
    // Fires only when somebody else is in the line with the courier. The loss then shows that the
    // bullet did not stop in the first body.
    ShootThrough("Pim Sorrel");
    ExpectLoss(MissionFailType::NonTargetDied);
}

TEST_F(FirstLevelsTest, TheCourierRunsFromAShotThatMisses) {
    Fight("Main_01_02");
    // The aim is a point and not a person, so the mission is lost through the target getting away
    // and not through a victim.
    ShootAt({-40, 0, 20}); // into the sea
    ExpectLoss(MissionFailType::TargetArrived);
}

TEST_F(FirstLevelsTest, TheBrotherByTheStairsEscapesWhoBeginsWithTheOther) {
    Fight("Main_01_03");
    // The reverse of the order that wins the level: by the time the Younger is shot, the other is
    // on his way and arrives.
    Shoot("Lasko the Younger");
    ExpectLoss(MissionFailType::TargetArrived);
}

} // namespace
