/*
 * Checks the switch between the home scene and a mission, from the loading window to the moment
 * the new content stands. Scenes are replaced by tiny ones, and a Mission component plays the part
 * of the mission's controller by announcing its entities when a test allows it. LoadScene goes
 * into the chosen mission and LoadUI back to a window at home. A test then waits until no
 * LoadingController is left and looks at the current scene and the open windows.
 */
#include "app/GameController.h"
#include "app/UpperFloors.h"
#include "app/loading/LoadingController.h"
#include "app/loading/LoadingSceneManager.h"
#include "core/FightNews.h"
#include "core/PanelName.h"
#include "data/rows/Missions.h"
#include "data/tables/ConfigManager.h"
#include "screens/common/loading/LoadingPanel.h"
#include "support/StageTest.h"

using enum PanelName;

namespace {

/// The controller of a mission scene, for which a test can wait.
struct Mission : Component {
    // Static, because the component is created by the scene and a test has to set this beforehand.
    // OnFrame takes the flag back while reading it, so one true gives one announcement.
    static inline bool isReady;
    void OnFrame() override {
        if (std::exchange(isReady, false))
            EngineNotifications::RaiseMissionEntitiesLoaded();
    }
};

// Serves small scenes in place of the large ones. Any other file comes from the packed resources,
// which are asked without the ending: "a/b.json" becomes "a/b".
std::optional<std::string> ReadSmallScene(const std::string& file) {
    if (file == "scenes/Main.json")
        return R"({"children": [{"name": "Home", "components": [{"type": "HomeController"}]}]})";
    if (file == "scenes/Mission_Entities.json")
        return R"({"children": [{"name": "Player"}]})";
    if (file.starts_with("scenes/Chapter"))
        return R"({"children": [{"name": "Mission", "components": [{"type": "Mission"}]}]})";
    return Resources::Packed().Read(file.substr(0, file.rfind('.')));
}

class LoadingTest : public StageTest {
protected:
    LoadingTest() {
        // The scene text names its component as "Mission", so the type has to be known before a
        // scene is read.
        RegisterComponent<Mission>("Mission");
        world.templates.readFile = ReadSmallScene;
        // The flag outlives a test, so it is set anew for each.
        Mission::isReady = true;
        Choose("Main_01_01");
    }
    static void Choose(std::string_view mission) {
        GameController::Instance()->SetCurMissionEntity(ConfigManager::Instance()->GetMissionEntity(mission));
    }
    // A controller exists only as long as a switch is under way, which makes its absence the sign
    // of arrival.
    bool IsLoading() const { return !world.FindAll<LoadingController>().empty(); }
    bool Arrives() {
        return world.RunUntil([this] { return !IsLoading(); }, 20);
    }
};

} // namespace

TEST_F(LoadingTest, IntoAMissionAndBack) {
    for (const PanelName panel : {CommonBgPanel, GradeWindow})
        Windows().ShowPanelNew(panel);
    LogWatch log;
    // The switch must get through even when the game's clock stands still.
    world.clock.scale = 0;
    LoadingSceneManager::LoadScene();
    LoadingSceneManager::LoadUI(GradeWindow);
    EXPECT_TRUE(log.Has("loaded already")) << "one switch at a time";
    Run(0.1);
    EXPECT_TRUE(Sees(PanelName::LoadingPanel));
    ASSERT_TRUE(Arrives());
    EXPECT_EQ(world.scenes.Current(), GameController::Instance()->CurLevelEntity()->scene);
    EXPECT_NE(world.Find("Player"), nullptr);
    EXPECT_EQ(Windows().GetPanelObj(PanelName::LoadingPanel), nullptr);
    // The grade window is removed by the switch, while the common background is only out of sight
    // and is seen again at home.
    EXPECT_EQ(Windows().GetPanelObj(GradeWindow), nullptr);
    EXPECT_FALSE(Sees(CommonBgPanel));

    // Opened inside the mission, so that the way back has something to clear away.
    Windows().ShowPanelNew(BuyBgWindow);
    LoadingSceneManager::LoadUI(GradeWindow);
    ASSERT_TRUE(Arrives());
    EXPECT_EQ(world.scenes.Current(), "Main");
    EXPECT_EQ(world.Find("Player"), nullptr);
    EXPECT_TRUE(Sees(CommonBgPanel));
    EXPECT_TRUE(Sees(GradeWindow));
    EXPECT_EQ(Windows().GetPanelObj(BuyBgWindow), nullptr);
    EXPECT_TRUE(log.Errors().empty()) << testing::PrintToString(log.Errors());
}

TEST_F(LoadingTest, OnlyTheNewSceneEndsTheSwitch) {
    LoadingSceneManager::LoadUI(GradeWindow);
    Run(0.1);
    // This comes while the old scene still stands. If it ended the switch, the world would not
    // arrive in Main.
    EngineNotifications::RaiseMissionEntitiesLoaded();
    ASSERT_TRUE(Arrives());
    EXPECT_EQ(world.scenes.Current(), "Main");
}

TEST_F(LoadingTest, TheBarFillsWhenTheContentStands) {
    Mission::isReady = false;
    LoadingSceneManager::LoadScene();
    Run(10);
    ASSERT_TRUE(IsLoading());
    const Ref<ui::ProgressBar> bar = LoadingPanel::Instance->bar_load;
    // However long it takes, the bar stops at 95 until the content is announced; only then does it
    // go to 100.
    EXPECT_EQ(bar->Value(), 95);
    Mission::isReady = true;
    Run(0.04);
    EXPECT_EQ(bar->Value(), 100);
    EXPECT_TRUE(Arrives());
}

TEST_F(LoadingTest, AMissingSceneLeadsHome) {
    const LogWatch log;
    GameController::Instance()->missionType = MissionType::Pvp; // and no match was chosen
    Windows().ShowPanelNew(CommonBgPanel);
    LoadingSceneManager::LoadScene();
    ASSERT_TRUE(Arrives());
    // The way home may begin as a switch of its own after the failed one, so the test lets time
    // pass and waits once more.
    Run(1);
    EXPECT_TRUE(Arrives());
    EXPECT_TRUE(Sees(HomePanel));
    EXPECT_EQ(Windows().GetPanelObj(PanelName::LoadingPanel), nullptr);
    EXPECT_TRUE(log.Has("cannot be loaded"));
}

TEST_F(LoadingTest, ARunEndsBehindItsOwnWindow) {
    struct Floors : NoFloors {
        void ClearAgentRun() override { ++cleared; }
        int cleared = 0;
    } floors;
    // The floors are a local object, so the pointer is taken back before the test ends. The run is
    // cleared within LoadUI itself, as the count is checked before any frame has run.
    UpperFloors::Set(&floors);
    GameController::Instance()->missionType = MissionType::Agent;
    LoadingSceneManager::LoadUI(GradeWindow);
    UpperFloors::Set(nullptr);
    EXPECT_EQ(floors.cleared, 1);
    Run(1.5);
    // An agent's run has a loading window of its own, where a car drives to the right during the
    // wait.
    const ui::Object& car = Child<ui::Loader>(ActivityLoadingPanel, "car");
    EXPECT_GT(car.Position().x, 0);
    EXPECT_TRUE(Arrives());
}
