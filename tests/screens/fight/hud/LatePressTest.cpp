// Whoever presses while his weapon is at work doesn't press in vain, in whatever mode.
#include "engine/input/Input.h"
#include "gameplay/missions/MissionCtrl.h"
#include "gameplay/shooting/player/PlayerController.h"
#include "gameplay/shooting/weapons/WeaponController.h"
#include "support/GameTest.h"

namespace {

class LatePressTest : public GameTest {
protected:
    static WeaponController& Weapon() { return *MissionCtrl::Weapon(); }

    /// Looks into the sky, and nobody hurts him.
    void Begin(const char* mission) {
        StartMission(mission);
        // So much life that the hits he takes while the test waits do not end the mission.
        MissionCtrl::Player()->curHp = 1e9f;
        for (int i = 0; i < 60; ++i) {
            input::Input::Current().MoveMouse({0, 40});
            RunFrames();
        }
    }
    /// Fires, presses so much later, and waits until the weapon is done.
    void FireAndPress(const char* key, double later) {
        // The weapon must be at rest first, or the shot itself would be a late press.
        Wait("the weapon", [] { return Weapon().IsReady(); });
        Press("MouseLeft");
        Run(later);
        // Makes sure that the key really meets a weapon at work. Otherwise the test would pass
        // without testing anything.
        EXPECT_FALSE(Weapon().IsReady());
        Press(key);
        // Time for the kept press to take effect, before and after the weapon reports that it is
        // ready.
        Run(0.5);
        Wait("the weapon", [] { return Weapon().IsReady(); });
        Run(0.5);
    }
};

TEST_F(LatePressTest, TheScopeStaysDownInEveryMode) {
    Give("passed up to 4-12, 20 energy, holds weapon 101");
    for (const char* mission : {"Main_01_10", "Pvp_01_01", "Pvp_01_02", "Agent_01_01", "Target_01_01",
                                "Tower_01_01", "Photo_01_01"}) {
        SCOPED_TRACE(mission);
        Begin(mission);
        Press("MouseRight");
        Wait("the scope", [] { return Weapon().IsOpen(); });
        // The press comes 0.1 seconds after a shot through the scope. The scope has to end up
        // closed and not open again after the shot.
        FireAndPress("MouseRight", 0.1);
        EXPECT_FALSE(Weapon().IsOpen());
        // The other way round: fired with the scope down, and the wheel has to open it.
        FireAndPress("WheelUp", 0.1);
        EXPECT_TRUE(Weapon().IsOpen());
    }
}

TEST_F(LatePressTest, TheBoothFiresAgain) {
    Give("passed up to 4-12, 20 energy");
    Begin("Gamble_01_01");
    Run(1);
    Press("MouseLeft");
    // Read after the first shot, so only a second one can make it smaller.
    const int left = Weapon().BulletAmount;
    Wait("the bolt", [] { return !Weapon().IsFire(); });
    // Pressed as soon as the firing has ended, without waiting for IsReady, so the shot may have
    // to be kept until then.
    Press("MouseLeft");
    Wait("the weapon", [] { return Weapon().IsReady(); });
    RunFrames(2);
    EXPECT_LT(Weapon().BulletAmount, left);
}

} // namespace
