/*
 * Puts a marker on a target, moves the target before the camera and checks where the marker is
 * drawn. Afterwards it reports deaths, of which only the target's own may hide the marker.
 */
#include "gameplay/missions/story/GPSItem.h"
#include "core/FightNews.h"
#include "core/scene/PositionMgr.h"
#include "engine/picture/Camera.h"
#include "engine/ui/Root.h"
#include "gameplay/actors/NpcController.h"
#include "support/GameTest.h"

namespace {

using GPSItemTest = GameTest;

TEST_F(GPSItemTest, FollowsItsTargetUpToTheEdgeAndGoesWithItsDeath) {
    StartMission("Main_01_02");
    Run(2);
    const Place& eye = PositionMgr::playerCamera()->GetPlace();
    auto& target = GetWorld().Create("Target").Add<NpcController>();
    auto& marker = ui::Root::Current().Add<ui::Group>();
    marker.SetSize({40, 20});
    marker.Scene().Add<GPSItem>().Init(target.Object());
    // The marker is 40 by 20, so (620, 350) centres it on (640, 360). A target 50 ahead and 90
    // aside is about 61 degrees off, and its marker stops at x 1200.
    for (const auto& [aside, expected] :
         {std::pair(0.f, glm::vec2(620, 350)), std::pair(90.f, glm::vec2(1200, 350))}) {
        target.GetPlace().SetPosition(eye.Position() + eye.Forward() * 50.f + eye.Right() * aside -
                                      glm::vec3(0, 2.5f, 0));
        RunFrames(2);
        EXPECT_LT(glm::distance(marker.Position(), expected), 2) << aside;
    }
    EngineNotifications::RaiseBehaviorAbleDie(&Person("Pim Sorrel"), HitType::Gas);
    EXPECT_TRUE(marker.IsVisible());
    EngineNotifications::RaiseBehaviorAbleDie(&target, HitType::Gas);
    EXPECT_FALSE(marker.IsVisible());
}

} // namespace
