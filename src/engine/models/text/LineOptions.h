#pragma once

#include "engine/models/text/Expression.h"
#include "engine/models/text/TextFile.h"

#include <glm/glm.hpp>

#include <map>
#include <string>
#include <string_view>
#include <vector>

namespace models {

/// The values of a line in a model file: those before the first option, and those of each option.
/// Throws ExpressionError for what cannot be understood.
class LineOptions {
public:
    LineOptions(const TextLine& line, std::size_t first, const Names& names);

    static bool IsOption(std::string_view word);

    std::size_t Count() const { return values_.size(); } ///< Before the first option.
    const std::string& Word(std::size_t index) const { return values_.at(index); }
    float Value(std::size_t index) const;
    std::vector<glm::vec2> Points() const; ///< Written as `0.4,1.2`.

    bool Has(std::string_view option) const { return options_.contains(option); }
    float Number(std::string_view option, float fallback) const;
    /// Missing values are taken from `fallback`; a single one of three counts for all if `spread`.
    glm::vec3 Vector(std::string_view option, glm::vec3 fallback, bool spread = false) const;
    std::string Text(std::string_view option) const;
    float Share(std::string_view option) const; ///< The factor behind a name, as in `colour plaster 0.8`.
    glm::mat4 Place() const;                    ///< From `at`, `turn` and `scale`.

private:
    const Names& names_;
    std::vector<std::string> values_;
    std::map<std::string, std::vector<std::string>, std::less<>> options_;
};

/// Throws ExpressionError unless `count` lies between the two.
void RequireCount(std::string_view word, std::size_t count, std::size_t least, std::size_t most);

} // namespace models
