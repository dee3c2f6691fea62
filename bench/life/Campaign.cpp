/*
 * Plays whole lives of a simulated player through the campaign by pressing named controls on named
 * panels. A table pairs each mode with a test for being open and the presses that lead into it. A
 * Reader starts from a save described in words, wins story levels and modes in turn, and its last
 * Report is the result of the life. PlayCampaign gathers the lives whose names match the order and
 * hands them to SideBySide, while PlayAfterVictory plays a single long one.
 */
#include "rules/progress/Campaign.h"
#include "core/MissionId.h"
#include "core/PanelName.h"
#include "life/Reader.h"
#include "life/Runs.h"
#include "main/RunsFromBundles.h"
#include "rules/agent/AgentMgr.h"
#include "rules/progress/MissionsManager.h"
#include "screens/liveops/hub/EventMode.h"

namespace {

using enum PanelName;
using Campaign::Door;

constexpr int Chapters = MissionsManager::Chapters, Levels = MissionsManager::LevelsOfChapter;
constexpr int LevelForModes = 15; ///< of a chapter; all that it brings is open then

// --- The modes

bool IsEventOpen(ActivityType event) { return EventMode::Of(event).isOpen(); }

/// On the wall of events those stand first that are open.
std::vector<Mode::Step> DoorTo(ActivityType event) {
    // Counts the open events with a smaller enum value, so the numbering has to follow the order
    // on the wall. If two of the events before this one are open, the press goes to list_mode[2].
    // The event itself must be open too, or the index points at something else.
    int place = 0;
    for (int before = 0; before < static_cast<int>(event); ++before)
        place += IsEventOpen(static_cast<ActivityType>(before));
    return {{NewChoosePanel, "btn_activity"},
            {ActivityPanel, "list_mode[" + std::to_string(place) + "]"},
            {ActivityPanel, "btn_play"}};
}

using Steps = std::vector<Mode::Step>;

// Stands before Modes because the table copies it while it is being initialised, and has a name of
// its own because PlayMode also needs it as a key to other modes.
const Mode ExtraMission{"extra missions", [] { return IsOpen(Door::ExtraMissions); },
                        [] {
                            return Steps{{NewChoosePanel, "btn_extra"}, {NewChoosePanel, "card.btn_start"}};
                        }};

// The steps are functions, so DoorTo counts the open events when the steps are asked for and not
// when the table is built. The names must stay distinct: PlayStory counts wins by them, and
// PlayCampaign filters by them.
const std::vector<Mode> Modes{
    {"side tasks", [] { return true; },
     [] {
         return Steps{{NewChoosePanel, "ground.level9.side1"}, {NewChoosePanel, "card.btn_start"}};
     }},
    {"odd jobs", [] { return IsOpen(Door::OddJobs); },
     [] {
         return Steps{{NewChoosePanel, "btn_odd"}, {NewChoosePanel, "card.btn_start"}};
     }},
    ExtraMission,
    {"gambles", [] { return IsOpen(Door::Gamble); },
     [] {
         return Steps{{NewChoosePanel, "btn_gamble"}};
     }},
    {"photo jobs", [] { return IsOpen(Door::PhotoJobs); },
     [] {
         // Each path in this table starts on NewChoosePanel, so this one has to go back to
         // HomePanel first.
         return Steps{{NewChoosePanel, "btn_back"},
                      {HomePanel, "btn_masks"},
                      {HalloweenSignWindow, "btn_play"},
                      {ChoosePanel, "list_jobs[0]"}};
     }},
    {"rounds in the yard", [] { return IsOpen(Door::PhotoJobs); },
     [] {
         return Steps{{NewChoosePanel, "btn_back"},
                      {HomePanel, "btn_masks"},
                      {HalloweenSignWindow, "btn_play"},
                      {ChoosePanel, "btn_candy"},
                      {ChoosePanel, "list_jobs[0]"}};
     }},
    {"duels", [] { return IsOpen(Door::Duels); },
     [] {
         return Steps{{NewChoosePanel, "btn_pvp"}, {PVPPanel, "btn_danren"}, {PVPPanel, "btn_start"}};
     }},
    {"team matches", [] { return IsOpen(Door::Duels); },
     [] {
         return Steps{{NewChoosePanel, "btn_pvp"}, {PVPPanel, "btn_duoren"}, {PVPPanel, "btn_start"}};
     }},
    {"rounds at the range", [] { return IsEventOpen(ActivityType::ShootRange); },
     [] { return DoorTo(ActivityType::ShootRange); }},
    {"agent runs", [] { return IsEventOpen(ActivityType::Agent); },
     [] { return DoorTo(ActivityType::Agent); }},
    {"endless runs", [] { return IsEventOpen(ActivityType::AgentLoop); },
     [] { return DoorTo(ActivityType::AgentLoop); }},
    {"endless races", [] { return IsEventOpen(ActivityType::Racing); },
     [] {
         // The common way ends with btn_play, but a race has the garage still in between.
         Steps door = DoorTo(ActivityType::Racing);
         door.push_back({RacingGaragePanel, "btn_drive"});
         return door;
     }},
};

// --- Lives

Beginning From(const std::string& save, const Order& order) {
    return {.save = save, .seed = order.seed, .framesPerSecond = 30};
}

/// The whole story, and in each chapter every mode that is open.
int PlayStory(const Order& order) {
    // Chapter 3 starts from "2-30". For chapter 1 this text would be "0-30", which is no level,
    // and the choice below leaves it unused.
    const std::string before = std::to_string(order.chapter - 1) + "-30";
    Reader reader("the story", From(order.chapter > 1 ? "passed up to " + before : "", order),
                  order.pictures);
    reader.isCurious = true;
    for (int chapter = order.chapter; chapter <= Chapters && !reader.IsStuck(); ++chapter) {
        // Stops halfway, so the modes are played with half of the chapter's story still ahead, and
        // the rest follows after them.
        reader.WinStory(chapter, LevelForModes);
        for (const Mode& mode : Modes)
            if (mode.isOpen())
                reader.Win(mode);
        reader.WinStory(chapter, Levels);
        reader.Report();
    }
    // Comes before the last Report, so these faults are part of it. A life that got stuck early is
    // also blamed here for each mode it never reached.
    for (const Mode& mode : Modes)
        if (reader.Won(mode.name) == 0)
            reader.Fault(std::string("never won: ") + mode.name);
    return reader.Report();
}

int PlayFirstChapterFromBundles(const Order& order) {
    // Declared before the reader, so it exists for the reader's whole life and is destroyed after
    // it.
    const RunsFromBundles package;
    Reader reader("chapter 1 from bundles", From("", order));
    reader.WinStory(1, Levels);
    return reader.Report();
}

// The number has to match exactly: one win too many is a fault just like one too few.
void ExpectShots(Reader& reader, int count) {
    if (reader.Won(WithRifle) != count)
        reader.Fault("a shot that should win has not");
}

int PlayFirstLevels(const Order& order) {
    Reader reader("the first levels", From("", order));
    reader.isCurious = true;
    reader.WinStory(1, LevelForModes);
    ExpectShots(reader, 3);
    return reader.Report();
}

/// With a rifle that he buys for it.
int PlayLevel(const std::string& name, const Order& order) {
    const auto [type, chapter, level] = MissionId(name);
    // "4-7" starts from "4-6", and "4-1" from "3-30". The first level of chapter 1 has nothing
    // before it and must not be passed; PlayCampaign only passes levels of later chapters.
    const std::string before = level > 1 ? std::to_string(chapter) + "-" + std::to_string(level - 1)
                                         : std::to_string(chapter - 1) + "-30";
    Reader reader(name, From("passed up to " + before + ", 900000 coins, 30 energy", order));
    reader.WinStory(chapter, level);
    ExpectShots(reader, 1);
    return reader.Report();
}

int PlayMode(const Mode& mode, const Order& order) {
    Reader reader(mode.name, From("passed up to 4-15, 90000 coins, 30 energy, 5 of Ticket", order));
    for (const int region : {1, 2})
        AgentMgr::RegisterRegionPass(region);
    // The test is made once. After the extra mission the mode is played without asking again, so
    // one that stayed closed is tried all the same.
    if (!mode.isOpen())
        reader.Win(ExtraMission); // the first is a race, and opens the garage
    reader.Win(mode);
    return reader.Report();
}

} // namespace

