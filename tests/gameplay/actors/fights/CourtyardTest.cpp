#include "FoesFixture.h"

#include "core/PanelName.h"
#include "gameplay/missions/story/MainController.h"
#include "gameplay/missions/story/MissionJudgeController.h"

namespace {

class CourtyardTest : public GameTest {
protected:
    CourtyardTest() {
        Give("passed up to 1-3");
        StartMission("Special_00_01");
    }
    static PlayerController& Player() { return *MissionCtrl::Player(); }
    static std::vector<NpcMissileCtrl*> Rockets() { return GetWorld().FindAll<NpcMissileCtrl>(); }
};

TEST_F(CourtyardTest, WhoWaitsDiesAndNothingOfItFollowsHimIntoTheNextTry) {
    AwaitWindow(PanelName::FailedWindow);
    EXPECT_EQ(MainController::Instance->JudgeCtrl()->CurFailType, MissionFailType::PlayerDied);
    Tap(PanelName::FailedWindow, "btn_restart");
    AwaitGone(PanelName::FailedWindow);
    AwaitFight();

    Shoot("Rifle");
    Wait("a rocket and a hit", [] { return !Rockets().empty() && Person("Pistol").CurAnimId() == "119"; });
    Wait("a hit on its way", [] { return Person("Pistol").CurAnimId() == "303"; });
    RunFrames(2);
    ASSERT_FALSE(Rockets().empty());
    Press("Escape");
    Tap(PanelName::PauseWindow, "btn_restart");
    AwaitGone(PanelName::PauseWindow);
    AwaitFight();
    EXPECT_TRUE(Rockets().empty());
    EXPECT_EQ(GetWorld().FindAll<NpcPropController>().size(), 5u)
        << "the blade is not drawn yet, and nothing lies about";

    for (const char* foe : {"Pistol", "Launcher", "Rifle", "Sniper", "Blade", "Parcel"})
        Shoot(foe);
    AwaitWindow(PanelName::SuccessWindow);
    EXPECT_TRUE(Player().CheckFullHp()) << Player().curHp;
}

TEST_F(CourtyardTest, FoesWhoAreLeftHurtTheWinnerNoMore) {
    Wait("a hit", [] { return !Player().CheckFullHp(); });
    Win();
    const float health = Player().curHp;
    Run(8);
    EXPECT_EQ(Player().curHp, health);
}

TEST_F(CourtyardTest, ARocketIsShotOutOfTheAir) {
    Shoot("Pistol");
    Wait("the rocket", [] { return !Rockets().empty(); });
    const Ref<NpcMissileCtrl> rocket = Rockets().front();
    const float health = Player().curHp;
    Run(1.5);
    ShootAt(rocket->GetPlace().Position()); // it comes straight on by now
    RunFrames();
    EXPECT_FALSE(rocket);
    EXPECT_GT(Player().curHp, health - 60);
}

} // namespace
