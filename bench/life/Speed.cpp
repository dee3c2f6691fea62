#include "Opening.h"
#include "Work.h"
#include "app/ui/FairyUIManager.h"
#include "app/ui/PanelTable.h"
#include "core/PanelName.h"
#include "core/settings/TestNeed.h"
#include "core/settings/VariousTimesManager.h"
#include "data/rows/Missions.h"
#include "data/tables/ConfigManager.h"
#include "engine/ui/contents/ModelPictures.h"
#include "gameplay/agent/AgentCtrl.h"
#include "gameplay/missions/MissionCtrl.h"
#include "life/Diary.h"
#include "life/Runs.h"
#include "main/Game.h"
#include "support/ScriptedPlayer.h"

#include <algorithm>

namespace {

using enum PanelName;

constexpr glm::ivec2 Screen{1280, 720}, SmallScreen{640, 360};
constexpr double Refresh = 1000.0 / 60; ///< a frame that takes less is as good

double Step(clockid_t clock = CLOCK_PROCESS_CPUTIME_ID) {
    return Work([] { ScriptedPlayer::GetWorld().Step(1.0 / 60); }, clock);
}

struct Frames {
    explicit Frames(int count, clockid_t clock = CLOCK_PROCESS_CPUTIME_ID) {
        for (int i = 0; i < count; ++i)
            all.push_back(Step(clock));
        first = *std::ranges::max_element(all.begin(), all.begin() + count / 3);
        std::ranges::sort(all);
    }
    double At(double share) const {
        return all[static_cast<std::size_t>(share * static_cast<double>(all.size() - 1))];
    }

