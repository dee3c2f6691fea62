// Whole levels with the camera, as somebody with a mouse plays them.
#include "app/GameController.h"
#include "app/loading/LoadingSceneManager.h"
#include "core/ModeNews.h"
#include "core/PanelName.h"
#include "data/rows/Missions.h"
#include "engine/picture/Target.h"
#include "gameplay/actors/NpcController.h"
#include "gameplay/missions/story/MainController.h"
#include "gameplay/shooting/player/PlayerController.h"
#include "gameplay/shooting/weapons/WeaponController.h"
#include "rules/progress/MissionsManager.h"
#include "rules/side/PhotoMgr.h"
#include "screens/fight/photo/CameraFightPanel.h"
#include "support/GameTest.h"

namespace {

using PanelName::FailedWindow;
using PanelName::PauseWindow;
using PanelName::SuccessWindow;
// Levels are played through aim and keys: the tests follow a subject with the camera, press at a
// chosen moment and read the outcome from the camera window, the film left and the scores. A
// picture stops the game clock while it is shown, and further presses are ignored until the camera
// is put away, so many steps wait for one of these two signs. The later tests check how a finished
// job is paid and recorded.
constexpr PanelName Camera = PanelName::CameraFightPanel;

// The job is won once both subjects have been photographed. The second is the one whose moment
// comes later.
constexpr const char *Job = "Photo_01_01", *Easy = "Doctor Brill", *Late = "Ennio";

struct CameraTest : GameTest {
    static CameraFightPanel& Hud() { return *CameraFightPanel::Instance; }
    // The camera is built on a weapon, so its frames are counted as bullets. A new try starts with
    // 5.
    static int Film() { return MissionCtrl::Weapon()->CurBulletNum(); }
    static void SetFilm(int frames) { MissionCtrl::Weapon()->SetCurBulletNum(frames); }
    /// Presses at the right moment, and looks up while the world stands still.
    void Catch(const char* subject) {
        SceneObject& object = Person(subject).Object();
        // The aim follows a point 0.9 above the subject's origin, and the press comes when that
        // very subject is among those that would count. The empty list of a wrong moment, or a
        // list with somebody else, keeps it waiting for up to 60 seconds.
        Track([&] { return object.place.Position() + glm::vec3(0, 0.9f, 0); },
              [&] {
                  return std::ranges::any_of(
                      MissionCtrl::Player()->photoElementList,
                      [&](const PhotoElement& each) { return each.obj == Ref(&object); });
              },
              60);
        // The stopped clock is the sign that the picture is up. Returning here leaves the caller
        // in the middle of it.
        Wait(
            "the picture", [] { return GetWorld().clock.scale == 0; }, 1);
    }
    int PaidFor(const char* mission) {
        StartMission(mission);
        // Counted after the mission has started, so that the difference is this job's pay alone.
        const int before = Count(ItemType::Coin);
        Photograph(Easy);
        Photograph(Late);
        AwaitWindow(SuccessWindow);
        const int paid = Count(ItemType::Coin) - before;
        if (Sees(PanelName::GetRewardWindow)) // the day's first time brings a box
            Tap(PanelName::GetRewardWindow, "btn_close");
        // Going back to the menu lets the next call start a mission from a known place.
        Tap(SuccessWindow, "btn_next");
        AwaitWindow(PanelName::ChoosePanel);
        return paid;
    }
};

TEST_F(CameraTest, ANewPlayerTakesHisFirstPictureWithTheGuideAlone) {
    Give("passed up to 1-3");
    StartMission(Job);
    Run(0.1);
    EXPECT_TRUE(IsOnPage(Camera, "tipguide", "camera"));
    Press("MouseRight");
    RunFrames(2);
    EXPECT_TRUE(IsOnPage(Camera, "tipguide", "zoom"));
    EXPECT_EQ(TextOf(Camera, "text_zoom"), "x2.0");

    Run(0.5);
    // A frame is spent even when nobody is in the picture: 5 becomes 4. The good one that follows
    // leaves 3.
    Press("MouseLeft"); // of nobody
    EXPECT_EQ(TextOf(Camera, "text_filmroll"), "x4");
    Run(0.6);
    EXPECT_TRUE(Sees(Camera, "text_wrongtip"));
    // A press during the warning would be ignored, so the next picture has to wait for the camera.
    Wait("the end of the warning", [] { return !Hud().IsTakingPicture(); });

    Photograph(Easy);
    EXPECT_TRUE(IsOnPage(Camera, "tipguide", "none"));
    EXPECT_TRUE(Sees(Camera, "com_targetguide"));
    EXPECT_EQ(Film(), 3);
    EXPECT_GE(MissionCtrl::Player()->photoScoreList.front(), 50);
    Photograph(Late);
    AwaitWindow(SuccessWindow);
    EXPECT_FALSE(Sees(Camera));
    EXPECT_TRUE(PhotoMgr::Instance()->CheckPass(Job));
}

TEST_F(CameraTest, TheRightOneAtTheWrongMomentIsNotNobody) {
    Give("passed up to 1-3");
    StartMission("Photo_01_03");
    const SceneObject& late = Person("Judge Amaral").Object();
    // The press is made while no subject counts, although the camera is on the right one. The
    // assertion makes sure that it really was pressed.
    ASSERT_TRUE(Track([&] { return late.place.Position() + glm::vec3(0, 0.9f, 0); },
                      [] { return MissionCtrl::Player()->photoElementList.empty(); }, 60));
    Run(0.6);
    EXPECT_EQ(TextOf(Camera, "text_wrongtip"), "That is not the moment we need.");
}

TEST_F(CameraTest, ASecondPictureOfTheSameIsAMiss) {
    Give("passed up to 1-3");
    StartMission(Job);
    Photograph(Easy);
    SceneObject& subject = Person(Easy).Object();
    // As when his line comes round.
    for (const PhotoElement& element : MainController::Instance->photoPassElement.photoElementList)
        if (element.obj == Ref(&subject))
            EngineNotifications::RaisePhotoValid(element.obj.Get(), element.id, true);
    // His element has just been made valid again, so the moment is right and only the earlier
    // picture can be the reason for the miss. The condition is true from the start, so the press
    // comes as soon as the aim is there.
    Track([&] { return subject.place.Position() + glm::vec3(0, 0.9f, 0); }, [] { return true; }, 60);
    Run(0.6);
    EXPECT_EQ(TextOf(Camera, "text_wrongtip"), "We already have that picture.");
    // A miss leaves no score behind, or it would drag down the average that is paid out.
    EXPECT_EQ(MissionCtrl::Player()->photoScoreList.size(), 1);
}

TEST_F(CameraTest, AMissTellsOfTheOneAtWhomHeAimed) {
    Give("passed up to 9-17");
    StartMission("Main_09_18"); // three side by side
    Photograph("First stranger");
    // All three stand close enough to share a frame. The text must therefore follow the one in the
    // aim: the first has been taken already, the third has not.
    for (const auto& [name, text] : {std::pair("First stranger", "We already have that picture."),
                                     {"Third stranger", "That is not the moment we need."}}) {
        const NpcController& stranger = Person(name);
        Wait("the camera", [] { return !Hud().IsTakingPicture(); });
        Track([&] { return HeadOf(stranger); }, [] { return true; }, 60);
        Run(0.6);
        EXPECT_EQ(TextOf(Camera, "text_wrongtip"), text) << name;
    }
}

TEST_F(CameraTest, AFaceIsEnoughOfAPictureAndLegsAreNot) {
    Give("passed up to 1-3");
    StartMission("Photo_01_02");
    const NpcController& angler = Person("Baldo");
    const auto face = [&] { return HeadOf(angler); };
    // A condition that stays false holds the aim for two seconds without a press.
    Track(
        face, [] { return false; }, 2);
    // At the strongest zoom only a part of the man fits into the frame, which is what lets face
    // and legs be told apart.
    for (int i = 0; i < 8; ++i)
        Press("WheelUp");
    EXPECT_EQ(TextOf(Camera, "text_zoom"), "x8.0");
    // The aim now goes 0.9 below his origin, which leaves the face outside the frame.
    Track([&] { return angler.GetPlace().Position() - glm::vec3(0, 0.9f, 0); }, [] { return false; }, 2);
    EXPECT_FALSE(IsOnPage(Camera, "rightman", "yes")) << "of him, only the legs are in the frame";
    Track(
        face, [] { return IsOnPage(Camera, "rightman", "yes"); }, 10);
    Wait(
        "the picture", [] { return GetWorld().clock.scale == 0; }, 1);
}

TEST_F(CameraTest, NothingElseAnswersWhileAPictureIsTaken) {
    Give("passed up to 1-3");
    StartMission(Job);
    Catch(Easy);
    // Three interruptions arrive while the picture is up: a pause, another shot and a minimised
    // window. The fight goes on and only one of the 5 frames is gone.
    Press("Escape");
    Press("MouseLeft");
    Minimise(std::chrono::seconds(1));
    EXPECT_TRUE(MissionCtrl::IsSniping());
    EXPECT_EQ(Film(), 4);
    AwaitWindow(PauseWindow); // as soon as the picture is put away
    EXPECT_EQ(Hud().IsTakingPicture(), false);
    // Both the picture and the pause stop the clock. The end of the picture must not start it
    // again under the open pause window.
    EXPECT_EQ(GetWorld().clock.scale, 0);
    Tap(PauseWindow, "btn_continue");
    AwaitGone(PauseWindow);
    EXPECT_EQ(GetWorld().clock.scale, 1);

    Catch(Late);
    // The loss closes the camera window while the picture is up, so closing it has to set the
    // clock going again, or the game would stay frozen.
    EngineNotifications::RaisePhotoFail(PhotoFailType::MissionTimeout); // closes the window in the middle
    EXPECT_EQ(GetWorld().clock.scale, 1);
    AwaitWindow(FailedWindow);
}

TEST_F(CameraTest, TheLastFrameLosesUnlessItWins) {
    Give("passed up to 1-3, 5 energy");
    StartMission(Job);
    SetFilm(1);
    // The picture is good, but it was the last frame and one subject is still missing, so the
    // mission is lost.
    Photograph(Easy); // one of two
    AwaitWindow(FailedWindow);
    Run(1);
    EXPECT_EQ(TextOf(FailedWindow, "text_failure"), "No film left.");

    Tap(FailedWindow, "btn_restart");
    AwaitFight();
    EXPECT_EQ(Film(), 5);
    Photograph(Easy);
    // This time the last frame also completes the job. The win has to be found before the empty
    // film is judged.
    SetFilm(1);
    Photograph(Late);
    AwaitWindow(SuccessWindow);
}

TEST_F(CameraTest, AJobPaysInFullOnceADay) {
    Give("passed up to 1-10");
    const int base = PhotoMgr::GetReward();
    // Half of the reward and the score come on top of it: a reward of 100 and a score of 50 make
    // 200. It serves for the upper bound too, with the highest score.
    const auto least = [](int reward, int score) { return reward + reward / 2 + score; };
    const int full = PaidFor(Job);
    EXPECT_GE(full, least(base, 50));
    EXPECT_LE(full, least(base, 100));
    const int again = PaidFor(Job);
    // A second job on the same day pays a tenth, and the score shrinks with it, from between 50
    // and 100 to between 5 and 10. It still counts as a pass.
    EXPECT_GE(again, least(base / 10, 5));
    EXPECT_LE(again, least(base / 10, 10));
    EXPECT_EQ(PhotoMgr::Instance()->PassTimes(), 2);
}

TEST_F(CameraTest, AJobIsPaidWithItsLastPicture) {
    Give("passed up to 1-10, 0 coins");
    const int boxes = Count(ItemType::LuxuryBox);
    StartMission(Job);
    Photograph(Easy);
    Photograph(Late);
    // The result has not opened yet, so what is found after the restart was saved with the last
    // picture.
    ASSERT_FALSE(Sees(SuccessWindow));
    Restart();
    EXPECT_GT(Count(ItemType::Coin), 0);
    EXPECT_EQ(Count(ItemType::LuxuryBox), boxes + 1);
    EXPECT_EQ(PhotoMgr::Instance()->PassTimes(), 1);
}

TEST_F(CameraTest, AStoryLevelWithTheCameraCountsForTheCampaign) {
    Give("passed up to 6-5");
    MissionEntity row;
    row.id = "Main_06_06";
    row.level = Job;
    row.rewards = "Coin,1000";
    // The controller keeps a pointer to this local row, which is why it is cleared at the end of
    // the test.
    GameController::Instance()->SetCurMissionEntity(&row);
    LoadingSceneManager::LoadScene();
    AwaitFight();
    const int before = Count(ItemType::Coin);
    Photograph(Easy);
    Photograph(Late);
    AwaitWindow(SuccessWindow);
    const int score = MissionCtrl::Player()->GetPhotoScoreAverage();
    // The row's 1000 coins, half of that as a bonus, and the average score. The reduced pay of a
    // repeated photo job plays no part here.
    EXPECT_EQ(Count(ItemType::Coin) - before, 1500 + score);
    EXPECT_TRUE(MissionsManager::Instance()->CheckMissionPass("Main_06_06"));
    // The level was won with the camera, but it does not use up the day's full pay for a photo
    // job.
    EXPECT_EQ(PhotoMgr::Instance()->PassTimes(), 0);
    GameController::Instance()->SetCurMissionEntity(nullptr);
}

} // namespace
