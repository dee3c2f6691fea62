// Whether the pictures of every window find room together, on any screen.
#include "WindowsTest.h"
#include "core/PanelName.h"
#include "engine/base/Log.h"
#include "engine/picture/Target.h"
#include "engine/ui/contents/ModelPictures.h"
#include "main/Game.h"

namespace {

using enum PanelName;

/// Asks for every picture that a frame needs, as the player's game does, and draws no frame.
class SizesTest : public WindowsTest, public Referable, public testing::WithParamInterface<glm::ivec2> {
protected:
    // WindowsTest's constructor has already called Begin, so the game and the world that
    // BeginToSee reaches exist by now. At ten frames a second a whole round through the windows
    // stays short.
    SizesTest() : WindowsTest(10) { BeginToSee(); }

    void BeginToSee() {
        picture::SetScreenSize(GetParam());
        GetGame().kit.atlas.WorkAhead();
        GetWorld().draw.Add({this, &SizesTest::See});
    }
    // Runs with each draw of the world. DrawWanted is asked only in a frame in which Receive
    // returned false, because the condition stops at the first yes.
    void See() {
        GetGame().root.Collect();
        if (GetGame().kit.atlas.Receive() || ui::ModelPictures::DrawWanted())
            ui::Changed();
    }
    /// Above what is open.
    void Watch(PanelName window) {
        // Listens before the window opens, so that a complaint during the opening counts as well.
        const LogWatch log;
        Show(window, Opening::PayloadOf(window, ""));
        Run(1);
        // The first second is for the window to ask for its pictures. A generation that still
        // moves in the second one means that the atlas changed under a window at rest.
        const int before = GetGame().kit.atlas.Generation();
        Run(1);
        EXPECT_EQ(GetGame().kit.atlas.Generation(), before) << NameOf(window);
        EXPECT_FALSE(log.Has("atlas")) << NameOf(window);
    }
};

TEST_P(SizesTest, AWindowAtRestKeepsItsPictures) {
    constexpr std::array Below{CommonBgPanel, ZhuangtaiWindow, NewChoosePanel};
    for (const PanelName window : AllOf(PanelSide::OutGame)) {
        for (const PanelName below : Below)
            if (!Sees(below)) // the map takes longer than what is opened above it
                Show(below);
        Watch(window);
        // Closes whatever else the watched window brought along, but spares the three below, which
        // the next round needs again.
        for (const PanelName open : AllOf(PanelSide::OutGame))
            if (Sees(open) && std::ranges::find(Below, open) == Below.end())
                Windows().HidePanelNew(open, {}, true);
    }
    Show(NewChoosePanel);
    StartMission("Main_01_02");
    for (const PanelName window : AllOf(PanelSide::InGame)) {
        Watch(window);
        Windows().HidePanelNew(window, {}, true);
    }
}

INSTANTIATE_TEST_SUITE_P(Screens, SizesTest,
                         testing::Values(glm::ivec2(1280, 720), glm::ivec2(1920, 1080),
                                         glm::ivec2(1920, 1200), glm::ivec2(2560, 1080),
                                         glm::ivec2(2560, 1440), glm::ivec2(2880, 1800),
                                         glm::ivec2(3000, 2000), glm::ivec2(3072, 1920),
                                         glm::ivec2(3440, 1440), glm::ivec2(3840, 2160)),
                         [](const auto& size) {
                             // Names each case by its size, as in "1280x720".
                             return std::to_string(size.param.x) + "x" + std::to_string(size.param.y);
                         });

} // namespace
