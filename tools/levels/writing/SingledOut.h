#pragma once

#include "levels/reading/Level.h"

#include <set>

namespace levels {

/// What the words of a level tell its people by: they read, they sit on a bench. Whoever only passes by does
/// nothing of it, or he would be taken for one of them.
class SingledOut {
public:
    SingledOut(const Level& level, const Vocabulary& vocabulary);

    bool By(const std::string& doing) const { return doings_.contains(doing); }
    bool BySeat() const { return By("sit"); }
    const std::set<std::string>& All() const { return doings_; }

private:
    std::set<std::string> doings_;
};

} // namespace levels
