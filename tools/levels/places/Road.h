#pragma once

#include "levels/places/Ground.h"
#include "levels/text/Entry.h"

namespace levels {

/// A way for vehicles. Places on it are metres from its beginning.
struct Road {
    Line line;
    std::string name;
    bool isRound = false; ///< else it begins anew where nobody sees it
    Way way;
    std::vector<float> metres; ///< of each corner
    std::map<std::string, float> marks;

    /// road quay road: west end -60 12, customs -10 12, 20 4, east end 60 12
    static Road Read(const Line& line, float height);

    float Length() const { return metres.back(); }
    /// Also before its beginning and behind its end.
    glm::vec3 At(float place) const;
    glm::vec3 Along(float place) const; ///< where it leads there, a metre long
    /// The corners between two places, with both. The second lies ahead, perhaps in the next round.
    Way Between(float from, float to) const;

private:
    void Measure();
    void Smooth();
};

} // namespace levels
