/*
 * Shoots Laslo in Main_05_23, waits for the success window and checks that his chest then moves
 * less than 0.5 within half a second.
 */
#include "core/PanelName.h"
#include "gameplay/actors/NpcController.h"
#include "support/GameTest.h"

namespace {

class LandingTest : public GameTest {};

TEST_F(LandingTest, TheResultOpensWhenWhoFellOffHisGliderLies) {
    Give("meets Main_05_23");
    StartMission("Main_05_23");
    Shoot("Laslo");
    AwaitWindow(PanelName::SuccessWindow);
    const glm::vec3 lies = ChestOf(Person("Laslo"));
    Run(0.5);
    EXPECT_LT(glm::distance(lies, ChestOf(Person("Laslo"))), 0.5f);
}

} // namespace
