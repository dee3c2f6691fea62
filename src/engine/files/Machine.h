#pragma once

#include "engine/base/Date.h"

#include <functional>
#include <string>

/// What its clock shows.
struct MachineTime {
    Date date;                   ///< local
    bool isSynchronised = false; ///< the network keeps it right

    static MachineTime Read();
};

/// The computer that the game runs on. Asked once, but for its clock; a test sets what it likes:
///     Machine::This().language = "tr";
struct Machine {
    static Machine& This();

    std::string language;   ///< of the system: "en", "de", "pt", for Chinese "zh-Hans" or "zh-Hant"
    int memory = 0;         ///< megabytes
    int graphicsMemory = 0; ///< megabytes; an estimate: a quarter of `memory`
    std::function<MachineTime()> time = &MachineTime::Read;
};
