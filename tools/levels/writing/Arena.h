#pragma once

#include "levels/reading/Stock.h"
#include "levels/writing/Route.h"

namespace levels {

/// Where a match is fought, as a file of `content/arenas` says it.
struct Arena {
    /// Where somebody can begin. Its eyes are 1.5 m above it.
    struct Point {
        Entry entry;
        glm::vec3 at{0};
        float facing = 0;                ///< degrees
        std::vector<std::size_t> sees{}; ///< points of the other side, all in his first picture
    };
    struct Cover {
        std::string model;
        models::Placement where;
    };

    std::string id;
    Line head;
    bool isDuel = true;
    const Place* place = nullptr;
    std::string hour;
    std::vector<Point> self, other; ///< of a team match: the two sides
    std::vector<Cover> covers;

    /// Throws std::runtime_error with all faults, one a line.
    static Arena Read(const std::string& file, const std::vector<Line>& lines, const Stock& stock);
    /// Who sees whom. Takes a moment, and refuses a point that sees too few.
    void FindViews(Stock& stock);
    Json Template() const;
};

} // namespace levels
