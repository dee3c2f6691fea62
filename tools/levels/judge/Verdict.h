#pragma once

#include "levels/judge/Play.h"

namespace levels {

/// What is unfair.
using Complaints = std::vector<std::string>;

/// Of one level among all.
Complaints ComplaintsOf(const Level& level, const std::vector<Level>& all);

/// All that the judge says of a level as one mission plays it.
struct Verdict {
    /// With the crowd of that draw, or else of the one that the level names.
    Verdict(const Level& level, Stock& stock, const std::string& mission, std::optional<int> draw = {});

    Complaints unfair;
    std::vector<Shot> order; ///< that wins with a muffler
    std::string account;     ///< a few lines for people
};

/// Of the first few crowds, the fairest in which fewest people walk through each other.
int BestDraw(const Level& level, Stock& stock, const std::string& mission);
/// The text of a level with that draw in its line `crowd`.
std::string WithDraw(const std::string& text, const Level& level, int draw);

/// The first view, the best moment through the scope, and the look back from the target.
void SavePictures(const Level& level, Stock& stock, const std::string& mission,
                  const std::filesystem::path& folder);

} // namespace levels
