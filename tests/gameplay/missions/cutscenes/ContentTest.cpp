#include "app/audio/Register.h"
#include "core/Layers.h"
#include "data/tables/TestTables.h"
#include "engine/animation/Register.h"
#include "engine/files/Preferences.h"
#include "engine/physics/Register.h"
#include "engine/picture/Camera.h"
#include "engine/picture/Register.h"
#include "engine/sound/Register.h"
#include "engine/world/World.h"
#include "gameplay/missions/cutscenes/CGCaption.h"
#include "gameplay/missions/cutscenes/CGCtrl.h"
#include "gameplay/missions/cutscenes/Register.h"
#include "gameplay/shooting/cameras/Register.h"

#include <gtest/gtest.h>

/// Every cutscene of the game, frame by frame.
TEST(CutsceneContent, AlwaysShowsOnePictureAndSaysWhatIsWritten) {
    const std::string words = "\n" + TextOf("Language");
    for (const auto& file : std::filesystem::directory_iterator(CONTENT "/templates/cutscenes")) {
        SCOPED_TRACE(file.path().stem().string());
        const Resources content(CONTENT);
        const Preferences preferences;
        World world;
        world.templates.readFile = [&](const std::string& name) {
            return content.Read(name.substr(0, name.rfind('.')));
        };
        NameLayers();
        RegisterAudio();
        animation::Register();
        physics::Register();
        picture::Register();
        sound::Register();
        RegisterCameras();
        RegisterCutscenes();

        auto& cutscene =
            *world.Clone(world.templates.Get("cutscenes/" + file.path().stem().string())).Get<CGCtrl>();
        bool ready = false, played = false;
        cutscene.Init(
            1, true, [&] { ready = true; }, [&] { played = true; });
        ASSERT_TRUE(world.RunUntil([&] { return ready; }, 5));
        double seconds = 0;
        for (; !played && seconds < 60; seconds += 0.05) {
            world.Step(0.05);
            ASSERT_EQ(cutscene.Object().GetAll<picture::Camera>().size(), 1u) << "after " << seconds << " s";
            ASSERT_TRUE(CGCaption::Shown) << "after " << seconds << " s";
            ASSERT_NE(words.find("\n" + CGCaption::Shown->text + "\t"), std::string::npos)
                << CGCaption::Shown->text;
        }
        EXPECT_NEAR(seconds, cutscene.cgDuration, 0.1);
    }
}
