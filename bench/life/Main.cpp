// Plays the whole game for long, and names what goes wrong.
#include "core/GameUtil.h"
#include "core/MissionId.h"
#include "engine/base/OverlookedErrors.h"
#include "life/Diary.h"
#include "life/Runs.h"
#include "life/Writes.h"

#include <algorithm>
#include <cerrno>
#include <cstdio>
#include <cstring>
#include <map>
#include <set>
#include <stdexcept>
#include <string>
#include <string_view>
#include <system_error>
#include <thread>
#include <vector>

#include <sys/resource.h>
#include <sys/wait.h>
#include <unistd.h>

namespace {

/// So many games may play at once; those that start others share their part with them.
int room = static_cast<int>(std::max(1u, std::thread::hardware_concurrency()));

pid_t Fork() {
    // All streams are flushed, not just stdout, since the child inherits a copy of every unwritten
    // buffer.
    std::fflush(nullptr); // or each child would say it again
    const pid_t child = fork();
    if (child < 0)
        throw std::system_error(errno, std::generic_category(), "there is no room for another game");
    return child;
}

/// Nothing when it came to its end.
std::string Misfortune(int status) {
    // A process that a signal has killed has no exit code, so the signal is asked for first;
    // WEXITSTATUS means something only after a normal exit.
    if (WIFSIGNALED(status))
        return "ended by signal " + std::to_string(WTERMSIG(status)) + " (" + strsignal(WTERMSIG(status)) +
               ")";
    return WEXITSTATUS(status) == 0 ? "" : "ended with " + std::to_string(WEXITSTATUS(status));
}

/// Answers how it ended.
int HearOnce(const std::function<void(int)>& life, std::string& said) {
    int ends[2];
    if (pipe(ends) != 0)
        throw std::system_error(errno, std::generic_category(), "there is no pipe");
    const pid_t child = Fork();
    if (child == 0) {
        close(ends[0]);
        life(ends[1]);
        // _exit writes out no stdio buffers and runs no destructors of what was copied from the
        // parent, so whatever the life has printed must be flushed by hand.
        std::fflush(nullptr);
        _exit(0);
    }
    // The parent has to give up its own writing end: read answers 0 only once nobody holds one
    // open, and the loop below would wait forever.
    close(ends[1]);
    char part[4096];
    // Reads to the end before waitpid: a child that says more than the pipe holds blocks until
    // somebody reads, and would never end.
    for (ssize_t got = 0; (got = read(ends[0], part, sizeof part)) > 0;)
        said.append(part, static_cast<std::size_t>(got));
    close(ends[0]);
    int status = 0;
    waitpid(child, &status, 0);
    return status;
}

} // namespace

// Plays life(0) to life(lives - 1), each in a process of its own, and answers how many of them
// failed, not how many faults they had. Whatever a life changes in memory is lost with its
// process, unless that memory is shared.
int SideBySide(int lives, const std::function<int(int)>& life) {
    // At least 1, as the children divide by it, and never more than room, so that their share
    // stays at least 1. With room for 8, three lives run together and each may start 8 / 3 = 2 of
    // its own.
    const int together = std::clamp(lives, 1, room);
    int running = 0, failed = 0;
    const auto awaitOne = [&] {
        int status = 0;
        // Takes whichever child ends first, so no other child may be left running when this is
        // called; HearOnce awaits its own before it returns.
        wait(&status);
        if (WIFSIGNALED(status))
            std::printf("a game was %s\n", Misfortune(status).c_str());
        failed += status != 0;
        --running;
    };
    for (int i = 0; i < lives; ++i) {
        if (running >= together)
            awaitOne();
        if (Fork() == 0) {
            room /= together;
            const int faults = life(i);
            std::fflush(nullptr);
            // Only 8 bits of an exit code arrive, and 256 faults would look like none.
            _exit(faults > 0);
        }
        ++running;
    }
    while (running > 0)
        awaitOne();
    return failed;
}

std::string Hear(const std::function<void(int)>& life) {
    std::string said;
    std::string misfortune = Misfortune(HearOnce(life, said));
    if (misfortune.empty())
        return said;
    std::printf("once more, because the first try was %s\n", misfortune.c_str());
    // HearOnce appends, so what the broken try had said before it ended must go.
    said.clear();
    misfortune = Misfortune(HearOnce(life, said));
    if (misfortune.empty())
        return said;
    throw std::runtime_error("twice " + misfortune);
}

