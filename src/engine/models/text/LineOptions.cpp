/*
 * Sorts the words of a line into plain values and the values of each option, and checks how many
 * each option got. The words stay text until a getter asks for them; only then are they calculated
 * with the names, so a faulty expression throws at that point and not in the constructor. The
 * names are kept by reference and must outlive the object.
 */
#include "engine/models/text/LineOptions.h"

#include "engine/models/text/Placement.h"

#include <glm/gtc/matrix_transform.hpp>

namespace models {

namespace {

struct Rule {
    std::size_t least, most; ///< How many values follow the option.
};

const std::map<std::string, Rule, std::less<>> optionRules{
    {"at", {3, 3}},     {"turn", {1, 3}},  {"scale", {1, 3}}, {"taper", {1, 2}},  {"lean", {2, 2}},
    {"rough", {1, 1}},  {"sides", {1, 1}}, {"wide", {1, 1}},  {"colour", {1, 2}}, {"shine", {1, 2}},
    {"mirror", {0, 1}}, {"open", {0, 0}},  {"reach", {1, 1}}, {"soft", {1, 1}},   {"tag", {1, 1}}};

} // namespace

// Equal limits give "takes 3 values, not 2", others "takes 1 to 3 values, not 4".
void RequireCount(std::string_view word, std::size_t count, std::size_t least, std::size_t most) {
    if (count >= least && count <= most)
        return;
    const std::string range = least == most ? "" : std::to_string(least) + " to ";
    throw ExpressionError("'" + std::string(word) + "' takes " + range + std::to_string(most) +
                          " values, not " + std::to_string(count));
}

LineOptions::LineOptions(const TextLine& line, std::size_t first, const Names& names) : names_(names) {
    // Points at the list that gets the next value. It stays valid while options are added, because
    // a std::map does not move its entries. An option given twice goes on filling the same list,
    // so `at 1 2 3 at 4 5 6` counts six values and throws.
    std::vector<std::string>* target = &values_;
    for (std::size_t i = first; i < line.words.size(); ++i) {
        if (IsOption(line.words[i]))
            target = &options_[line.words[i]];
        else
            target->push_back(line.words[i]);
    }
    for (const auto& [name, given] : options_) {
        // The search cannot fail, as only words with a rule became options.
        const Rule rule = optionRules.find(name)->second;
        RequireCount(name, given.size(), rule.least, rule.most);
    }
}

bool LineOptions::IsOption(std::string_view word) { return optionRules.contains(word); }

// Throws std::out_of_range for an index beyond Count, so check the count first.
float LineOptions::Value(std::size_t index) const {
    return static_cast<float>(EvaluateNumber(values_.at(index), names_));
}

std::vector<glm::vec2> LineOptions::Points() const {
    std::vector<glm::vec2> all;
    for (const std::string_view point : values_) {
        const std::size_t comma = point.find(',');
        if (comma == std::string::npos)
            throw ExpressionError("'" + std::string(point) + "' is no point; write it as 0.4,1.2");
        // A second comma ends up in the right half, where the calculation fails on it.
        all.emplace_back(EvaluateNumber(point.substr(0, comma), names_),
                         EvaluateNumber(point.substr(comma + 1), names_));
    }
    return all;
}

// An option that stands without values, as `mirror` may, also gives the fallback; Has tells the
// two apart.
float LineOptions::Number(std::string_view option, float fallback) const {
    return Vector(option, glm::vec3(fallback)).x;
}

glm::vec3 LineOptions::Vector(std::string_view option, glm::vec3 fallback, bool spread) const {
    const auto found = options_.find(option);
    if (found == options_.end())
        return fallback;
    // Writes over the copy of the fallback from the front: `scale 2 3` with a fallback of 1 gives
    // 2, 3, 1. The rules allow no more than three values, so the index stays within the vector.
    for (std::size_t i = 0; i < found->second.size(); ++i) {
        fallback[static_cast<int>(i)] = static_cast<float>(EvaluateNumber(found->second[i], names_));
    }
    return spread && found->second.size() == 1 ? glm::vec3(fallback.x) : fallback;
}

// Empty both when the option is absent and when its value is a number.
std::string LineOptions::Text(std::string_view option) const {
    const auto found = options_.find(option);
    return found == options_.end() ? "" : Evaluate(found->second.at(0), names_).text;
}

float LineOptions::Share(std::string_view option) const {
    const auto found = options_.find(option);
    return found != options_.end() && found->second.size() > 1
               ? static_cast<float>(EvaluateNumber(found->second[1], names_))
               : 1;
}

// The line gives yaw before pitch, so the first two change places: `turn 90` passes on 0, 90, 0.
// The scale is multiplied from the right and so acts before the turn and the move.
glm::mat4 LineOptions::Place() const {
    const glm::vec3 yawPitchRoll = Vector("turn", glm::vec3(0));
    const Placement place{Vector("at", glm::vec3(0)),
                          Turned({yawPitchRoll.y, yawPitchRoll.x, yawPitchRoll.z})};
    return glm::scale(place.Matrix(), Vector("scale", glm::vec3(1), true));
}

} // namespace models
