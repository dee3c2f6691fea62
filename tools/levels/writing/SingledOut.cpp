#include "levels/writing/SingledOut.h"

#include <cctype>

namespace levels {

namespace {

/// Of all that a player is told, in small letters.
std::set<std::string> WordsOf(const Level& level) {
    std::string text = level.title.text + " " + level.briefing.text;
    for (const char* form : {"tip *", "called *"})
        if (const Phrase* said = level.Setting(form))
            text += " " + said->Text();
    std::set<std::string> words{""};
    std::string word;
    for (const char letter : text + " ")
        if (std::isalpha(static_cast<unsigned char>(letter)))
            word += static_cast<char>(std::tolower(static_cast<unsigned char>(letter)));
        else
            words.insert(std::exchange(word, ""));
    return words;
}

/// In his own way, if he has one.
bool Does(const Person& person, const std::string& doing) {
    return std::ranges::any_of(person.AllSteps(), [&](const Step* step) {
        const auto own = person.figure.ways.find(step->doing);
        return (own == person.figure.ways.end() ? step->doing : own->second) == doing;
    });
}

} // namespace

SingledOut::SingledOut(const Level& level, const Vocabulary& vocabulary) {
    const std::set<std::string> words = WordsOf(level);
    for (const auto& [name, doing] : vocabulary.doings)
        if (std::ranges::any_of(
                doing.tellers,
                [&](const std::string& one) { return words.contains(one) || words.contains(one + "s"); }) &&
            std::ranges::any_of(level.people, [&](const Person& person) { return Does(person, name); }))
            doings_.insert(name);
}

} // namespace levels
