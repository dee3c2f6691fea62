// From the briefing into the fight.
#include "screens/fight/MissionFixture.h"

#include "screens/fight/briefing/Register.h"

namespace {

constexpr PanelName Briefing = PanelName::MissionBiefingPanel;

class BriefingTest : public MissionTest {
protected:
    BriefingTest() { RegisterBriefing(); }
    /// To somebody who has won before.
    void ShowFor(const std::string& id) {
        VariousTimesManager::Instance()->SetMissionSuccessTimes("Main_01_01");
        StartMission(id);
        Run(1); // it comes by itself
    }
    bool Fights() const { return mission->CurMissionState() == MissionState::Sniping; }
};

TEST_F(BriefingTest, TellsAboutTheMissionAndBeginsTheFightOnceItHasGone) {
    for (const auto& [id, name] :
         {std::pair{"Main_01_02", "Evening Post"}, {"Main_01_03", "Two for the Terrace"}}) {
        ShowFor(id);
        EXPECT_EQ(Part(Briefing, "text_title").GetText(), name);
        EXPECT_TRUE(Part(Briefing, "lab_com").IsOnScreen());
        Tap(Part(Briefing, "btn_start"));
        EXPECT_FALSE(Fights()) << "the window is still leaving";
        Run(0.3);
        EXPECT_TRUE(Fights());
        EXPECT_FALSE(IsShown(Briefing));
    }
}

TEST_F(BriefingTest, WithoutAPhotoThereIsNoEmptyPaper) {
    ShowFor("Main_01_04");
    EXPECT_FALSE(Part(Briefing, "lab_com").IsVisible());
}

TEST_F(BriefingTest, TheVeryFirstMissionBeginsWithoutAPress) {
    StartMission("Main_01_01");
    Run(0.6);
    EXPECT_TRUE(IsShown(Briefing));
    EXPECT_FALSE(Part(Briefing, "Com_info").IsOnScreen()) << "it would only flash";
    Run(0.5);
    EXPECT_TRUE(Fights());
}

TEST_F(BriefingTest, NothingBeginsWhenTheMissionIsGone) {
    ShowFor("Main_01_02");
    windows().HidePanelNew(Briefing);
    mission->Object().DestroyNow();
    Run(1);
    EXPECT_FALSE(IsShown(Briefing));
}

TEST_F(BriefingTest, TheHintIsGivenAwayWhereItIsTaught) {
    ShowFor("Main_01_02");
    EXPECT_FALSE(Part(Briefing, "btn_gps").IsVisible());
    Tap(Part(Briefing, "btn_start"));
    Run(0.5);
    ASSERT_TRUE(Fights());
    ShowFor("Main_01_07");
    ui::Object& hint = Part(Briefing, "btn_gps");
    EXPECT_TRUE(hint.IsOnScreen() && hint.Alpha() == 1) << "also after the window has left once";
    Tap(hint);
    Run(0.5);
    EXPECT_TRUE(Fights() && mission->GpsEquiped);
}

} // namespace
