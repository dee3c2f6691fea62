#pragma once

#include "engine/picture/solid/Lens.h"

#include <vector>

namespace picture {

/// Where still things came or went: light and shadow are worked out anew there, and only there.
class Changes {
public:
    static Changes Everywhere();

    void Add(Box box); ///< boxes that touch become one
    void Add(const Changes& others);

    bool IsEmpty() const { return !isEverywhere_ && boxes_.empty(); }
    bool IsEverywhere() const { return isEverywhere_; }      ///< too much to be worth telling apart
    const std::vector<Box>& Boxes() const { return boxes_; } ///< none when it is everywhere

private:
    std::vector<Box> boxes_;
    bool isEverywhere_ = false;
};

} // namespace picture
