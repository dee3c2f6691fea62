/*
 * Turns the lines of translations into blocks, one for each English text, and writes table rows
 * from them. Row() marks the block it uses, so NameUnused() tells the truth only after the rows of
 * the whole level have been asked for.
 */
#include "levels/reading/Translations.h"

namespace levels {

Translations::Translations(const std::vector<Line>& lines) {
    for (const Line& line : lines) {
        if (line.indent == 0) {
            // The English counts as the text of "EN", so an indented "EN: .." below it is refused
            // as a second one.
            blocks_.push_back({line, {{"EN", line.text}}});
            continue;
        }
        // Only the first colon with a space divides, so the text may contain others. Several
        // languages can share a line: "DE FR: Taxi" fills both.
        const std::size_t colon = line.text.find(": ");
        if (blocks_.empty() || colon == std::string::npos)
            line.Refuse("write the English, and below it lines such as '  DE: ..'");
        for (const std::string& language : Split(line.text.substr(0, colon))) {
            if (std::ranges::count(Languages, language) == 0)
                line.Refuse("there is no language " + language);
            if (!blocks_.back().texts.emplace(language, line.text.substr(colon + 2)).second)
                line.Refuse(language + " stands there twice");
        }
    }
}

std::string Translations::Row(const std::string& id, const Line& english, Faults& missing) {
    const auto found =
        std::ranges::find(blocks_, english.text, [](const Block& block) { return block.english.text; });
    // A text without a block gets this temporary one, which has only the English. Its row then has
    // the id, the English and ten empty cells, and those ten languages are reported.
    Block none{english, {{"EN", english.text}}};
    Block& block = found == blocks_.end() ? none : *found;
    block.isUsed = true;
    std::vector<std::string> cells{id}, lacking;
    for (const std::string_view language : Languages) {
        const auto text = block.texts.find(language);
        cells.push_back(text == block.texts.end() ? "" : text->second);
        if (text == block.texts.end())
            lacking.emplace_back(language);
    }
    if (!lacking.empty())
        missing.Add(english.source + ": \"" + english.text + "\" is not translated into " +
                    Join(lacking, " "));
    return Join(cells, "\t") + "\n";
}

void Translations::NameUnused(Faults& faults) const {
    for (const Block& block : blocks_)
        if (!block.isUsed)
            faults.Add(block.english.source +
                       ": translates an English that the level does not have any more");
}

} // namespace levels
