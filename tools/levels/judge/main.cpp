// Plays levels and says whether they are fair. Each has a process of its own, since there is one game to a
// program.

#include "data/rows/Missions.h"
#include "data/tables/ConfigManager.h"
#include "engine/files/Files.h"
#include "levels/judge/Verdict.h"
#include "levels/writing/Crowd.h"

#include <cerrno>
#include <cstdio>
#include <map>
#include <system_error>
#include <thread>

#include <sys/wait.h>
#include <unistd.h>

namespace levels {
namespace {

constexpr const char* Usage = R"(judge [options] [level ..]      1-7 or Special_01_01; without one, all
    --draw            draws the crowd anew, also where it is fair
    --keep            never draws a crowd, and changes no file
    --pictures DIR    saves the first view, the best moment and the look back
    --jobs N          levels at a time; else one for each core
In a line of time a sign is a second: # a clean shot, + somebody in the line, o too far to tell,
? looks like everybody else, . hidden
)";

// When both draws and keeps are set, keeps wins, because Judge then never draws.
struct Order {
    std::vector<std::string> ids;
    bool draws = false, keeps = false;
    std::string pictures;
    // The library may answer 0 where it cannot tell the number of cores. SideBySide raises that to
    // one.
    int jobs = static_cast<int>(std::thread::hardware_concurrency());
};

// Turns 1-7 into Main_01_07 and 12-3 into Main_12_03. A name that does not split into exactly two
// parts, like Special_01_01, stays as it is.
std::string IdOf(const std::string& name) {
    const std::vector<std::string> parts = Split(name, '-');
    const auto padded = [](const std::string& number) { return number.size() < 2 ? "0" + number : number; };
    return parts.size() == 2 ? "Main_" + padded(parts[0]) + "_" + padded(parts[1]) : name;
}

// An option that lacks its value, like --jobs as the last word, fails the test for a following
// word and falls through to the dash, which throws the usage. A number that cannot be read becomes
// 0, and so one level at a time.
Order OrderOf(std::span<char*> words) {
    Order order;
    for (std::size_t i = 0; i < words.size(); ++i) {
        const std::string word = words[i];
        if (word == "--draw")
            order.draws = true;
        else if (word == "--keep")
            order.keeps = true;
        else if (word == "--pictures" && i + 1 < words.size())
            order.pictures = words[++i];
        else if (word == "--jobs" && i + 1 < words.size())
            order.jobs = std::atoi(words[++i]);
        else if (word.starts_with('-'))
            throw std::invalid_argument(Usage);
        else
            order.ids.push_back(IdOf(word));
    }
    return order;
}

/// The one of its own name comes first.
std::vector<std::string> MissionsOf(const Level& level) {
    const ScriptedPlayer game;
    std::vector<std::string> missions;
    // The others follow in the order of the table. Judge takes the first as the main one, without
    // asking whether there is any.
    for (const MissionEntity& row : ConfigManager::Instance()->lstMissionEntity)
        if (row.level == level.id)
            missions.insert(row.id == level.id ? missions.begin() : missions.end(), row.id);
    if (missions.empty())
        level.title.Refuse("no mission plays this level");
    return missions;
}

/// Prints what there is to say, and answers whether it is fair.
bool Judge(const std::string& file, const std::vector<Level>& all, Stock& stock, const Order& order) {
    // The text is kept beside the level read from it, because a new draw is written into this text
    // and not made from the level.
    const std::string text = stock.content.Read(file);
    Level level = stock.Read(file, text);
    const std::vector<std::string> missions = MissionsOf(level);
    const bool mayDraw = !order.keeps && CrowdOrder::Of(level).count > 0;
    std::optional<Verdict> verdict;
    // A level that already has a draw is judged with it first, unless a new one is demanded. So a
    // fair crowd stays, and its file is not touched.
    if (!mayDraw || (!order.draws && level.Setting("crowd # draw #")))
        verdict.emplace(level, stock, missions.front());
    // Comes here without a verdict, when a draw is missing or demanded, or with an unfair one. The
    // level is read again from the very text that was written, so the second verdict is about what
    // the file now holds.
    if (mayDraw && (!verdict || !verdict->unfair.empty())) {
        const std::string drawn = WithDraw(text, level, BestDraw(level, stock, missions.front()));
        WriteFile(stock.content.folder / file, drawn);
        level = stock.Read(file, drawn);
        verdict.emplace(level, stock, missions.front());
    }
    Complaints unfair = verdict->unfair;
    // Other missions on the same level add just what the first did not complain of, marked with
    // their name.
    for (const std::string& mission : std::span(missions).subspan(1))
        for (const std::string& complaint : Verdict(level, stock, mission).unfair)
            if (std::ranges::count(verdict->unfair, complaint) == 0)
                unfair.push_back("as " + mission + ": " + complaint);
    // The other levels are as they were read before the processes started. A crowd that another
    // process has drawn since is not among them.
    std::ranges::copy(ComplaintsOf(level, all), std::back_inserter(unfair));
    std::string said = level.id + "  " + level.title.text + "\n" + verdict->account;
    for (const std::string& complaint : unfair)
        said += "  UNFAIR: " + complaint + "\n";
    std::puts(said.c_str());
    if (!order.pictures.empty())
        SavePictures(level, stock, missions.front(), order.pictures);
    return unfair.empty();
}

/// Answers for which the work failed.
std::vector<std::string> SideBySide(const std::vector<std::string>& files, int jobs,
                                    const std::function<bool(const std::string&)>& work) {
    // The file that each living child works on, by the child's process id.
    std::map<pid_t, std::string> running;
    std::vector<std::string> failed;
    const auto awaitOne = [&] {
        int status = 0;
        const pid_t child = wait(&status);
        if (child < 0)
            throw std::system_error(errno, std::generic_category(), "the games are gone");
        const auto ended = running.extract(child);
        if (!ended) // this program has taken the place of one that had a child
            return;
        if (WIFSIGNALED(status))
            std::printf("%s: its game was ended by signal %d\n\n", ended.mapped().c_str(), WTERMSIG(status));
        // The status is not 0 after a signal either, so a game that crashed counts as failed, like
        // one that was judged unfair.
        if (status != 0)
            failed.push_back(ended.mapped());
    };
    for (const std::string& file : files) {
        // With two jobs the third file waits here until one of the first two children has ended.
        while (std::ssize(running) >= std::max(jobs, 1))
            awaitOne();
        const pid_t child = fork();
        if (child < 0)
            throw std::runtime_error("there is no room for another process");
        if (child == 0) {
            // The child works on its own copy of memory, so the exit status is the one answer that
            // comes back to the parent. When the work throws, isGood stays false and the child
            // ends with 1.
            Faults faults;
            bool isGood = false;
            if (!faults.Attempt([&] { isGood = work(file); }))
                std::printf("%s: %s\n\n", file.c_str(), Join(faults.all, "\n").c_str());
            // _exit leaves buffered output unwritten, so it has to be flushed before. It also
            // skips the destructors and exit handlers that the child took over from its parent.
            std::fflush(nullptr);
            _exit(!isGood);
        }
        running[child] = file;
    }
    while (!running.empty())
        awaitOne();
    return failed;
}

int JudgeAll(const Order& order) {
    Faults faults;
    Stock stock(CONTENT, faults);
    std::vector<Level> all;
    std::vector<std::string> files;
    // Reads every level, even when few are asked for, since each one is compared with all the
    // others.
    for (const std::string& file : stock.content.Below("levels", ".level"))
        faults.Attempt([&] {
            all.push_back(stock.Read(file, stock.content.Read(file)));
            if (order.ids.empty() || std::ranges::count(order.ids, all.back().id) > 0)
                files.push_back(file);
        });
    // Looked into only while nothing has failed: a level that could not be read is absent from the
    // list and would wrongly be called unknown.
    for (const std::string& id : order.ids)
        if (faults.all.empty() && std::ranges::count(all, id, &Level::id) == 0)
            faults.Add("there is no level " + id + " in words");
    if (!faults.all.empty())
        throw std::runtime_error(Join(faults.all, "\n"));
    if (!order.pictures.empty())
        std::filesystem::create_directories(order.pictures);
    const auto unfair = SideBySide(files, order.jobs,
                                   [&](const std::string& file) { return Judge(file, all, stock, order); });
    for (const std::string& file : unfair)
        std::puts(file.c_str());
    std::printf("%zu of %zu levels are unfair\n", unfair.size(), files.size());
    // Ends with 1 when a level is unfair and 0 when none is. Main answers 2 for what kept the
    // judging from being done.
    return !unfair.empty();
}

} // namespace
} // namespace levels

int main(int count, char** words) try {
    return levels::JudgeAll(levels::OrderOf({words + 1, words + count}));
} catch (const std::exception& fault) {
    std::fprintf(stderr, "%s\n", fault.what());
    return 2;
}