    std::vector<double> all;
    double first = 0; ///< the longest of the first third
};

struct Row {
    std::string name;
    double share = 0; ///< of what is aimed at; above 1 is too slow
    std::string text;
};

class Table {
public:
    void Add(std::string name, double share, std::string text) {
        rows_.push_back({std::move(name), share, std::move(text)});
    }
    /// The slowest first.
    void Print() {
        std::ranges::sort(rows_, std::greater(), &Row::share);
        std::puts("share of aim   what");
        for (const Row& row : rows_)
            std::printf("%12.2f   %-34s %s\n", row.share, row.name.c_str(), row.text.c_str());
    }

private:
    std::vector<Row> rows_;
};

std::string Number(double number) {
    char text[32];
    std::snprintf(text, sizeof text, "%.2f", number);
    return text;
}

// --- The way to the title, with a finished save against a new one

double StartOf(ScriptedPlayer& player, const std::string& save) {
    player.Begin({.save = save});
    double least = Work([&] { player.Restart(); });
    for (int again = 0; again < 2; ++again)
        least = std::min(least, Work([&] { player.Restart(); }));
    return least;
}

void MeasureStart(ScriptedPlayer& player, Table& table) {
    const double finished = StartOf(player, "passed up to 10-30"), anew = StartOf(player, "");
    table.Add("start", finished / anew / 1.2,
              Number(finished) + " ms with a finished save, " + Number(anew) + " ms with a new one");
}

// --- Windows: the first frames against those that follow

/// All that players meet on one side of a scene switch. Those of the menus stand on their background.
void MeasureWindows(ScriptedPlayer& player, PanelSide side, Table& table) {
    const auto measure = [&](PanelName window) {
        const std::any payload = Opening::PayloadOf(window, "");
        player.Windows().ShowPanelNew(window, payload);
        const Frames frames(15, CLOCK_THREAD_CPUTIME_ID); // without the threads that paint
        table.Add(std::string(NameOf(window)), frames.first / std::max(frames.At(0.5), Refresh) / 2,
                  Number(frames.first) + " ms to open, " + Number(frames.At(0.5)) + " ms a frame");
        if (side == PanelSide::OutGame)
            player.Windows().HideAllGameOut(CommonBgPanel, false);
        else
            player.Windows().HidePanelNew(window, {}, true);
        player.RunFrames(2);
    };
    player.GetGame().kit.atlas.WorkAhead();
    player.WhileDrawing(Screen, [&] {
        player.Run(0.5);
        if (side == PanelSide::OutGame)
            player.Show(CommonBgPanel);
        // The first model in a window costs the driver 30 ms, whichever window that is.
        ui::ModelPictures::Show("model://portrait/people/Courier", {64, 64});
        ui::ModelPictures::DrawWanted();
        for (const auto& [window, type] : WindowClasses())
            if (const auto layer = PanelTable::LayerOf(window);
                layer && PanelTable::PlaceOf(*layer).side == side)
                measure(window);
    });
}

// --- Fights: their logic, and their picture against the square of 1-1

double PictureOf(ScriptedPlayer& player) {
    double picture = 0;
    player.WhileDrawing(SmallScreen, [&] { picture = Frames(6).At(0); });
    return picture;
}

void MeasureFight(ScriptedPlayer& player, const std::string& id, double square, Table& table) {
    const double loading = Work([&] { player.StartMission(id); });
    player.Run(3);
    const Frames frames(id.starts_with("Main") ? 300 : 1200); // until somebody comes back, or a road goes on
    const double picture = PictureOf(player);
    table.Add(id, std::max({frames.At(0.5) / 2, frames.At(0.99) / 4, picture / square / 1.5}),
              Number(frames.At(0.5)) + " ms of logic, 99 of 100 below " + Number(frames.At(0.99)) +
                  "; picture " + Number(picture / square) + " x 1-1; " + Number(loading) + " ms to begin");
}

/// The next station is built while the agent walks there.
void MeasureWalk(ScriptedPlayer& player, Table& table) {
    player.StartMission("Agent_01_01");
    player.Win();
    double longest = 0;
    const Ref<AgentCtrl> last = AgentCtrl::Instance;
    for (int frames = 0; frames < 3600 && AgentCtrl::Instance == last; ++frames)
        longest = std::max(longest, Step());
    longest = std::max(longest, Step());
    table.Add("the next station", longest / 8, Number(longest) + " ms in its longest frame");
}

/// The level of each chapter that shows the most people, and one of each mode.
std::vector<std::string> Fights(const Order& order) {
    std::vector<std::string> fights{"Pvp_01_01",    "Pvp_01_04",   "Agent_01_01", "Racing_01_03",
                                    "Gamble_01_01", "Photo_01_01", "Tower_01_01"};
    const int last = order.isShort ? 1 : 10;
    for (int chapter = 1; chapter <= last; ++chapter)
        for (int level = 1; level <= 30; level += order.isShort ? 10 : 3)
            fights.push_back(ConfigManager::Instance()->GetMissionEntity(chapter, level)->id);
    return fights;
}

} // namespace

int MeasureSpeed(const Order& order) {
    Diary diary("speed");
    ScriptedPlayer player({.save = "passed up to 4-3, 5000 coins, 900 diamonds"});
    for (const char* tip : {"tip024", "tip027", "tip037", "tip038"})
        VariousTimesManager::Instance()->SetGameTipTimes(tip);
    Table table;
    const auto beginAnew = [&] {
        player.Restart();
        TestNeed::Instance()->noGuid = true;
    };
    const auto measure = [&](const std::string& what, const std::function<void()>& act) {
        try {
            act();
        } catch (const std::exception& fault) {
            diary.Fault(what + ": " + fault.what());
            beginAnew(); // or whatever is stuck would be in the way of all others
        }
    };

    beginAnew();
    player.StartMission("Main_01_01");
    player.Run(3);
    const double square = PictureOf(player);
    for (const std::string& fight : Fights(order))
        measure(fight, [&] { MeasureFight(player, fight, square, table); });
    measure("the next station", [&] { MeasureWalk(player, table); });
    beginAnew();
    measure("windows of the menus", [&] { MeasureWindows(player, PanelSide::OutGame, table); });
    measure("windows of a fight", [&] {
        player.StartMission("Main_01_02");
        MeasureWindows(player, PanelSide::InGame, table);
    });
    MeasureStart(player, table);
    diary.ReadLog();
    table.Print();
    return diary.Faults();
}
