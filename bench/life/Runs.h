#pragma once

#include <cstdint>
#include <functional>
#include <ranges>
#include <string>
#include <string_view>
#include <vector>

#include <sys/mman.h>

class Diary;

struct Order {
    bool isShort = false;
    std::uint64_t seed = 1;
    int chapter = 1;      ///< in which the story begins, and the films
    std::string only;     ///< a word of what the runs play that know parts, or levels; else all
    std::string pictures; ///< the folder for a picture of each deed in the story, or for sheets of films
};

/// Each in a process of its own, since there is one game to a program. `life` answers how many faults it
/// found.
int SideBySide(int lives, const std::function<int(int)>& life);

/// All that a process of its own writes into the file that `life` is given; nothing of what it does lasts.
/// One that doesn't come to its end begins once more; the second time that is thrown.
std::string Hear(const std::function<void(int file)>& life);

/// What would come of it from here: `life` tells it in a process of its own, which writes nothing and has
/// some seconds. What it logs as an error goes into the diary.
std::string Foresee(Diary& diary, const std::function<std::string()>& life);

/// Ends this process when it has worked for so long, or has lasted ten times as long: a busy machine ends
/// nothing.
void GiveUpAfter(unsigned seconds);

/// Of the story: all, one in seven, or those that `only` names: "3-5,7-17".
std::vector<std::string> LevelsOf(const Order& order);

/// Of what has a name, all that `only` names by a word.
template <class List> auto Chosen(const List& all, const Order& order) {
    std::vector<const std::ranges::range_value_t<List>*> chosen;
    for (const auto& each : all)
        if (std::string_view(each.name).find(order.only) != std::string_view::npos)
            chosen.push_back(&each);
    return chosen;
}

/// A life for each of these.
template <class T, class Life> int SideBySide(const std::vector<const T*>& all, const Life& life) {
    return SideBySide(static_cast<int>(all.size()),
                      [&](int number) { return life(*all[static_cast<std::size_t>(number)]); });
}

/// Memory that all lives write into, zero at first.
template <class T> T* Shared(std::size_t count) {
    return static_cast<T*>(
        mmap(nullptr, count * sizeof(T), PROT_READ | PROT_WRITE, MAP_SHARED | MAP_ANONYMOUS, -1, 0));
}

// Each answers 0 when nothing went wrong. What is new in the game is added where it belongs:
// - something to own, win or count for good: `Possessions.cpp`, and all runs watch over it;
// - something to buy or to be given: a line of `Deeds` in `Kills.cpp`, with what it costs and brings;
// - a window that sells: `Shops` in `Ledger.cpp`;
// - one that takes diamonds only at times: `Starts` in `Haste.cpp`, too;
// - a window that Escape cannot leave, or where Enter must not take the next step: the lists of `Keys.cpp`;
// - something to do by chance: a line of `Deeds` in `Chance.cpp`;
// - a mode: a line of `Modes` in `Campaign.cpp`, and of `Uses` in `Pay.cpp`; a habit of players that may cost
// memory: `Memory.cpp`;
// - a window that comes over a fight and asks: a line of `Interruptions` in `HasteInFights.cpp`;
// - a change of scenes, a result, or a death: a line of `Moments` in `Moments.cpp`;
// - something that ends with a day, a week or a season: what the players of `Days.cpp` earn and look for;
// - a new promise: a run that watches over it, named in `Main.cpp`, and a fault in `Plants.cpp` that breaks
// it.
int ActInTheWrongFrame(const Order& order);
int PlayAfterVictory(const Order& order);
int PlayByCalendar(const Order& order);
int PlayByChance(const Order& order);
int PlayByKeys(const Order& order);
int PlayCampaign(const Order& order);
int PlayForPay(const Order& order);
int PlayImpatiently(const Order& order);
int PlayThriftily(const Order& order);
int MeasureSpeed(const Order& order);
int HearAdvice(const Order& order);
int PlayWithBadHosts(const Order& order);
int PlayWithPlants(const Order& order);
int RepeatForLong(const Order& order);
int FellWhoComes(const Order& order);
int FellWhoSits(const Order& order);
int FireIntoWindows(const Order& order); ///< a part of haste
int KillWhileBuying(const Order& order);
int StartAfterDamage(const Order& order);
int StartWithSpoiltContent(const Order& order);
int StartWithWrongClocks(const Order& order);
int WatchLastPictures(const Order& order);
