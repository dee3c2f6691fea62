// From the briefing into the fight.
#include "core/PanelName.h"
#include "data/rows/Missions.h"
#include "screens/fight/MissionFixture.h"

namespace {

// The alias keeps the window's name as spelled in the enum in one place for the checks below.
constexpr PanelName Briefing = PanelName::MissionBiefingPanel;

class BriefingTest : public MissionTest {
protected:
    /// To somebody who has won before.
    void ShowFor(const std::string& id, const LevelEntity* level = nullptr) {
        VariousTimesManager::Instance()->SetMissionSuccessTimes("Main_01_01");
        VariousTimesManager::Instance()->SetGameTipTimes("tip001");
        StageMission(id);
        // StageMission has just filled the mission from the tables, so a level of the test's own
        // has to be put in after it and before the frames below run. The pointer is passed on, so
        // the caller's level must outlive those frames.
        if (level)
            mission->levelEntity = level;
        Run(1); // it comes by itself
    }
    bool Fights() const { return mission->CurMissionState() == MissionState::Sniping; }
};

TEST_F(BriefingTest, TellsAboutTheMissionAndBeginsTheFightOnceItHasGone) {
    // The second round stages a new mission in the same world, so the window has to fill itself
    // anew and not keep the title of the first.
    for (const auto& [id, name] :
         {std::pair{"Main_01_02", "Evening Post"}, {"Main_01_03", "Two for the Terrace"}}) {
        ShowFor(id);
        EXPECT_EQ(TextOf(Briefing, "text_title"), name);
        EXPECT_TRUE(Sees(Briefing, "lab_com"));
        TapAt(Child(Briefing, "btn_start"));
        EXPECT_FALSE(Fights()) << "the window is still leaving";
        Run(0.3);
        EXPECT_TRUE(Fights());
        EXPECT_FALSE(Sees(Briefing));
    }
}

TEST_F(BriefingTest, UnderThePhotoStandsWhatHeIsKnownFor) {
    for (const auto& [id, caption] :
         {std::pair{"Main_01_07", "Rook"},
          {"Main_01_10", "Tomas Vell\n[size=17]Knows every key and who lost it.[/size]"},
          {"Main_02_05", "Sandro\n[size=17]Angler for appearances[/size]"}}) {
        ShowFor(id);
        EXPECT_EQ(TextOf(Briefing, "lab_com.title"), caption);
    }
}

TEST_F(BriefingTest, WithoutAPhotoThereIsNoEmptyPaper) {
    // A copy, so that taking the photo away leaves the table as it is.
    LevelEntity level = *ConfigManager::Instance()->GetLevelEntity("Main_01_02");
    level.wantedManId = {};
    ShowFor("Main_01_02", &level);
    EXPECT_FALSE(Child(Briefing, "lab_com").IsVisible());
}

TEST_F(BriefingTest, TheVeryFirstMissionBeginsWithoutAPress) {
    // ShowFor would record this very mission as won, so it is staged directly.
    StageMission("Main_01_01");
    Run(0.6);
    EXPECT_TRUE(Sees(Briefing));
    EXPECT_FALSE(Sees(Briefing, "Com_info")) << "it would only flash";
    Run(0.5);
    EXPECT_TRUE(Fights());
}

TEST_F(BriefingTest, NothingBeginsWhenTheMissionIsGone) {
    ShowFor("Main_01_02");
    // The window is told to leave first and the mission goes in the same moment, so the end of the
    // leaving finds no mission to start.
    Windows().HidePanelNew(Briefing);
    mission->Object().DestroyNow();
    Run(1);
    EXPECT_FALSE(Sees(Briefing));
}

} // namespace
