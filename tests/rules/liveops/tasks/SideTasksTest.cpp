/*
 * Checks how side tasks are looked up through the main level they belong to, and that the flag for
 * a shown opening survives loading and a restart.
 */
#include "data/rows/Progress.h"
#include "rules/liveops/tasks/SideTaskManager.h"
#include "support/GameTest.h"

namespace {

using SideTasksTest = GameTest;

TEST_F(SideTasksTest, TheyAreFoundByTheirLevelAndRememberTheirOpening) {
    const auto chain = SideTaskManager::GetLevelDataByMissionid("Main_02_09");
    EXPECT_EQ(chain, std::vector{SideTaskManager::GetSideTaskEntityBychapter(2, 51)});
    EXPECT_TRUE(SideTaskManager::GetSideTaskEntityBychapter(10, 52));
    EXPECT_FALSE(SideTaskManager::GetNowchapterHaveSideTask("Main_02_10"));

    // The third record repeats Main_01_51 without naming its flags, yet that flag must still read
    // true afterwards: a duplicate may not wipe the earlier entry.
    const SideTaskDatas old{{{"Main_11_51", false, true}, {"Main_01_51", false, true}, {"Main_01_51"}}};
    SideTaskManager::Instance()->Load(&old);
    SideTaskManager::Instance()->SetDataShowAni("Main_02_51");
    Restart();
    for (const auto& [id, isShown] :
         {std::pair("Main_11_51", true), {"Main_01_51", true}, {"Main_02_51", true}, {"Main_02_52", false}})
        EXPECT_EQ(SideTaskManager::Instance()->GetLevelData(id)->showani, isShown) << id;
}

} // namespace
