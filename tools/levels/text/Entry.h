#pragma once

#include "levels/text/Line.h"

#include <glm/vec3.hpp>

#include <map>

namespace levels {

/// A line that puts something somewhere: its kind, a name, numbers, and options with numbers of their own.
///     roof bank attic 41 8 21 looks -8 4 14 people 35
struct Entry {
    Line line;
    std::string kind, name;
    std::vector<float> numbers;
    std::map<std::string, std::vector<float>> options;
    float height = 0; ///< of points that are written without one

    Entry(const Line& said, float groundHeight);

    bool Has(const std::string& option) const { return options.contains(option); }
    /// Refuses all other options.
    void Allow(std::initializer_list<std::string_view> known) const;
    /// Of an option; without a name those behind the entry's name.
    const std::vector<float>& Numbers(const std::string& option, std::size_t least) const;
    float Number(const std::string& option, float otherwise) const;
    /// Each "x z" or "x y z", all alike.
    std::vector<glm::vec3> Points(std::size_t count, const std::string& option = "") const;
    glm::vec3 Point(const std::string& option = "") const { return Points(1, option).front(); }
};

} // namespace levels