// Plays a life ahead in a process of its own and brings back its text, while the game of the
// caller stays as it was. Errors travel behind the text, each after a separator, and are entered
// here, because a diary written in the child would vanish with it.
std::string Foresee(Diary& diary, const std::function<std::string()>& life) {
    constexpr unsigned longest = 20;     // seconds of work
    constexpr char beforeError = '\x1e'; // no text holds it
    const std::string said = Hear([&](int file) {
        // Set within the child, as the limits hold for the whole process and a lowered hard limit
        // cannot simply be raised again.
        GiveUpAfter(longest);
        Writes::Forget();
        const OverlookedErrors errors;
        std::string all = life();
        for (const std::string& error : errors.Texts())
            all += beforeError + error;
        dprintf(file, "%s", all.c_str());
    });
    const std::vector<std::string> parts = GameUtil::ToListString(said, beforeError);
    for (std::size_t error = 1; error < parts.size(); ++error)
        diary.FaultInLog(parts[error]);
    return parts.empty() ? "" : parts.front();
}

// The first limit counts processor time, the alarm counts time on the clock, for a game that hangs
// without working. With 20, that is 20 seconds of work or 200 seconds in all. Either ends the
// process by a signal, which Misfortune then names.
void GiveUpAfter(unsigned seconds) {
    const rlimit work{seconds, seconds};
    setrlimit(RLIMIT_CPU, &work);
    alarm(10 * seconds);
}

// The number runs on across chapters, so the short form takes different levels in each: from
// chapter 1 these are 1-1, 1-8, 1-15, 1-22, 1-29, then 2-6. Commas around both sides keep "1-1"
// from matching "1-10". A list in only overrules the short form, but not the first chapter.
std::vector<std::string> LevelsOf(const Order& order) {
    std::vector<std::string> levels;
    int number = 0;
    for (int chapter = order.chapter; chapter <= 10; ++chapter)
        for (int level = 1; level <= 30; ++level, ++number)
            if (order.only.empty() ? !order.isShort || number % 7 == 0
                                   : ("," + order.only + ",")
                                             .find("," + std::to_string(chapter) + "-" +
                                                   std::to_string(level) + ",") != std::string::npos)
                levels.push_back(MissionId::OfStory(chapter, level));
    return levels;
}

namespace {

const std::map<std::string_view, int (*)(const Order&)> runs{
    {"advice", &HearAdvice},
    {"after", &PlayAfterVictory},
    {"campaign", &PlayCampaign},
    {"chance", &PlayByChance},
    {"clocks", &StartWithWrongClocks},
    {"comers", &FellWhoComes},
    {"content", &StartWithSpoiltContent},
    {"damage", &StartAfterDamage},
    {"days", &PlayByCalendar},
    {"films", &WatchLastPictures},
    {"haste", &PlayImpatiently},
    {"hosts", &PlayWithBadHosts},
    {"keys", &PlayByKeys},
    {"kills", &KillWhileBuying},
    {"memory", &RepeatForLong},
    {"moments", &ActInTheWrongFrame},
    {"pay", &PlayForPay},
    {"plants", &PlayWithPlants},
    {"seats", &FellWhoSits},
    {"speed", &MeasureSpeed},
    {"thrift", &PlayThriftily},
};

/// They measure, or name what somebody has to look at. Each change has to pass the short form of all others.
const std::set<std::string_view> WithoutVerdict{"films", "pay", "seats", "speed"};

} // namespace

// An option that lacks its value falls through to the last branch, like an unknown word, and ends
// with 2; faults end with 1.
int main(int count, char** words) {
    Order order;
    std::vector<std::string_view> chosen;
    for (int i = 1; i < count; ++i) {
        const std::string_view word = words[i];
        if (word == "--short")
            order.isShort = true;
        else if (word == "--seed" && i + 1 < count)
            order.seed = std::strtoull(words[++i], nullptr, 10);
        else if (word == "--chapter" && i + 1 < count)
            order.chapter = std::atoi(words[++i]);
        else if (word == "--only" && i + 1 < count)
            order.only = words[++i];
        else if (word == "--pictures" && i + 1 < count)
            order.pictures = words[++i];
        else if (runs.contains(word))
            chosen.push_back(word);
        else {
            std::printf("life [--short] [--seed N] [--chapter N] [--only WORD] [--pictures DIR] [run ..]\n"
                        "Without a run it plays all, and in short those that have a verdict:");
            for (const auto& [name, run] : runs)
                std::printf(" %s", std::string(name).c_str());
            return std::puts(""), 2;
        }
    }
    int failed = 0;
    // Runs go in the order of the table, once each, even if named twice. Each has its own process,
    // so a crash in one does not keep the others from playing; as it runs alone, it hands on the
    // whole room.
    for (const auto& [name, run] : runs)
        if (chosen.empty() ? !order.isShort || !WithoutVerdict.contains(name)
                           : std::ranges::count(chosen, name) > 0)
            failed += SideBySide(1, [&](int) { return run(order); });
    return failed > 0;
}
