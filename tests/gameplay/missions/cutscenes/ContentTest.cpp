/*
 * Plays each cutscene template on disk from start to end in steps of 0.05 s. At each step exactly
 * one camera has to be there, and a caption whose text key the language table knows.
 */
#include "data/rows/Texts.h"
#include "data/tables/ConfigManager.h"
#include "engine/picture/Camera.h"
#include "gameplay/missions/cutscenes/CGCaption.h"
#include "gameplay/missions/cutscenes/CGCtrl.h"
#include "support/StageTest.h"

using CutsceneContent = StageTest;

/// Every cutscene of the game, frame by frame.
TEST_F(CutsceneContent, AlwaysShowsOnePictureAndSaysWhatIsWritten) {
    for (const auto& file : std::filesystem::directory_iterator(CONTENT "/templates/cutscenes")) {
        SCOPED_TRACE(file.path().stem().string());
        auto& cutscene =
            *world.Clone(world.templates.Get("cutscenes/" + file.path().stem().string())).Get<CGCtrl>();
        bool ready = false, played = false;
        cutscene.Init(
            1, true, [&] { ready = true; }, [&] { played = true; });
        ASSERT_TRUE(world.RunUntil([&] { return ready; }, 5));
        double seconds = 0;
        // The cap of 60 s ends the loop for a cutscene that does not report its end. The tolerance
        // of 0.1 further down is two of these steps.
        for (; !played && seconds < 60; seconds += 0.05) {
            world.Step(0.05);
            ASSERT_EQ(cutscene.Object().GetAll<picture::Camera>().size(), 1u) << "after " << seconds << " s";
            ASSERT_TRUE(CGCaption::Shown) << "after " << seconds << " s";
            ASSERT_TRUE(ConfigManager::Instance()->GetLanguageEntity(CGCaption::Shown->text))
                << CGCaption::Shown->text;
        }
        EXPECT_NEAR(seconds, cutscene.cgDuration, 0.1);
        cutscene.Object().DestroyNow();
    }
}
