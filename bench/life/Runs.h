#pragma once

#include <cstdint>
#include <functional>
#include <string>

#include <sys/mman.h>

struct Order {
    bool isShort = false;
    std::uint64_t seed = 1;
    int chapter = 1;      ///< in which the story begins
    std::string pictures; ///< the folder for a picture of each deed in the story, if there is one
};

/// Each in a process of its own, since there is one game to a program. `life` answers how many faults it
/// found.
int SideBySide(int lives, const std::function<int(int)>& life);

/// Memory that all lives write into, zero at first.
template <class T> T* Shared(std::size_t count) {
    return static_cast<T*>(
        mmap(nullptr, count * sizeof(T), PROT_READ | PROT_WRITE, MAP_SHARED | MAP_ANONYMOUS, -1, 0));
}

int PlayByChance(const Order& order);
int PlayCampaign(const Order& order);
int MeasureSpeed(const Order& order);
int PlayWithBadHosts(const Order& order);
int RepeatForLong(const Order& order);
int KillWhileBuying(const Order& order);
