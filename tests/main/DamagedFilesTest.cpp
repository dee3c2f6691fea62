// Whatever file is damaged, the player gets on, gets back, or is told.
#include "app/loading/LoadingSceneManager.h"
#include "app/ui/Texts.h"
#include "core/PanelName.h"
#include "core/Types.h"
#include "engine/base/Log.h"
#include "engine/files/Folders.h"
#include "engine/files/Preferences.h"
#include "gameplay/actors/NpcController.h"
#include "gameplay/missions/MissionCtrl.h"
#include "main/Game.h"
#include "main/TestPackage.h"
#include "support/GameTest.h"

#include <csignal>
#include <thread>

#include <sys/resource.h>

namespace {

/// Takes no byte more of any file, for as long as this lives.
class FullDisk {
public:
    // Writes beyond the first byte of a file fail while this lives. The limit belongs to the whole
    // process, so it also holds for files that the test itself writes.
    FullDisk() {
        // Going past the size limit raises SIGXFSZ, which ends the process by default. Ignored, it
        // lets the write fail with an error that the game can handle. It stays ignored after the
        // destructor.
        signal(SIGXFSZ, SIG_IGN);
        getrlimit(RLIMIT_FSIZE, &usual_);
        // Only the soft limit sinks to 1. The hard one keeps its value, or the destructor could
        // not raise the limit again without privileges.
        const rlimit full{1, usual_.rlim_max};
        setrlimit(RLIMIT_FSIZE, &full);
    }
    ~FullDisk() { setrlimit(RLIMIT_FSIZE, &usual_); }

private:
    rlimit usual_{};
};

// TestPackage comes first among the bases, so the replaceable package is there before GameTest is
// built and goes only after GameTest is gone.
class DamagedFilesTest : protected TestPackage, public GameTest {
protected:
    const LogWatch log;
};

TEST_F(DamagedFilesTest, ALevelThatCannotBePlayedLeadsBackToTheMenus) {
    const char* level = "templates/Bundles/MissionPrefabs/Main_01_02.json";
    const std::pair<const char*, const char*> cases[]{
        {level, "rust"}, {level, R"({"name": "Nobody leads it"})"}, {"scenes/Mission_Entities.json", "rust"}};
    for (const auto& [file, text] : cases) {
        // Keeps the sound text so that it can be put back at the end of the round; otherwise the
        // next case would meet two damaged files.
        const std::string sound = Read(file);
        Replace(file, text);
        Restart();
        LoadMission("Main_01_02");
        // A damaged level leads to the choice of levels, a damaged scene to the home panel. The
        // comparison is one of pointers: it works because the cases hold `level` itself and not a
        // second literal with the same text.
        const PanelName menu = file == level ? PanelName::NewChoosePanel : PanelName::HomePanel;
        // The menu may be seen while loading still goes on, so both conditions must hold before
        // the loading panel is checked.
        Wait(file, [menu] { return Sees(menu) && !LoadingSceneManager::IsLoading(); });
        EXPECT_FALSE(Sees(PanelName::LoadingPanel)) << file;
        Replace(file, sound);
    }
    // The log is gathered over the three rounds, so it is enough that each text was said in one of
    // them.
    for (const char* words :
         {"MissionPrefabs/Main_01_02", "MissionPrefab null!", "Mission_Entities", "back to the menus"})
        EXPECT_TRUE(log.Has(words)) << words;
}

TEST_F(DamagedFilesTest, TheMissionGoesOnWithoutItsCutsceneOrTheSceneOfThat) {
    Replace("scenes/Empty.json", "rust");
    // The first cutscene is no JSON at all. The second can be read but asks for the scene Empty,
    // which stays damaged through both rounds.
    for (const char* cutscene :
         {"rust", R"({"components": [{"type": "CGCtrl", "cgDuration": 1, "additiveScene": "Empty"}]})"}) {
        Replace("templates/cutscenes/Main_01_01_Start.json", cutscene);
        Restart();
        StartMission("Main_01_01");
        EXPECT_FALSE(Sees(PanelName::LoadingPanel)) << cutscene;
    }
    for (const char* words : {"cutscenes/Main_01_01_Start", "cg null!", "Empty cannot be loaded"})
        EXPECT_TRUE(log.Has(words)) << words;
}

TEST_F(DamagedFilesTest, APersonWhoseModelIsDamagedStillLivesAndDies) {
    Replace("models/people/courier.model", "rust");
    StartMission("Main_01_02");
    // Gives the damaged model a second to be reported, so that the count below is a settled one.
    Run(1);
    const std::size_t errors = log.Errors().size();
    EXPECT_GT(errors, 0u);
    // The hit is handed over directly, without aim or bullet, so the death does not depend on
    // hitting a model that could not be read.
    Person("Pim Sorrel").OnHit(1e6f, {}, nullptr, 30, {0, 0, 1}, HitPos::Body, HitType::RPG);
    AwaitWindow(PanelName::SuccessWindow);
    // A message in each frame would have raised the count between the hit and the window of
    // success.
    EXPECT_EQ(log.Errors().size(), errors) << "said once, not in every frame";
}

TEST(DamagedStart, EndsWithTheNameOfTheScene) {
    // The package must be damaged before Game is built, because the constructor itself is expected
    // to throw.
    const TestPackage package;
    const Preferences preferences;
    package.Replace("scenes/Start.json", "rust");
    try {
        const Game game(1);
        // FAIL leaves the test at once. An exception of another type is not caught here and fails
        // the test as well.
        FAIL() << "a window without a game";
    } catch (const ContentError& problem) {
        EXPECT_TRUE(std::string_view(problem.what()).starts_with("scenes/Start")) << problem.what();
    }
}

TEST_F(DamagedFilesTest, ThePlayerKeepsHisProgressAndReadsOfADamagedSaveOnce) {
    Give("5000 coins");
    // Only the main file is emptied and its spare stays whole, so the 5000 coins must come back.
    // The next test cuts both, and the progress is lost.
    Restart({}, [] { std::filesystem::resize_file(Folders::Saves() / "preferences", 0); });
    EXPECT_EQ(Count(ItemType::Coin), 5000);
    AwaitWindow(PanelName::TipWindow);
    EXPECT_EQ(TextOf(PanelName::TipWindow, "Text_Title"), Texts::Say("save_repaired"));
    AwaitGone(PanelName::TipWindow);
    // Once closed, the window must stay away for two more seconds.
    EXPECT_FALSE(GetWorld().RunUntil([] { return Sees(PanelName::TipWindow); }, 2));
}

TEST_F(DamagedFilesTest, ThePlayerReadsThatHisSaveIsLostAndItsRemainsAreKept) {
    Give("5000 coins");
    Restart({}, [] {
        // Forty bytes stay in each file, so there are remains that can be kept under the name
        // checked below.
        for (const char* file : {"preferences", "preferences.spare"})
            std::filesystem::resize_file(Folders::Saves() / file, 40);
    });
    AwaitWindow(PanelName::TipWindow);
    EXPECT_EQ(TextOf(PanelName::TipWindow, "Text_Title"), Texts::Say("save_lost"));
    EXPECT_TRUE(exists(Folders::Saves() / "preferences.damaged.1"));
}

TEST_F(DamagedFilesTest, OnAFullDiskThePlayerHearsOfItWheneverHeComesToTheTerrace) {
    // Waits up to two seconds for the warning, checks its title and waits until it is gone, so
    // each call can answer for a new window.
    const auto hears = [&] {
        const bool isTold = GetWorld().RunUntil([] { return Sees(PanelName::TipWindow); }, 2);
        if (isTold) {
            EXPECT_EQ(TextOf(PanelName::TipWindow, "Text_Title"), Texts::Say("save_failed"));
        }
        AwaitGone(PanelName::TipWindow);
        return isTold;
    };
    const auto come = [&] {
        Show(PanelName::ShopPanel);
        Show(PanelName::HomePanel);
    };
    {
        // The limit is lifted at the end of this block; what follows runs with room on the disk
        // again.
        const FullDisk disk;
        Give("5000 coins");
        EXPECT_TRUE(hears()) << "on the title";
        for (int visit = 0; visit < 2; ++visit) {
            come();
            EXPECT_TRUE(hears());
            EXPECT_FALSE(hears()) << "once for each visit";
        }
    }
    // No frame of the world runs in this loop, so CannotSave has to change through work done
    // outside the frames. The loop has no time limit of its own.
    while (Preferences::Current().CannotSave())
        std::this_thread::sleep_for(std::chrono::milliseconds(10));
    come();
    EXPECT_FALSE(hears());
    EXPECT_TRUE(log.Has("cannot be saved"));
}

} // namespace
