/*
 * Prints each distinct fault once, when it first occurs, with up to twelve of the latest deeds
 * before it.
 */
#include "life/Diary.h"

#include <cstdio>

namespace {
constexpr std::size_t Remembered = 12;
}

void Diary::Did(std::string what) {
    deeds_.push_back(std::move(what));
    if (deeds_.size() > Remembered)
        deeds_.pop_front();
}

void Diary::Fault(const std::string& what) {
    // Keyed by the whole text: a repeat only raises its count, but another number in it makes a
    // new fault.
    if (faults_[what]++ > 0)
        return;
    std::string last;
    for (const std::string& deed : deeds_)
        last += (last.empty() ? "" : ", ") + deed;
    std::printf("%s: %s\n    after %s\n", whose_.c_str(), what.c_str(), last.c_str());
    std::fflush(stdout);
}

void Diary::ReadLog() {
    const std::vector<std::string> texts = log_.Texts();
    for (; read_ < texts.size(); ++read_)
        FaultInLog(texts[read_]);
}