int PlayCampaign(const Order& order) {
    std::vector<std::function<int()>> lives;
    // An empty `only` is found in every name and so keeps all the lives.
    const auto add = [&](std::string_view name, std::function<int()> life) {
        if (name.find(order.only) != name.npos)
            lives.push_back(std::move(life));
    };
    add("bundles", [&] { return PlayFirstChapterFromBundles(order); });
    // The short order trades the one long story for many small lives that start close to what they
    // test. Rifle levels of chapter 1 get none of their own, since that chapter is begun in
    // PlayFirstLevels.
    if (order.isShort) {
        add("first levels", [&] { return PlayFirstLevels(order); });
        for (const char* level : RifleLevels)
            if (MissionId(level).chapter > 1)
                add(level, [&, level] { return PlayLevel(level, order); });
        // The lives run only after these loops have ended. A level is therefore captured by value,
        // while a mode may stay a reference, because it is an element of Modes and outlives them.
        for (const Mode& mode : Modes)
            add(mode.name, [&] { return PlayMode(mode, order); });
    } else {
        add("story", [&] { return PlayStory(order); });
    }
    return SideBySide(static_cast<int>(lives.size()),
                      [&](int life) { return lives[static_cast<std::size_t>(life)](); });
}

/// Ten days of one who has won the story: old levels, and every mode.
int PlayAfterVictory(const Order& order) {
    // Kept out of Modes, so PlayStory neither plays it nor demands a win in it.
    const Mode again{"old levels", [] { return true; },
                     [] {
                         return Steps{{NewChoosePanel, "ground.level5"}, {NewChoosePanel, "card.btn_start"}};
                     }};
    // The save stops at 10-29, so the last victory is won by WinStory below and the days after it
    // follow from real play.
    Reader reader(
        "after the last victory",
        From("passed up to 10-29, perfected weapon 117, holds weapon 117, 90000 coins, 900 diamonds", order),
        order.pictures);
    reader.isCurious = true;
    reader.WinStory(Chapters, Levels);
    // A short order has two days. Which modes are open is asked anew on each of them.
    for (int day = 0; day < (order.isShort ? 2 : 10) && !reader.IsStuck(); ++day) {
        reader.Win(again);
        for (const Mode& mode : Modes)
            if (mode.isOpen())
                reader.Win(mode);
        reader.Sleep();
    }
    return reader.Report();
}
