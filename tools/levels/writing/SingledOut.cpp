#include "levels/writing/SingledOut.h"

#include <cctype>
#include <utility>

namespace levels {

namespace {

/// What one may call it, and the dyes of `colours.txt` that look so.
struct Colour {
    std::string_view words, dyes;
};
constexpr Colour colours[]{
    {"red", "brick rackRed signalRed"},
    {"yellow", "scarf broom lemon lichen honey"},
    {"green fir", "leaf fir emerald olive"},
    {"blue", "blue steel royal denim navy plasterBlue slateRoof"},
    {"purple violet plum", "plum violet lilac"},
    {"pink", "peony candy"},
    {"white", "shirtWhite paper snow pearl plasterWhite"},
    {"black", "ink night slate"},
    {"grey silver", "mist"},
    {"brown", "leather woodDark"},
    {"sand", "sand khaki"},
};

/// And the parameter of person.model that has its colour.
constexpr std::pair<std::string_view, std::string_view> garments[]{
    {"hat", "hatColour"}, {"cap", "hatColour"},     {"jacket", "jacket"},   {"coat", "jacket"},
    {"suit", "jacket"},   {"tailcoat", "jacket"},   {"raincoat", "jacket"}, {"overalls", "jacket"},
    {"dress", "jacket"},  {"trousers", "trousers"}, {"waders", "trousers"}, {"boots", "shoes"},
    {"shoes", "shoes"},   {"gloves", "hand"},       {"scarf", "scarf"},
};

using Speech = std::vector<std::string>;

bool Has(std::string_view list, const std::string& word) { return std::ranges::count(Split(list), word) > 0; }

/// Null for another word.
const Colour* FindColour(const std::string& word) {
    const auto* const found =
        std::ranges::find_if(colours, [&](const Colour& each) { return Has(each.words, word); });
    return found == std::end(colours) ? nullptr : found;
}

/// Of all that a player is told, in small letters.
Speech WordsOf(const Level& level) {
    std::string text = level.title.text + " " + level.briefing.text;
    for (const char* form : {"tip *", "called *"})
        if (const Phrase* said = level.Setting(form))
            text += " " + said->Text();
    Speech words;
    std::string word;
    for (const char letter : text + " ")
        if (std::isalpha(static_cast<unsigned char>(letter)))
            word += static_cast<char>(std::tolower(static_cast<unsigned char>(letter)));
        else if (!word.empty())
            words.push_back(std::exchange(word, ""));
    return words;
}

/// One of them, or several.
bool Says(const std::string& word, std::string_view one) {
    return word.starts_with(one) && (word.size() == one.size() || word.substr(one.size()) == "s");
}

std::optional<Dress> DressAt(const Speech& words, std::size_t at) {
    const auto word = [&](std::size_t which) { return which < words.size() ? words[which] : ""; };
    const std::string before = at > 0 ? words[at - 1] : "";
    if (word(at) == "straw" && Says(word(at + 1), "hat"))
        return Dress{"a straw hat", "hat", "straw"};
    if (Says(word(at), "cap") && !FindColour(before))
        return Dress{"a cap", "hat", "cap"};
    const Colour* const colour = FindColour(word(at));
    if (!colour)
        return std::nullopt;
    const std::string name = Split(colour->words).front();
    for (const std::string& next : {word(at + 1), word(at + 2)})
        for (const auto& [garment, part] : garments)
            if (Says(next, garment))
                return Dress{name + " " + next, std::string(part), name};
    return before == "in" || before == "wears" ? std::optional(Dress{name, "jacket", name}) : std::nullopt;
}

/// In his own way, if he has one.
bool Does(const Person& person, const std::string& doing) {
    return std::ranges::any_of(person.AllSteps(), [&](const Step* step) {
        const auto own = person.figure.ways.find(step->doing);
        return (own == person.figure.ways.end() ? step->doing : own->second) == doing;
    });
}

} // namespace

std::vector<Dress> DressesIn(const Level& level) {
    const Speech words = WordsOf(level);
    std::vector<Dress> dresses;
    for (std::size_t at = 0; at < words.size(); ++at)
        if (const auto dress = DressAt(words, at))
            dresses.push_back(*dress);
    return dresses;
}

SingledOut::SingledOut(const Level& level, const Vocabulary& vocabulary) : dresses_(DressesIn(level)) {
    const Speech words = WordsOf(level);
    const auto isSaid = [&](const std::string& teller) {
        return std::ranges::any_of(words, [&](const std::string& word) { return Says(word, teller); });
    };
    for (const auto& [name, doing] : vocabulary.doings)
        if (std::ranges::any_of(doing.tellers, isSaid) &&
            std::ranges::any_of(level.people, [&](const Person& person) { return Does(person, name); }))
            doings_.insert(name);
}

bool SingledOut::ByDress(const models::Names& worn) const {
    const auto look = [&](const std::string& part) { return worn.at(part).text; };
    return std::ranges::any_of(dresses_, [&](const Dress& dress) {
        if (dress.part == "hat")
            return look("hat") == dress.look;
        return Has(FindColour(dress.look)->dyes, look(dress.part)) &&
               (dress.part != "hatColour" || look("hat") != "none");
    });
}

} // namespace levels
