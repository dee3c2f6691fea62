#pragma once

#include "levels/text/Line.h"

#include <span>

namespace levels {

/// A word of the language where a level uses it.
struct Phrase {
    Line line;
    std::string_view form;
    std::vector<std::string> values; ///< what stands for each # and * of the form

    double Number(std::size_t index = 0) const;
    const std::string& Text(std::size_t index = 0) const { return values.at(index); }
};

/// In a form # stands for a number and * for one word or more: "crowd # draw #", "* falls".
std::optional<Phrase> Match(std::string_view form, std::string_view text, const Line& line);
/// The last one of that form, or null.
const Phrase* FindPhrase(const std::vector<Phrase>& phrases, std::string_view form);

/// An entry of a list of words: how it is said, and what it does to the thing that is being written.
template <class Written> struct Word {
    std::string_view form;
    void (*write)(Written&, const Phrase&) = nullptr; ///< null: others ask for the word
};
template <class Written> using Words = std::span<const Word<Written>>;

/// How many words of a form stand as they are.
std::size_t Exactness(std::string_view form);

/// By the most exact word of the list that fits.
template <class Written>
std::optional<Phrase> Recognise(Words<Written> words, std::string_view text, const Line& line) {
    std::optional<Phrase> best;
    for (const Word<Written>& word : words)
        if (!best || Exactness(word.form) > Exactness(best->form))
            if (auto phrase = Match(word.form, text, line))
                best = std::move(phrase);
    return best;
}

template <class Written> void Apply(Words<Written> words, const Phrase& phrase, Written& written) {
    for (const Word<Written>& word : words)
        if (word.form == phrase.form && word.write)
            word.write(written, phrase);
}

} // namespace levels
