#pragma once

#include <string>

/// The computer that the game runs on. Asked once; a test sets what it likes:
///     Machine::This().language = "tr";
struct Machine {
    static Machine& This();

    std::string language;   ///< of the system: "en", "de", "pt", for Chinese "zh-Hans" or "zh-Hant"
    int memory = 0;         ///< megabytes
    int graphicsMemory = 0; ///< megabytes; an estimate: a quarter of `memory`
};
