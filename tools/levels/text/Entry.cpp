/*
 * Splits a line into kind, name, numbers and options, and hands these out with checks. Reading
 * accepts any option; callers name the ones they know through Allow().
 */
#include "levels/text/Entry.h"

#include "engine/base/Numbers.h"

namespace levels {

Entry::Entry(const Line& said, float groundHeight) : line(said), height(groundHeight) {
    const std::vector<std::string> words = Split(said.text);
    kind = words.front();
    // `list` is where the next number goes. In "roof bank attic 41 8 21 looks -8 4 14", the words
    // before 41 form the name, and `looks` then opens a list of its own. An option without numbers
    // still exists, with an empty list.
    std::vector<float>* list = &numbers;
    for (const std::string& word : std::span(words).subspan(1)) {
        if (const auto number = ReadNumber<float>(word))
            list->push_back(*number);
        else if (numbers.empty())
            name += (name.empty() ? "" : " ") + word;
        else
            list = &options[word];
    }
}

void Entry::Allow(std::initializer_list<std::string_view> known) const {
    for (const auto& [option, values] : options)
        if (std::ranges::find(known, option) == known.end())
            line.Refuse("a " + kind + " knows no '" + option + "'");
}

const std::vector<float>& Entry::Numbers(const std::string& option, std::size_t least) const {
    if (!option.empty() && !Has(option))
        line.Refuse("a " + kind + " needs '" + option + "'");
    const std::vector<float>& found = option.empty() ? numbers : options.at(option);
    if (found.size() < least)
        line.Refuse("too few numbers behind '" + (option.empty() ? name : option) + "'");
    return found;
}

float Entry::Number(const std::string& option, float otherwise) const {
    // The default stands in only for an absent option; one that is there without a number is
    // refused.
    return Has(option) ? Numbers(option, 1).front() : otherwise;
}

std::vector<glm::vec3> Entry::Points(std::size_t count, const std::string& option) const {
    const std::vector<float>& all = Numbers(option, 2);
    // For one point, "41 8 21" has a height, while "41 21" becomes 41, `height`, 21. Other counts
    // are refused.
    const std::size_t each = all.size() == 3 * count ? 3 : 2;
    if (all.size() != each * count)
        line.Refuse("expected " + std::to_string(count) + " times 'x z' or 'x y z'");
    std::vector<glm::vec3> points;
    for (std::size_t i = 0; i < all.size(); i += each)
        points.emplace_back(all[i], each == 3 ? all[i + 1] : height, all[i + each - 1]);
    return points;
}

} // namespace levels
