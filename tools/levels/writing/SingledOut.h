#pragma once

#include "engine/models/text/Expression.h"
#include "levels/reading/Level.h"

#include <set>

namespace levels {

/// "a red cap", "in white", "a straw hat": what words tell somebody by.
struct Dress {
    std::string said;
    std::string part; ///< of person.model: `jacket` for its colour, and `hat` for its kind
    std::string look; ///< red; or straw
};
std::vector<Dress> DressesIn(const Level& level);

/// What the words of a level tell its people by: they read, they sit on a bench, they wear green. Whoever
/// only passes by does nothing of it, or he would be taken for one of them.
class SingledOut {
public:
    SingledOut(const Level& level, const Vocabulary& vocabulary);

    bool By(const std::string& doing) const { return doings_.contains(doing); }
    bool BySeat() const { return By("sit"); }
    bool ByDress(const models::Names& worn) const; ///< the parameters of his model
    const std::set<std::string>& Doings() const { return doings_; }
    const std::vector<Dress>& Dresses() const { return dresses_; }

private:
    std::set<std::string> doings_;
    std::vector<Dress> dresses_;
};

} // namespace levels
