/*
 * Plays small made-up cutscenes through CGMgr and checks when their owner hears of them. The
 * fixture writes one template for each of two ids, and Play passes three callbacks that append a
 * word to told, so one string shows both the order and the number of calls. Time passes only in
 * Run, so whatever a test reads straight after Play has happened within the call itself.
 */
#include "gameplay/missions/cutscenes/CGMgr.h"

#include "app/audio/AudioManager.h"
#include "core/FightNews.h"
#include "core/settings/TestNeed.h"
#include "data/rows/Missions.h"
#include "data/tables/ConfigManager.h"
#include "engine/sound/Source.h"
#include "support/StageTest.h"

namespace {

constexpr int Opening = 101, Ending = 103;

class CutsceneTest : public StageTest {
protected:
    CutsceneTest() {
        // Any path under scenes/ reads as an empty object and any other path as nothing, so the
        // scenes named in the tests need no files.
        world.templates.readFile = [](const std::string& file) -> std::optional<std::string> {
            return file.starts_with("scenes/") ? std::optional<std::string>("{}") : std::nullopt;
        };
        Author(Opening, "");
        Author(Ending, R"("additiveScene": "Square",)");
    }
    /// Two seconds long, with a horn that nobody has blown yet, and a tune.
    void Author(int id, const std::string& values) {
        // The manager is given an id, so the template has to be stored under the name that the
        // table has for it. The id must exist there, as the row is used unchecked.
        const std::string& name = ConfigManager::Instance()->GetCGEntity(std::to_string(id))->name;
        world.templates.Load("cutscenes/" + name, R"({"components": [{"type": "CGCtrl", )" + values + R"(
            "cgDuration": 2, "music": "@tune"}], "children": [
                {"name": "Horn", "active": false, "components": [{"type": "SoundSource"}]},
                {"id": "tune", "name": "Tune", "components": [{"type": "SoundSource"}]}]})");
    }
    void Play(int id, bool startCG = true) {
        cutscenes().PlayCG(
            id, startCG, [this] { told += "ready "; }, [this] { told += "played "; },
            [this] { told += "missing "; });
    }
    static CGMgr& cutscenes() { return *CGMgr::Instance(); }

    std::string told;
};

} // namespace

TEST_F(CutsceneTest, TellsItsOwnerWhenItBeginsAndOnceWhenItHasEnded) {
    Play(Opening);
    EXPECT_EQ(told, "ready ");
    Run(1.9);
    EXPECT_EQ(told, "ready ");
    EXPECT_FALSE(CGCtrl::WasSeen(Opening));
    Run(3);
    EXPECT_EQ(told, "ready played ");
    EXPECT_EQ(preferences.GetText("CG_SKIP101"), "TRUE");
}

TEST_F(CutsceneTest, ASkippedOneEndsShortlyAfterwardsHoweverOftenItIsAskedTo) {
    Play(Opening);
    Run(0.5);
    EngineNotifications::RaisePassCGAction();
    Run(0.1);
    EXPECT_EQ(told, "ready ");
    EngineNotifications::RaisePassCGAction();
    // This is 0.24 s after the first request, far short of the 2 s of the whole cutscene. The
    // second request at 0.1 s neither puts the end off beyond this nor brings a second "played ".
    Run(0.14);
    EXPECT_EQ(told, "ready played ");
    EXPECT_TRUE(CGCtrl::WasSeen(Opening));
}

TEST_F(CutsceneTest, StandsStillWithTheGame) {
    Play(Opening);
    world.clock.scale = 0;
    Run(5);
    EXPECT_EQ(told, "ready ");
}

TEST_F(CutsceneTest, TellsItsOwnerWhenItCannotBegin) {
    LogWatch log;
    Play(999);
    EXPECT_EQ(told, "missing ");
    EXPECT_TRUE(log.Has("cg null!"));
    // With this switched off even an id that the table knows is reported as missing.
    TestNeed::Instance()->loadByResource = false;
    Play(Opening);
    Run(3);
    EXPECT_EQ(told, "missing missing ");
    EXPECT_TRUE(log.Has("cg null! 101"));
}

TEST_F(CutsceneTest, ANewOneTakesThePlaceOfTheLast) {
    Play(Opening);
    const Ref<SceneObject> first = &cutscenes().cgCtrl->Object();
    Run(1);
    Play(Opening);
    // 2.5 s after the first began and 1.5 s after the second: the first would have ended by now,
    // the second not yet.
    Run(1.5);
    EXPECT_FALSE(first);
    EXPECT_EQ(told, "ready ready ") << "the first one has nothing to tell any more";
}

TEST_F(CutsceneTest, BringsItsSceneBesideAMissionAndTakesItAlong) {
    world.scenes.Load("Place");
    Run(1);
    Play(Ending, true);
    EXPECT_EQ(told, "") << "its scene has still to come";
    Run(1);
    EXPECT_EQ(told, "ready ");
    EXPECT_TRUE(world.scenes.IsLoaded("Place") && world.scenes.IsLoaded("Square"));
    cutscenes().Clear();
    Run(1);
    EXPECT_TRUE(world.scenes.IsLoaded("Place") && !world.scenes.IsLoaded("Square"));
    EXPECT_EQ(cutscenes().cgCtrl, nullptr);
}

TEST_F(CutsceneTest, ReplacesTheSceneOfAMissionThatHasEnded) {
    world.scenes.Load("Place");
    Run(1);
    // With startCG false the mission's scene goes when the cutscene's own scene comes; with true
    // both stay loaded until Clear.
    Play(Ending, false);
    Run(4);
    EXPECT_EQ(told, "ready played ");
    EXPECT_FALSE(world.scenes.IsLoaded("Place"));
    cutscenes().Clear();
    Run(1);
    EXPECT_TRUE(world.scenes.IsLoaded("Square")) << "the way out loads the next one";
}

TEST_F(CutsceneTest, IsSilentWhenThePlayerWantsSilence) {
    const auto volumeOf = [](const char* name) {
        return cutscenes().cgCtrl->Object().Child(std::string_view(name))->Get<sound::Source>()->volume;
    };
    // The volumes are read with no frame in between, so they must be set while the cutscene is set
    // up, even on the Horn, which is inactive.
    for (const auto& [sound, music] : {std::pair(true, true), {false, true}, {true, false}}) {
        AudioManager::Instance()->SetSound(sound);
        AudioManager::Instance()->SetMusic(music);
        Play(Opening);
        EXPECT_EQ(volumeOf("Horn"), sound ? 1 : 0);
        EXPECT_EQ(volumeOf("Tune"), music ? 1 : 0);
    }
}
