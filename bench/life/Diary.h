#pragma once

#include "engine/base/OverlookedErrors.h"

#include <deque>
#include <map>
#include <string>

/// What a player did last, and what went wrong by it. An error in the log is a fault; the same one counts
/// once.
class Diary {
public:
    explicit Diary(std::string whose) : whose_(std::move(whose)) {}

    void Did(std::string what);
    void Fault(const std::string& what);
    void ReadLog(); ///< since the last time
    void FaultInLog(const std::string& error) { Fault("an error in the log: " + error); }
    int Faults() const { return static_cast<int>(faults_.size()); }

private:
    std::string whose_;
    std::deque<std::string> deeds_;
    std::map<std::string, int> faults_;
    OverlookedErrors log_;
    std::size_t read_ = 0;
};
